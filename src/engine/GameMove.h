#pragma once

#include "engine/Damage.h"
#include "engine/effects/EffectInput.h"
#include "engine/Enums.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace QueltServerCore {

class GameContext;
class GameState;

// One decision taken in a running game. It holds only what was decided; everything else is read from the game
// when it is executed, so one move can be executed on any number of games, and executing never changes it.
class GameMove {
public:
    virtual ~GameMove() = default;

    int SenderIdx = 0;    // player id plus one; set by the online code
    float StateValue = 0; // the score that a computer player gave the move

    // Plays the move on a copy of the game: writes the battle log, applies the rules, records what the board
    // must show. A failure leaves the given context as it was.
    GameContext ProcessMove(const GameContext& context) const;
    // Whether a move received from the other player may be executed.
    MoveValidationResult MoveValid(const GameContext& context, bool isDev) const;

    // The rules of the move alone, on a context that is the caller's to change.
    virtual void Execute(GameContext& context) const = 0;
    // The play without status texts, with every prompt put to the player: to see what a play would ask.
    virtual void ExecuteForCancel(GameContext&) const {}
    // The name of the kind, as in move records.
    virtual const char* Kind() const = 0;
    // One line in words.
    virtual std::string GetDescription(const GameState& state) const;

    // For tools: nothing asks them today.
    static int GetPlayer1Health(const GameContext& context);
    static int GetPlayer2Health(const GameContext& context);

    // The move record: JSON text exchanged with the server and stored in saved games.
    static std::string Serialize(const GameMove& move);
    static std::unique_ptr<GameMove> Deserialize(std::string_view record);
};

using GameMovePtr = std::shared_ptr<const GameMove>;

struct PassMove : GameMove {
    explicit PassMove(PassEnum passType = PassEnum::Normal) : PassType(passType) {}
    PassEnum PassType;

    void Execute(GameContext& context) const override;
    const char* Kind() const override { return "PassMove"; }
    std::string GetDescription(const GameState& state) const override;
};

struct PlayCardMove : GameMove {
    PlayCardMove(int cardId, EffectInputs inputs, bool allowEffectsWithNoTargets)
        : CardId(cardId), Inputs(std::move(inputs)), allowEffectsWithNoTargets_(allowEffectsWithNoTargets) {}
    int CardId;
    EffectInputs Inputs; // prepared answers, the first one first

    void Execute(GameContext& context) const override;
    void ExecuteForCancel(GameContext& context) const override;
    const char* Kind() const override { return "PlayCardMove"; }
    std::string GetDescription(const GameState& state) const override;

private:
    bool allowEffectsWithNoTargets_;
};

struct PlayPowerMove : GameMove {
    PlayPowerMove(int powerId, EffectInputPtr input) : PowerId(powerId), Input(std::move(input)) {}
    int PowerId;
    EffectInputPtr Input; // may be null

    void Execute(GameContext& context) const override;
    void ExecuteForCancel(GameContext& context) const override;
    const char* Kind() const override { return "PlayPowerMove"; }
    std::string GetDescription(const GameState& state) const override;
};

struct DeclareAttackersMove : GameMove {
    DeclareAttackersMove(std::vector<int> attackers, bool separate)
        : Separate(separate), Attackers(std::move(attackers)) {}
    bool Separate; // one combat for each
    std::vector<int> Attackers;

    void Execute(GameContext& context) const override;
    const char* Kind() const override { return "DeclareAttackersMove"; }
    std::string GetDescription(const GameState& state) const override;
};

struct DeclareBlockersMove : GameMove {
    explicit DeclareBlockersMove(std::vector<int> blockers, float stateValue = 0)
        : Blockers(std::move(blockers)) {
        StateValue = stateValue;
    }
    std::vector<int> Blockers;

    void Execute(GameContext& context) const override;
    const char* Kind() const override { return "DeclareBlockersMove"; }
    std::string GetDescription(const GameState& state) const override;
};

// Answers a waiting effect that needs no decision beyond being picked.
struct ResolveEffectMove : GameMove {
    explicit ResolveEffectMove(int effectContextId) : EffectContextId(effectContextId) {}
    int EffectContextId;

