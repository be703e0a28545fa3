/*
 * Lets the player choose a fixed number of hand cards and send them. Each state of the choice is a
 * DraftStandardInput of its own, wrapped in an input mode: a click makes a changed copy, whose
 * mode replaces the top one, and Activate sets handlers, glows and buttons from it. The view holds
 * what outlives these copies: the open flag and the ids of a complete choice. GetInputMode opens
 * the pick; after Close, clicks that would choose or send do nothing.
 */
#include "online/gloamdraft/board/DraftStandardInputView.h"

#include "client/LuaTest.h"
#include "foundation/Format.h"
#include "online/gloamdraft/board/DraftCardController.h"
#include "online/gloamdraft/board/DraftTimer.h"
#include "online/gloamdraft/board/DraftZoomCardView.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/TextMesh.h"
#include "platform/ui/UserInterface.h"
#include "uikit/anim/ZubSound.h"
#include "uikit/input/InputModeBehaviour.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

using This = DraftStandardInputView;

constexpr float MostSecondsShown = 100;

const zub::Member members[] = {
    Required(Field<&This::inputModes>("inputModes")),
    Required(Field<&This::zoomView>("zoomView")),
    Required(Field<&This::cards>("cards")),
    Required(Field<&This::selectableGlow>("selectableGlow")),
    Required(Field<&This::selectedGlow>("selectedGlow")),
    Required(Field<&This::submitButton>("submitButton")),
    Required(Field<&This::counter>("counter")),
    Required(Field<&This::timer>("timer")),
    Field<&This::chosenSound>("chosenSound"),
    Field<&This::keyButtons>("keyButtons"),
    Field<&This::keyStep>("keyStep"),
};

This::Ids idsOf(const This::Cards& cards) {
    This::Ids ids;
    for (const Handle<DraftViewCard>& card : cards) ids.push_back(card->CardId());
    return ids;
}

} // namespace

const zub::MemberTable This::Members{"DraftStandardInputView", &Component::Members, members};

// Drops the ids of the last pick and starts from an empty selection. The flag has to be set before
// the mode becomes active, because Choose and ShowSubmit depend on it.
InputModePtr This::GetInputMode(int count, std::function<void(const Ids&)> action) {
    isOpen_ = true;
    selected_.clear();
    return DraftStandardInput{*this, count, {}, std::move(action)}.GetInputMode();
}

void This::Close() {
    isOpen_ = false;
    selected_.clear();
    submitButton->Owner().SetActive(false);
    for (const Handle<Button>& button : keyButtons) button->Owner().SetActive(false);
}

InputModePtr DraftStandardInput::GetInputMode() const {
    // Under a box the table stays in sight, but must not answer.
    const auto rest = [view = view] {
        for (const Handle<DraftViewCard>& card : view->cards->PlayerCards())
            card->SetHandlers(FlexEvents::Empty());
        view->timer->SetOnZero({});
    };
    // The mode keeps its own copy of this input, which may be a temporary, as in the view's
    // GetInputMode.
    return InputModes::Create(
        "StandardInput", [input = *this] { input.Activate(); }, InputModes::Objects{view->Owner()}, rest);
}

// With a count of 2 and A and B chosen, a click on A leaves B, and one on C changes nothing, as
// the choice is full. With a count of 1 a click on B replaces A, so A need not be taken back
// first.
This::Cards DraftStandardInput::Clicked(const Handle<DraftViewCard>& card) const {
    This::Cards after = selection;
    if (std::erase(after, card) > 0) return after;
    if (count == 1) return {card};
    if (std::ssize(after) < count) after.push_back(card);
    return after;
}

void DraftStandardInput::Choose(const Handle<DraftViewCard>& card) const {
    // Another input may have come meanwhile.
    if (!view->IsOpen() || !view->Owner().IsActive()) return;
    if (view->chosenSound) view->chosenSound->Play();
    DraftStandardInput next = *this;
    next.selection = Clicked(card);
    view->inputModes->ReplaceTop(next.GetInputMode());
}

void DraftStandardInput::Activate() const {
    const This::Cards hand = view->cards->PlayerCards();
    for (std::size_t i = 0; i < hand.size(); ++i) {
        const Handle<DraftViewCard>& card = hand[i];
        const bool isSelected = std::ranges::count(selection, card) > 0;
        const auto choose = [input = *this, card](const Handle<Object>& clicked) {
            // The second click of a double click is dropped; it would otherwise take back what the
            // first one chose.
            if (!input.view->doubleClick_.EndsWith(clicked)) input.Choose(card);
        };
        const auto zoom = [view = view, ids = idsOf(hand), i](Handle<Object>) {
            view->zoomView->Open(ids, i);
        };
        card->SetHandlers(FlexEvents::Clicks(choose, zoom));
        card->SetHighlight(isSelected ? view->selectedGlow : view->selectableGlow);
        card->SetRaised(isSelected);
    }
    ShowKeyButtons(hand);
    ShowSubmit();
    // Who has that much time is not to be hurried.
    if (view->timer->GetTimeLeft() >= MostSecondsShown) view->timer->Owner().SetActive(false);

    InputModes::Objects usable;
    for (const Handle<DraftViewCard>& card : hand) usable.emplace_back(card->Owner());
    // ShowSubmit has just decided this, so it must run before the list is made.
    if (view->submitButton->Owner().IsActiveSelf()) usable.emplace_back(view->submitButton->Owner());
    zub::luatest::LuaTest::Trigger("YourTurnDraftStateChange", usable);
}

void DraftStandardInput::ShowKeyButtons(const This::Cards& hand) const {
    for (std::size_t i = 0; i < view->keyButtons.size(); ++i) {
        Button& button = *view->keyButtons[i];
        button.Owner().SetActive(view->IsOpen() && i < hand.size());
        if (i >= hand.size()) continue;
        // Steps from the middle: four cards stand at -1.5 to 1.5, so the first button goes to -363
        // with a step of 242. An empty hand never gets here, where its size less one would wrap
        // around.
        const float place = static_cast<float>(i) - static_cast<float>(hand.size() - 1) / 2;
        button.Box().SetAnchoredPosition({place * view->keyStep, button.Box().AnchoredPosition().y});
        // Replaced at each activation, since the old handler still holds the old selection.
        button.OnClick.ReplaceAll([input = *this, card = hand[i]] { input.Choose(card); });
    }
    // Who uses keys goes on here.
    const Focus& focus = UserInterface::Current().Focus();
    // Only when nothing is selected yet, so a place reached by keys is kept after a choice.
    if (focus.IsShown() && !focus.Selected() && !view->keyButtons.empty()) view->keyButtons[0]->Select();
}

void DraftStandardInput::ShowSubmit() const {
    const bool isComplete = view->IsOpen() && std::ssize(selection) == count;
    // An incomplete choice counts as none: with 1 of 2 chosen, SelectedCards is empty.
    view->selected_ = isComplete ? idsOf(selection) : This::Ids();
    view->counter->Owner().SetActive(!isComplete);
    view->counter->SetText(zub::Format("{0} of {1} chosen", selection.size(), count));
    view->submitButton->Owner().SetActive(isComplete);
    view->submitButton->SetText(count == 1 ? "Take card" : "Take cards");
    view->submitButton->OnClick.ReplaceAll([input = *this, ids = view->selected_] {
        if (!input.view->IsOpen()) return;
        // Closing comes first, so that a further click finds the pick over. It clears selected_,
        // which is why the handler sends its own copy of the ids.
        input.view->Close();
        input.view->inputModes->Pop();
        input.action(ids);
    });
}

} // namespace quelt
