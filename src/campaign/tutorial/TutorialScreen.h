#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

class BackdropFader;
class InfoPopupV2;
class Nav2Screen;

// The choice of tutorials. Who has never been here is asked whether he knows the game.
class TutorialScreen : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Nav2Screen> screen;
    platform::Handle<BackdropFader> fader;
    platform::Handle<InfoPopupV2> infoPopup;

    void StartChapter(int tutorialNumber);

protected:
    void OnStart() override;
};

} // namespace quelt
