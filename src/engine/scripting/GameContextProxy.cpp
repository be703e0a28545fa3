/*
 * Applies the orders of a card's script to a private copy of the game. MoveCard, Break, Grant and
 * PutTokenIntoPlay change that copy at once, so later calls of the same script see the result. The
 * Queue methods build an effect and leave it, through queueEffect, in the effect queue of the
 * copy. Whoever runs the script has to take gameContext back afterwards, since the context passed
 * in stays as it was.
 */
#include "engine/scripting/GameContextProxy.h"

#include "cards/CardRepository.h"
#include "engine/effects/CompositeEffects.h"
#include "engine/effects/MovementEffects.h"
#include "foundation/Errors.h"

namespace QueltServerCore {

// The controller is read from gameContext, not from the parameter, which has been moved from by
// then. This needs gameContext to stay declared before controllerId_.
GameContextProxy::GameContextProxy(GameContext context, const GameCard& source)
    : gameContext(std::move(context)), source_(source),
      controllerId_(source.ControllerId(gameContext.State)) {}

// now() copies the game, so a player fetched before a change keeps showing the game as it was.
// Fetch it again to see the effect of a later call.
ScriptGamePlayer GameContextProxy::Controller() const {
    return {now(), controllerId_};
}

ScriptGamePlayer GameContextProxy::Opponent() const {
    return {now(), gameContext.State.OtherPlayer(controllerId_).PlayerId()};
}

// The card is looked up by id in the current state, so changes made earlier by the script are
// taken into account.
void GameContextProxy::MoveCard(int cardId, CardLocation location, MoveCardReason reason) {
    gameContext.MoveCard(gameContext.State.GetCard(cardId), location, reason, false, false);
}

void GameContextProxy::Break(int cardId) {
    gameContext.Break({gameContext.State.GetCard(cardId)});
}

void GameContextProxy::Grant(int cardId, const std::string& property, BuffTiming timing) {
    gameContext.AddCardProperty(CardProperties::Get(cardId, property, false, timing, &source_));
    if (timing != BuffTiming::Continuous) gameContext.ShowCard(cardId);
}

// Loads all tokens first and moves them in one call, so they enter play together. A count of zero
// or less yields no ids.
std::vector<int> GameContextProxy::PutTokenIntoPlay(int playerId, int count, const std::string& tokenType) {
    CardList tokens;
    std::vector<int> ids;
    for (; count > 0; --count) {
        const GameCard token = LoadToken(gameContext.State, tokenType, playerId);
        // Thrown before the move, so no token of the batch has entered play.
        if (!token.IsChampion()) throw zub::CastError(token.Name() + " is not a champion");
        tokens.push_back(token);
        ids.push_back(token.Id);
    }
    gameContext.MoveCards(tokens, CardLocation::InPlay, MoveCardReason::AddToken, false);
    return ids;
}

void GameContextProxy::QueueBanishEffect(int playerId, const std::string& selector, EffectQueueEnum queue,
                                         bool excludeUntargetable, bool pretargeted) {
    queueEffect(playerId, std::make_shared<BanishTargetEffect>(), queue,
                CardRepository::ParseCardsTargetSelector(selector, excludeUntargetable), pretargeted);
}

void GameContextProxy::QueueMoveCardEffect(int playerId, CardLocation location, MoveCardReason reason,
                                           bool bottom, bool isPublic, const std::string& text,
                                           const std::string& selector, EffectQueueEnum queue,
                                           bool excludeUntargetable, bool pretargeted) {
    auto effect = std::make_shared<MoveCardEffect>();
    effect->Loc = location;
    effect->Reason = reason;
    effect->Bottom = bottom;
    effect->Public = isPublic;
    effect->Text = text;
    queueEffect(playerId, std::move(effect), queue,
                CardRepository::ParseCardsTargetSelector(selector, excludeUntargetable), pretargeted);
}

// Selects players, not cards. The last two flags come in the opposite order to those of the other
// Queue methods, and as both are bool the compiler will not notice a swap.
void GameContextProxy::QueueDrawCardEffect(int playerId, const std::string& selector, EffectQueueEnum queue,
                                           int cardsCount, bool pretargeted, bool excludeUntargetable) {
    queueEffect(playerId, std::make_shared<DrawCardsEffect>(cardsCount), queue,
                CardRepository::ParsePlayerTargetSelector(selector, excludeUntargetable), pretargeted);
}

void GameContextProxy::queueEffect(int playerId, std::shared_ptr<TargetedEffect> effect,
                                   EffectQueueEnum queue, TargetSelectorPtr selector, bool pretargeted) {
    const GameState& state = gameContext.State;
    EffectContextPtr waiting;
    if (pretargeted) {
        // The selector is wrapped around the effect, which then finds its targets without asking.
        auto applied = std::make_shared<SelectorEffect>(std::move(effect), std::move(selector));
        waiting = std::make_shared<EffectContext>(playerId, std::move(applied), &source_, queue, state);
    } else {
        // Here the selector becomes part of the effect and describes what the player may choose
        // from.
        effect->TargetSelector = std::move(selector);
        waiting =
            std::make_shared<TargetedEffectContext>(playerId, std::move(effect), &source_, queue, state);
    }
    // Both kinds of context get their id here, from the state's own numbering, just before they
    // join the queue.
    gameContext.AddEffect(waiting->WithId(gameContext.State.NextEffectId()));
}

// The unnamed pointer is not read; its type alone picks this overload. gameContext is not in the
// table, so scripts work through the listed members.
const platform::LuaClass<GameContextProxy>& LuaTypeOf(const GameContextProxy*) {
    using platform::LuaMethod;
    using platform::LuaProperty;
    using Proxy = GameContextProxy;
    static const platform::LuaClass<Proxy> type{
        "GameContextProxy",
        {LuaProperty("Controller", &Proxy::Controller), LuaProperty("Opponent", &Proxy::Opponent),
         LuaMethod("MoveCard", &Proxy::MoveCard), LuaMethod("Break", &Proxy::Break),
         LuaMethod("Grant", &Proxy::Grant), LuaMethod("PutTokenIntoPlay", &Proxy::PutTokenIntoPlay),
         LuaMethod("QueueBanishEffect", &Proxy::QueueBanishEffect),
         LuaMethod("QueueMoveCardEffect", &Proxy::QueueMoveCardEffect),
         LuaMethod("QueueDrawCardEffect", &Proxy::QueueDrawCardEffect)}};
    return type;
}

} // namespace QueltServerCore
