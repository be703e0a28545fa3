/*
 * Runs a card choice as a chain of copies. Show builds a screen from the current selection, a
 * click on it calls SelectCard or UnselectCard, and these change a copy and show that. The
 * callbacks own their copy of the controller but refer to the view, which must outlive them.
 */
#include "campaign/tutorial/view/InputTargetsController.h"

#include "cards/CardDatabaseV2.h"
#include "cards/XmlLoaders.h"
#include "foundation/Format.h"

namespace quelt {

namespace {

std::string nameOf(const std::string& stringId) {
    QueltServerCore::OrvelXmlLoader loader;
    const QueltServerCore::CardDatabaseV2 cards(loader);
    // The name is returned as a copy, because the database it comes from ends with this call. An
    // id without a record throws.
    return QueltServerCore::ListCardsExtensions::ById(cards.Cards(), stringId).name;
}

} // namespace

bool InputTargetsController::IsValid() const {
    const int count = static_cast<int>(Selected.size());
    // Both limits count as valid: with 1 and 2, one or two cards pass, none or three do not.
    return MinSelected <= count && count <= MaxSelected;
}

std::string InputTargetsController::DescribeSelection() const {
    if (Selected.empty()) return Description;
    if (Selected.size() == 1)
        return zub::Format("<b><#f3d85a>{0}</color></b> has been selected", nameOf(Selected[0]->StringId()));
    return zub::Format("You have selected {0} cards.", Selected.size());
}

void InputTargetsController::CreateScreen(IBbView& view, BbUiAllScreen& screen) const {
    InputTargetScreen box{.Title = Title, .Description = DescribeSelection(), .BoxPosition = PopupPosition};
    // Without a button text the box has no button, so the player cannot finish with too few or too
    // many cards.
    if (IsValid()) {
        box.PositiveButtonText = "Done";
        box.OnDone = [done = OnDone, selected = Selected] { done(selected); };
    }
    screen.Screen = std::move(box);
    for (const BbCardRef& card : Selectables)
        screen.CardInputs[card] = CardInputs::LeftClick(
            BbCardHighlight::Normal, [self = *this, card, &view] { self.SelectCard(card, view); });
    // Must come after the loop over Selectables: a selected card is usually in both lists, and the
    // later entry makes its click unselect it.
    for (const BbCardRef& card : Selected)
        screen.CardInputs[card] = CardInputs::LeftClick(
            BbCardHighlight::Selected, [self = *this, card, &view] { self.UnselectCard(card, view); });
}

void InputTargetsController::Show(IBbView& view) const {
    BbUiAllScreen screen;
    CreateScreen(view, screen);
    view.SetScreen(screen);
}

void InputTargetsController::SelectCard(BbCardRef card, IBbView& view) const {
    // With a maximum of 0 the selection may be empty, and the erase below would then have no first
    // element to remove.
    if (MaxSelected == 0) return;
    InputTargetsController next = *this;
    // With a maximum of 2 and A, B selected, a click on C leaves B, C.
    if (static_cast<int>(Selected.size()) >= MaxSelected) next.Selected.erase(next.Selected.begin());
    next.Selected.push_back(card);
    next.Show(view);
}

void InputTargetsController::UnselectCard(BbCardRef card, IBbView& view) const {
    InputTargetsController next = *this;
    std::erase(next.Selected, card);
    next.Show(view);
}

} // namespace quelt
