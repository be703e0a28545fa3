#pragma once

#include "engine/GameContext.h"
#include "engine/scripting/ScriptViews.h"

#include <string>
#include <vector>

namespace QueltServerCore {

class TargetSelector;
class TargetedEffect;

// The one way in which a card's script changes the game: the global "context" of scripted effects.
class GameContextProxy {
public:
    GameContextProxy(GameContext context, const GameCard& source);

    GameContext gameContext; // the game after what the script has done so far

    // The controller of the card when the script began, and the other player.
    ScriptGamePlayer Controller() const;
    ScriptGamePlayer Opponent() const;

    void MoveCard(int cardId, CardLocation location, MoveCardReason reason);
    void Break(int cardId);
    void Grant(int cardId, const std::string& property, BuffTiming timing);
    // The ids of the new cards.
    std::vector<int> PutTokenIntoPlay(int playerId, int count, const std::string& tokenType);
    // These wait in the queue. Pretargeted ones act on everything that the selector finds, others ask the
    // player.
    void QueueBanishEffect(int playerId, const std::string& selector, EffectQueueEnum queue,
                           bool excludeUntargetable, bool pretargeted);
    void QueueMoveCardEffect(int playerId, CardLocation location, MoveCardReason reason, bool bottom,
                             bool isPublic, const std::string& text, const std::string& selector,
                             EffectQueueEnum queue, bool excludeUntargetable, bool pretargeted);
    void QueueDrawCardEffect(int playerId, const std::string& selector, EffectQueueEnum queue, int cardsCount,
                             bool pretargeted, bool excludeUntargetable);

private:
    ScriptMoment now() const { return std::make_shared<const GameContext>(gameContext); }
    void queueEffect(int playerId, std::shared_ptr<TargetedEffect> effect, EffectQueueEnum queue,
                     std::shared_ptr<const TargetSelector> selector, bool pretargeted);

    GameCard source_;
    int controllerId_;
};

const platform::LuaClass<GameContextProxy>& LuaTypeOf(const GameContextProxy*);

} // namespace QueltServerCore
