/*
 * Ties a game state to the record of what the board has to show, and answers what the initiative
 * player can do with which cards. Recording only appends to the list; refreshes that have become
 * useless are sorted out when the list is read, or for good when an action is removed from it.
 * Views are made from the state at the moment of recording, so a change has to be made before it
 * is shown. The questions about possible actions go through the same zones and leave the state as
 * it is.
 */
#include "engine/GameContext.h"

#include "cards/CardRepository.h"
#include "engine/effects/EffectContext.h"
#include "engine/GamePhase.h"

#include <algorithm>

namespace QueltServerCore {

GameContext::GameContext(GameState state) : State(std::move(state)) {}

GameContext::GameContext(GameState state, const std::vector<GamePlayer>& players) : State(std::move(state)) {
    for (const GamePlayer& player : players) State.WithPlayer(player);
    const auto& all = State.Players();
    auto first = std::ranges::find(all, true, &GamePlayer::IsFirst);
    // Drawn only when no player is marked as first, so a marked one costs no random number. At
    // least one player is needed here.
    if (first == all.end()) first = all.begin() + State.Random.Range(static_cast<int>(all.size()));
    State.ActionTaken = false;
    State.SetCurrentPlayer(first->PlayerId());
}

std::vector<ViewActionPtr> GameContext::Actions() const {
    std::vector<ViewActionPtr> result; // newest first
    // Holds the refreshes met since the last barrier on the way back. Take refresh A1, its equal
    // A2, a move, then A3, none in combat: A3 stays, the move empties the list, A2 stays and A1 is
    // skipped, which leaves A2, move, A3.
    std::vector<const SetCardsAction*> newer;
    for (auto action = actions_->rbegin(); action != actions_->rend(); ++action) {
        const auto* refresh = dynamic_cast<const SetCardsAction*>(action->get());
        if (dynamic_cast<const MoveCardsAction*>(action->get()) ||
            (refresh && std::ranges::any_of(refresh->Cards, &CardData::IsInCombat)))
            newer.clear(); // cards are seen to move here: what they looked like before matters
        if (refresh) {
            const auto replaces = [&](const SetCardsAction* other) {
                return SetCardsAction::Equals(*other, *refresh);
            };
            // A refresh with a card in combat has just emptied the list, so it is itself kept in
            // every case.
            if (std::ranges::any_of(newer, replaces)) continue;
            newer.push_back(refresh);
        }
        result.push_back(*action);
    }
    std::ranges::reverse(result);
    return result;
}

void GameContext::AddAction(ViewActionPtr action) {
    actions_.Edit().push_back(std::move(action));
}

void GameContext::RemoveAction(const ViewActionPtr& action) {
    // What a newer refresh makes useless goes first: it must not come back once that one has been shown.
    std::vector<ViewActionPtr> left = Actions();
    // Compares pointers, not contents. An action that Actions() has already dropped is not found,
    // and then just the thinned list is stored.
    if (const auto found = std::ranges::find(left, action); found != left.end()) left.erase(found);
    actions_ = std::move(left);
}

void GameContext::ShowPlayer(int playerId) {
    Show([&] { return SetPlayerAction(State.GetPlayerData(playerId, false)); });
}

void GameContext::ShowCard(int cardId) {
    if (!RecordsActions) return;
    if (const GameCard* card = State.FindCard(cardId))
        AddAction(std::make_shared<SetCardsAction>(card->CardData(State)));
}

void GameContext::ShowCards(const std::vector<int>& cardIds) {
    Show([&] {
        std::vector<CardData> views;
        for (int cardId : cardIds)
            if (const GameCard* card = State.FindCard(cardId)) views.push_back(card->CardData(State));
        return SetCardsAction(std::move(views));
    });
}

void GameContext::InitUi() {
    // Needs two players in the state. Each gets an action of their own, with their own data in
    // front.
    const int first = State.Players()[0].PlayerId(), second = State.Players()[1].PlayerId();
    const auto show = [&](int player, int opponent) {
        Show([&] {
            return InitUiAction(State.GetPlayerData(player, true), State.GetPlayerData(opponent, true));
        });
    };
    show(first, second);
    show(second, first);
}

CardData GameContext::GetCardData(int cardId) const {
    return State.GetCard(cardId).CardData(State);
}

ActionCard GameContext::actionCard(const GameCard& card, CardActions can, bool fast) const {
    // The bare views do only while nothing is recorded. With recording on, a fast request still
    // gets the full card data.
    if (!RecordsActions && fast) {
        ActionCard actions = GamePhase::GetBareActionCard(card, can, State);
        actions.Card = card.BareCardData(State);
        return actions;
    }
    ActionCard actions = State.Phase().GetActionCard(card, can, State, fast);
    actions.Card = card.CardData(State);
    return actions;
}

std::vector<ActionCard> GameContext::GetActionCards(bool fast) const {
    zub::ShortList<std::pair<const GameCard*, CardActions>, 16> found;
    VisitActions([&](const GameCard& card, CardActions can) { found.push_back({&card, can}); });
    std::vector<ActionCard> result;
    result.reserve(found.size());
    for (const auto& [card, can] : found) result.push_back(actionCard(*card, can, fast));
    return result;
}

bool GameContext::HasActionCards() const {
    // Stops at the first usable card and builds no views. Waiting prompts are not looked at here,
    // unlike in VisitActions.
    return std::ranges::any_of(actionZones, [&](CardLocation zone) {
        return std::ranges::any_of(State.AllCards(zone), [&](const GameCard& card) {
            return card.ControllerId(State) == State.InitiativePlayerId() &&
                   State.Phase().ActionsOf(card, State).Any();
        });
    });
}

void GameContext::AddEffect(EffectContextPtr effect) {
    State.EditEffects().push_back(std::move(effect));
}

void GameContext::RemoveEffect(int effectContextId) {
    std::erase_if(State.EditEffects(),
                  [&](const EffectContextPtr& effect) { return effect->Id == effectContextId; });
}

void GameContext::SetCard(const GameCard& card, bool bottom) {
    const GameCard changed = card; // `card` may lie in the state
    State.RemoveCard(changed.Id);
    State.AddCard(changed, bottom);
}

void TestContextHelper::AddCard(GameContext& context, CardLocation location, const std::string& cardName,
                                int ownerId) {
    GameState& state = context.State;
    // Loaded outside the zones and then moved, so the card arrives by the same way as others and
    // its in-play triggers are not suppressed.
    const GameCard card = state.CardRepository().LoadCard(cardName, ownerId, CardLocation::Null, state);
    context.MoveCard(card, location, MoveCardReason::AddCard, false, false);
}

void TestContextHelper::GainGold(GameContext& context, TargetSelectorPlayerEnum which) {
    const int playerId = GameState_TargetSelectorPlayer::GetPlayer(context.State, which).PlayerId();
    GamePlayer& player = context.State.EditPlayer(playerId);
    player.AddGold(1, "");
    context.Show([&] { return GainGoldAction("", "", "", playerId, player.Name(), ""); });
    // Comes after AddGold, so that the recorded view has the new amount.
    context.ShowPlayer(playerId);
}

} // namespace QueltServerCore