    void Execute(GameContext& context) const override;
    const char* Kind() const override { return "ResolveEffectMove"; }
    std::string GetDescription(const GameState& state) const override;
};

struct ResolveTargetedEffectMove : ResolveEffectMove {
    ResolveTargetedEffectMove(int effectContextId, std::vector<EffectTarget> targets)
        : ResolveEffectMove(effectContextId), Targets(std::move(targets)) {}
    std::vector<EffectTarget> Targets;

    void Execute(GameContext& context) const override;
    void ExecuteForCancel(GameContext& context) const override;
    const char* Kind() const override { return "ResolveTargetedEffectMove"; }
};

struct ResolveChoiceEffectMove : ResolveEffectMove {
    ResolveChoiceEffectMove(int effectContextId, int choiceIdx)
        : ResolveEffectMove(effectContextId), ChoiceIdx(choiceIdx) {}
    int ChoiceIdx;

    void Execute(GameContext& context) const override;
    void ExecuteForCancel(GameContext& context) const override;
    const char* Kind() const override { return "ResolveChoiceEffectMove"; }
};

struct ResolveAssignDamageEffectMove : ResolveEffectMove {
    ResolveAssignDamageEffectMove(int effectContextId, std::vector<DamageAssignment> assignments)
        : ResolveEffectMove(effectContextId), Assignments(std::move(assignments)) {}
    std::vector<DamageAssignment> Assignments;

    void Execute(GameContext& context) const override;
    const char* Kind() const override { return "ResolveAssignDamageEffectMove"; }
};

// Resolves several waiting triggers at once, in this order.
struct ResolveStackedEffectMove : GameMove {
    explicit ResolveStackedEffectMove(std::vector<int> effectContextIds)
        : EffectContextIds(std::move(effectContextIds)) {}
    std::vector<int> EffectContextIds;

    void Execute(GameContext& context) const override;
    const char* Kind() const override { return "ResolveStackedEffectMove"; }
    std::string GetDescription(const GameState& state) const override;
};

struct EndGameMove : GameMove {
    explicit EndGameMove(int winnerId, EndGameReason reason = EndGameReason::Timer)
        : WinnerId(winnerId), Reason(reason) {}
    int WinnerId;
    EndGameReason Reason;

    void Execute(GameContext& context) const override;
    const char* Kind() const override { return "EndGameMove"; }
    std::string GetDescription(const GameState& state) const override;
};

struct ConcedeMove : GameMove {
    explicit ConcedeMove(int loserId) : LoserId(loserId) {}
    int LoserId;

    void Execute(GameContext& context) const override;
    const char* Kind() const override { return "ConcedeMove"; }
    std::string GetDescription(const GameState& state) const override;
};

// The next three are developer moves: never accepted from another player.
struct DiscardMove : GameMove {
    DiscardMove(int count, TargetSelectorPlayerEnum player) : Count(count), Player(player) {}
    int Count;
    TargetSelectorPlayerEnum Player;

    void Execute(GameContext& context) const override;
    const char* Kind() const override { return "DiscardMove"; }
    std::string GetDescription(const GameState& state) const override;
};

struct AddCardMove : GameMove {
    AddCardMove(std::string name, CardLocation location, TargetSelectorPlayerEnum player)
        : CardName(std::move(name)), Player(player), Location(location) {}
    std::string CardName;
    TargetSelectorPlayerEnum Player;
    CardLocation Location;

    void Execute(GameContext& context) const override;
    const char* Kind() const override { return "AddCardMove"; }
    std::string GetDescription(const GameState& state) const override;
};

struct GainGoldMove : GameMove {
    void Execute(GameContext& context) const override;
    const char* Kind() const override { return "GainGoldMove"; }
    std::string GetDescription(const GameState& state) const override;
};

// Asks whoever runs the game to let the computer player choose. Has no record.
struct AiMove : GameMove {
    void Execute(GameContext&) const override {}
    const char* Kind() const override { return "AiMove"; }
    std::string GetDescription(const GameState& state) const override;
};

} // namespace QueltServerCore
