#pragma once

#include "engine/GameContext.h"
#include "platform/core/LuaBinding.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

// What Lua scripts see of a game. Each object answers from the moment of the game that it was made for, and
// never changes it.
namespace QueltServerCore {

// One moment of a game, shared by the objects that read it.
using ScriptMoment = std::shared_ptr<const GameContext>;

struct ScriptCard {
    ScriptMoment scriptGame;
    int cardId = 0;

    QueltServerCore::CardData CardData() const;
    const GameCard* Card() const { return scriptGame->State.FindCard(cardId); }
    bool IsChampion() const { return Card() && Card()->IsChampion(); }
    bool HasTrigger(TriggerTime time) const;
    bool HasDiscardPower() const;
    bool CanAttack() const;
    bool CanPlay() const;
    // Whether a card that now lies in a discard pile has buffed it.
    bool BuffedThisTurn() const;
    // How much a computer player wants to play it, and what it is worth on the board.
    float PlayValue() const;
    float BoardValue() const;
};

using ScriptCards = std::vector<ScriptCard>;
using ScriptCardTest = std::function<bool(const ScriptCard&)>;

// One zone of one player.
struct ScriptCardLocation {
    ScriptMoment scriptGame;
    CardLocation loc = CardLocation::Hand;
    int playerId = 0;

    ScriptCards AllCards() const;
    ScriptCards AllEvilCards() const;
    ScriptCards GetNCards(int count) const;
    ScriptCards GetCards(const ScriptCardTest& test) const;
    ScriptCards GetNFilteredCards(const ScriptCardTest& test, int count) const;
    int SumCards(const std::function<int(const ScriptCard&)>& value) const;
    ScriptCard GetNamedCard(const std::string& name) const;
};

struct ScriptGamePlayer {
    // The moment is asked for at each call: a player of a game that a script plays follows it.
    std::function<ScriptMoment()> Context;
    int playerId = 0;

    ScriptGamePlayer(ScriptMoment moment, int id) : Context([moment] { return moment; }), playerId(id) {}
    ScriptGamePlayer(std::function<ScriptMoment()> context, int id)
        : Context(std::move(context)), playerId(id) {}

    // A copy: the moment may be gone when the call is over.
    QueltServerCore::GamePlayer GamePlayer() const { return Context()->State.GetPlayer(playerId); }
    ScriptCardLocation Zone(CardLocation location) const { return {Context(), location, playerId}; }
    ScriptCards Combatants() const;
    ScriptCards AllCards(const ScriptCardTest& test) const;
};

// One chosen target of an effect.
struct ScriptEffectTarget {
    ScriptEffectTarget(const EffectTarget& target, const GameState& state);

    int Id, OwnerId, ControllerId;
    TargetType Type;
};

const platform::LuaClass<PropertyData>& LuaTypeOf(const PropertyData*);
const platform::LuaClass<CardData>& LuaTypeOf(const CardData*);
const platform::LuaClass<EffectTarget>& LuaTypeOf(const EffectTarget*);
const platform::LuaClass<ScriptCard>& LuaTypeOf(const ScriptCard*);
const platform::LuaClass<ScriptCardLocation>& LuaTypeOf(const ScriptCardLocation*);
const platform::LuaClass<ScriptGamePlayer>& LuaTypeOf(const ScriptGamePlayer*);
const platform::LuaClass<ScriptEffectTarget>& LuaTypeOf(const ScriptEffectTarget*);

} // namespace QueltServerCore
