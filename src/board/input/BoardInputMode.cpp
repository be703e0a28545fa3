/*
 * Turns a rule that gives each object on the table a state into an active input mode, and lets an
 * optional filter narrow that rule. Activate wraps the rule of the derived mode in Filtered and
 * returns the function that ends the mode again. The other methods are shared steps for derived
 * modes: checking an answer, moving picked cards and giving the buttons back afterwards.
 */
#include "board/input/BoardInputMode.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/cards/CardsStacker.h"
#include "board/input/CardsSystemManager.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "foundation/Format.h"
#include "platform/core/scene/Object.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubInputMode.h"

#include <algorithm>

using platform::Required;
using QueltServerCore::CardData;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&BoardInputMode::battleboard>("battleboard"),
    Required(Field<&BoardInputMode::inputMode>("inputMode")),
};

} // namespace

const zub::MemberTable BoardInputMode::Members{"BoardInputMode", &Component::Members, members};

void BoardInputMode::OnWake() {
    if (!battleboard) battleboard = Owner().InParents<Battleboard>(platform::Search::All);
}

BattleboardUIController& BoardInputMode::Ui() const {
    return *battleboard->uiController;
}

InputModeEnd BoardInputMode::Activate(ZubCardSystem& cardSystem, const Evaluate& evaluate) {
    // The rule is captured by value, so the wrapper does not depend on the caller's argument. The
    // filter is read through this at each evaluation.
    const auto filtered = [this, evaluate](const Object& object) {
        return Filtered(object, evaluate(object));
    };
    inputMode->ActivateFor(cardSystem, customEvaluator ? customEvaluator : filtered);
    // Holds its own handle instead of this, and tests it when called, so ending the mode does not
    // touch this component.
    return [mode = inputMode] {
        if (mode) mode->Dispose();
    };
}

std::string BoardInputMode::Filtered(const Object& object, std::string state) const {
    if (!inputFilter || inputFilter->AllowedCards.empty()) return state;
    const ViewCard* card = KnownCard(object);
    // An allowed name can mean every copy of a card or a single one: for a card with StringId
    // "wolf" and Id 7, both "wolf" and "wolf (7)" match. An avatar whose object is named "1"
    // matches "Player1". A face-down card matches nothing and so becomes NotViewable.
    const bool isAllowed = std::ranges::any_of(inputFilter->AllowedCards, [&](const std::string& name) {
        if (!card) return object->Get<ViewPlayer>() && name == "Player" + object->Name();
        const std::string& id = card->Card()->StringId;
        return name == id || name == zub::Format("{0} ({1})", id, card->Card()->Id);
    });
    if (!isAllowed) return NotViewable;
    return inputFilter->AllowedAssigment.empty() ? state : inputFilter->AllowedAssigment;
}

bool BoardInputMode::Accepts(const InputFilter::Answer& answer) const {
    return !inputFilter || !inputFilter->InputFilterValidator || inputFilter->InputFilterValidator(answer);
}

void BoardInputMode::EnableButtonsLater() {
    // Call this after the moves are queued. RestTime starts to count when this step runs, not when
    // it is added.
    battleboard->cardSystem->animController.Add([manager = battleboard->cardsSystemManager] {
        manager->EnableObjects(CardsSystemManager::RestTime);
    });
}

void BoardInputMode::MovePicked(const std::vector<CardData>& cards, QueltServerCore::MoveCardReason reason,
                                bool dontRestack) {
    // Cards are taken off their stacks before they move. One without a view is skipped here but
    // still handed to MoveCards.
    for (const CardData& card : cards)
        if (const auto view = battleboard->GetViewCard(card.Id))
            CardsStacker::Instance()->UnStackIfPossible(view->Owner(), false);
    battleboard->MoveCards(cards, reason, dontRestack);
}

bool BoardInputMode::IsMine(const CardData& card) const {
    return card.ControllerId == battleboard->myPlayer->Player()->Id;
}

const ViewCard* BoardInputMode::KnownCard(const Object& object) {
    const platform::Handle<ViewCard> view = object->Get<ViewCard>();
    return view && view->Card() ? view.Get() : nullptr;
}

} // namespace quelt
