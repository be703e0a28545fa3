#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

class InfoPopupV2TMP;
class Nav2Screen;
class TutorialBbView;

// Plays one tutorial on its board, and leads on from there.
class TutorialStarter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Nav2Screen> screen;
    platform::Handle<InfoPopupV2TMP> infoPopup;
    platform::Handle<TutorialBbView> view;

    // Opens the board instead of so many screens.
    static void StartTutorialBoard(Nav2Screen& screen, int tutorialNumber, int screensToPop);

    void BeginTutorial(int tutorialNumber);

private:
    zub::Routine LoadAssets(int tutorialNumber);
    void StartTutorial(int tutorialNumber);
    void OnTutorialFinish(int tutorialNumber);
    void ShowNextTutorialPopup(int tutorialNumber);
    void ShowLastTutorialPopup();
    void GoToTutorialSelection();
    void GoToMainMenu();
};

} // namespace quelt
