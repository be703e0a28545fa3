#pragma once

#include "platform/core/scene/Component.h"
#include "uikit/input/DoubleClick.h"
#include "uikit/input/InputModes.h"

namespace platform {
class Button;
class TextMesh;
} // namespace platform

namespace quelt {

class DraftCardController;
class DraftTimer;
class DraftViewCard;
class DraftZoomCardView;
class InputModeBehaviour;
class ZubSound;

// What belongs to a pick beside the cards: its button, and how many are still to be chosen.
class DraftStandardInputView : public platform::Component {
public:
    using Cards = std::vector<platform::Handle<DraftViewCard>>;
    using Ids = std::vector<std::string>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<InputModeBehaviour> inputModes;
    platform::Handle<DraftZoomCardView> zoomView;
    platform::Handle<DraftCardController> cards;
    platform::Handle<platform::Object> selectableGlow, selectedGlow;
    platform::Handle<platform::Button> submitButton;
    // Seen while cards are missing.
    platform::Handle<platform::TextMesh> counter;
    // Its object is the clock.
    platform::Handle<DraftTimer> timer;
    platform::Handle<ZubSound> chosenSound;
    // One for each card of the hand, for players who use keys.
    std::vector<platform::Handle<platform::Button>> keyButtons;
    // From one of them to the next, in pixels.
    float keyStep = 242;

    // The player chooses so many cards of his hand; the action gets their ids. There is one pick for each of
    // these modes: whatever has sent it, nothing comes after it.
    InputModePtr GetInputMode(int count, std::function<void(const Ids&)> action);
    // The cards of a complete choice that has not been sent.
    const Ids& SelectedCards() const { return selected_; }
    bool IsOpen() const { return isOpen_; }
    // The pick has been sent, or its time is over.
    void Close();

private:
    friend struct DraftStandardInput;

    bool isOpen_ = false;
    Ids selected_;
    DoubleClick doubleClick_;
};

// A pick with the cards that have been chosen so far, in that order. A click on a card makes another one.
struct DraftStandardInput {
    platform::Handle<DraftStandardInputView> view;
    int count = 0;
    DraftStandardInputView::Cards selection;
    std::function<void(const DraftStandardInputView::Ids&)> action;

    InputModePtr GetInputMode() const;

private:
    void Activate() const;
    void Choose(const platform::Handle<DraftViewCard>& card) const;
    void ShowKeyButtons(const DraftStandardInputView::Cards& hand) const;
    // The choice after a click on this card.
    DraftStandardInputView::Cards Clicked(const platform::Handle<DraftViewCard>& card) const;
    void ShowSubmit() const;
};

} // namespace quelt
