#pragma once

#include "campaign/tutorial/board/TutorialModalViews.h"
#include "campaign/tutorial/view/BbUiAllScreen.h"
#include "platform/core/scene/Component.h"

namespace quelt {

class CharacterMessageBox;
class Spotlight;
class TutorialNarrator;

// Something that shows where to look, by the name that scripts use.
struct TutorialIndicator : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string name;
    platform::Handle<platform::Object> pointer;
};

struct TutorialMessageBoxPosition : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    MessageLocation loc = MessageLocation::Default;
    platform::Handle<platform::Object> positionRect;
};

// What lies over the board of a tutorial: the teacher's speech, pointers, and whatever asks the player for
// something.
class TutorialUi : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Things = std::vector<platform::Handle<platform::Object>>;

    std::vector<TutorialIndicator> indicatorsDict;
    platform::Handle<CharacterMessageBox> messageBox;
    std::vector<TutorialMessageBoxPosition> messagePopupPositions;
    platform::Handle<Spotlight> spotlight;
    platform::Handle<TutorialZoomCardView> zoomCardView;
    platform::Handle<TutorialZoomScrollerView> zoomScrollerView;
    platform::Handle<TargetInputView> inputView;
    platform::Handle<ChoiceInputView> choiceView;
    platform::Handle<TutorialNarrator> tutorialNarrator;

    // None when the name is empty. Throws for an unknown one.
    void ShowTutorialIndicator(const std::string& name);
    void ShowMessageBox(const std::optional<BbMessage>& message, std::function<void()> onClick);
    // The speech is answered; it stays until there is another one, or none.
    void RemoveMessageBoxEventHandlers();
    // Once all else is in place: lights what a speech is about, and lets it stand where it covers nothing of
    // that, nor of what else is to be seen.
    void Arrange(Things lit, const Things& seen);

private:
    void MakeRoom(const Things& lit, const Things& seen);
    void PutMessageBox(const platform::Object& place);

    std::optional<MessageLocation> location_;
};

} // namespace quelt
