/*
 * Shows a mission's story in a panel that resizes with it, and decides which text follows a click.
 * The state machine owns a StoryState, which hands its pages and button actions to the panel. An
 * animated change fades the old text out, swaps it, pauses, resizes the panel and fades the new
 * text in. change_ holds the running tween, so a new text can stop an unfinished change. The story
 * button's action points to the state without owning it, so the state must live as long as that
 * action can be clicked.
 */
#include "campaign/missions/DescriptionPanel.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/RectTransform.h"
#include "platform/ui/LayoutGroup.h"
#include "shell/widgets/ButtonWithTextMesh.h"
#include "shell/widgets/TextSetter.h"
#include "uikit/input/FlexEvents.h"

#include <algorithm>
#include <vector>

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

// Only animationDuration may be left unset, as it has a default; the code uses the other members
// without testing them.
const zub::Member members[] = {
    Required(Field<&DescriptionPanel::descriptionRect>("descriptionRect")),
    Field<&DescriptionPanel::animationDuration>("animationDuration"),
    Required(Field<&DescriptionPanel::maxHeight>("maxHeight")),
    Required(Field<&DescriptionPanel::descriptionText>("descriptionText")),
    Required(Field<&DescriptionPanel::button1>("button1")),
    Required(Field<&DescriptionPanel::button2>("button2")),
    Required(Field<&DescriptionPanel::panelLayout>("panelLayout")),
};

void setupButton(ButtonWithTextMesh& button, DescriptionPanel::ButtonSettings settings) {
    // A click leaves the button disabled, so each new setup has to enable it again.
    button.SetInteractable(true);
    button.SetText(std::move(settings.first));
    FlexEvents::SetAction(button.OnClick, [&button, action = std::move(settings.second)] {
        // Disabling comes before the action, because the action may itself call SetupButtons. In
        // the other order the freshly enabled button would end up disabled.
        button.SetInteractable(false);
        if (action) action();
    });
}

} // namespace

const zub::MemberTable DescriptionPanel::Members{"DescriptionPanel", &Component::Members, members};

void DescriptionPanel::SetText(std::string text) {
    // An earlier change may be in a tween or in the pause before ShowNewDescription. Both are
    // stopped, or it would go on over the text and size set here.
    change_.Kill();
    Cancel<&DescriptionPanel::ShowNewDescription>();
    descriptionText->SetText(std::move(text));
    // A stopped fade can leave the text partly transparent.
    descriptionText->textMesh->SetAlpha(1);
    // The size is measured from the text, so it has to follow SetText.
    descriptionRect->Box().SetSizeDelta(CalculatePanelSizeDelta());
}

platform::Tween DescriptionPanel::Fade(float alpha, platform::TweenOptions options) {
    using platform::TextMesh;
    // A fade takes a quarter of the duration, 0.065 with the default of 0.26.
    return platform::Animate(
        platform::Change(*descriptionText->textMesh, &TextMesh::Alpha, &TextMesh::SetAlpha, alpha),
        animationDuration / 4, std::move(options));
}

void DescriptionPanel::SetTextAnimated(std::string text) {
    change_.Kill();
    Cancel<&DescriptionPanel::ShowNewDescription>();
    constexpr double pause = 0.1;
    // The text is swapped only when the fade has ended, so the player doesn't see it jump. By
    // default 0.065 of fading, the pause of 0.1, 0.26 of resizing and another 0.065 of fading
    // follow each other.
    change_ = Fade(0, {.OnEnd = [this, text = std::move(text)] {
                       descriptionText->SetText(text);
                       Schedule<&DescriptionPanel::ShowNewDescription>(pause);
                   }});
}

void DescriptionPanel::ShowNewDescription() {
    // The new text is already set but still transparent, so its final height can be measured. The
    // closing fade goes into change_ too, where the next text can stop it.
    change_ = platform::Animate(platform::Resize(*descriptionRect, CalculatePanelSizeDelta()),
                                animationDuration, {.OnEnd = [this] { change_ = Fade(1, {}); }});
}

platform::Vector2 DescriptionPanel::CalculatePanelSizeDelta() const {
    const platform::Vector4 padding = panelLayout->Padding;
    // With paddings of 20 and 80, a text of 100 and a spacing of 10, the height is 210, or 180 if
    // maxHeight is 180. Without text it is 100, since the spacing is left out as well. The width
    // stays.
    float height = padding.y + padding.w;
    if (!descriptionText->text().empty())
        height += descriptionText->textMesh->PreferredHeight() + panelLayout->Spacing;
    return {descriptionRect->Box().SizeDelta().x, std::min(height, maxHeight->Box().Size().y)};
}

void DescriptionPanel::SetupButtons(ButtonSettings left, ButtonSettings right) {
    setupButton(*button1, std::move(left));
    setupButton(*button2, std::move(right));
}

namespace CampaignMissionDescription {

namespace {

using This = DescriptionPanelStateMachine;

const zub::Member machineMembers[] = {Required(Field<&This::descriptionPanel>("descriptionPanel"))};

// Tells its texts one after the other, then hides them; the other button always leads on.
class StoryState : public IDescriptionPanelState {
public:
    struct Page {
        std::string Text;
        // What the button for the story says while this text is there.
        const char* Next;
    };

    StoryState(DescriptionPanel& panel, std::vector<Page> pages, DescriptionPanel::ButtonSettings goOn)
        : panel_(panel), pages_(std::move(pages)), goOn_(std::move(goOn)) {}

    void EnterState() override {
        // The panel starts empty without an animation. The text of page 0 is used only when the
        // pages come round again, and it is empty in both lists below.
        panel_.SetText("");
        ShowButtons(0);
    }

private:
    void Tell(std::size_t page) {
        panel_.SetTextAnimated(pages_[page].Text);
        ShowButtons(page);
    }
    void ShowButtons(std::size_t page) {
        // The last page leads back to the first: of three pages, 0 goes to 1, 1 to 2 and 2 to 0.
        // The list must not be empty. goOn_ is copied, as it is needed again for each page.
        panel_.SetupButtons({pages_[page].Next, [this, next = (page + 1) % pages_.size()] { Tell(next); }},
                            goOn_);
    }

    DescriptionPanel& panel_;
    std::vector<Page> pages_;
    DescriptionPanel::ButtonSettings goOn_;
};

} // namespace

const zub::MemberTable This::Members{"DescriptionPanelStateMachine", &Component::Members, machineMembers};

void This::Enter(std::unique_ptr<IDescriptionPanelState> state) {
    // The buttons may still point to the old state, which is destroyed here, so EnterState must
    // set them anew at once.
    currentState = std::move(state);
    currentState->EnterState();
}

void This::SetupNextMissionState(std::string story, DescriptionPanel::Action onNext) {
    Enter(std::make_unique<StoryState>(
        *descriptionPanel, std::vector<StoryState::Page>{{"", "Story"}, {std::move(story), "Hide Story"}},
        DescriptionPanel::ButtonSettings("Next", std::move(onNext))));
}

void This::SetupPreviewMissionState(std::string quickStory, std::string fullStory,
                                    DescriptionPanel::Action onBegin) {
    // Two clicks lead from the empty panel through the short story to the full one, and a third
    // empties it again.
    Enter(std::make_unique<StoryState>(
        *descriptionPanel,
        std::vector<StoryState::Page>{
            {"", "Story"}, {std::move(quickStory), "More Story"}, {std::move(fullStory), "Hide Story"}},
        DescriptionPanel::ButtonSettings("Begin Mission", std::move(onBegin))));
}

} // namespace CampaignMissionDescription

} // namespace quelt
