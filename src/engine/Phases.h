#pragma once

#include "engine/GamePhase.h"

namespace QueltServerCore {

// The phases of a turn. Outside combat: the main phase of the player whose turn it is, the response of the
// other one, the end of the turn.

class MainPhase : public GamePhase {
public:
    explicit MainPhase(bool firstTime) : GamePhase(firstTime) {}
    GamePhaseEnum Name() const override { return GamePhaseEnum::Cur_MainPhase; }
    AfterPass Process(GameContext& context) const override;
    std::vector<std::string> GetWarnings(const GameState& state) const override;

protected:
    CardActions Allowed() const override { return {.Play = true, .UsePowers = true, .Attack = true}; }
};

class EndPhase : public GamePhase {
public:
    explicit EndPhase(bool firstTime) : GamePhase(firstTime) {}
    GamePhaseEnum Name() const override { return GamePhaseEnum::Opp_EndPhase; }
    AfterPass Process(GameContext& context) const override;
    std::vector<std::string> GetWarnings(const GameState& state) const override;

protected:
    CardActions Allowed() const override { return {.Play = true, .UsePowers = true}; }
};

// Hand limit, effects that waited for the end of the turn, then the other player's turn.
class EndPhaseResolve : public GamePhase {
public:
    explicit EndPhaseResolve(bool firstTime) : GamePhase(firstTime) {}
    GamePhaseEnum Name() const override { return GamePhaseEnum::EndPhase_ResolveEffects; }
    AfterPass Process(GameContext& context) const override;
};

// A combat: both players may act before and after the blocks, then both split their damage.

class AttackCurrent : public GamePhase {
public:
    explicit AttackCurrent(bool firstTime) : GamePhase(firstTime) {}
    GamePhaseEnum Name() const override { return GamePhaseEnum::Attack_Cur_Events; }
    AfterPass Process(GameContext& context) const override;

protected:
    CardActions Allowed() const override { return {.Play = true, .UsePowers = true}; }
};

class AttackOpp : public GamePhase {
public:
    explicit AttackOpp(bool firstTime) : GamePhase(firstTime) {}
    GamePhaseEnum Name() const override { return GamePhaseEnum::Attack_Opp_Events; }
    AfterPass Process(GameContext& context) const override;
    std::vector<std::string> GetWarnings(const GameState& state) const override;

protected:
    CardActions Allowed() const override { return {.Play = true, .UsePowers = true}; }
};

class Block : public GamePhase {
public:
    explicit Block(bool firstTime) : GamePhase(firstTime) {}
    GamePhaseEnum Name() const override { return GamePhaseEnum::Block; }
    AfterPass Process(GameContext& context) const override;
    std::vector<std::string> GetWarnings(const GameState& state) const override;

protected:
    CardActions Allowed() const override { return {.Block = true}; }
};

class BlockOpp : public GamePhase {
public:
    explicit BlockOpp(bool firstTime) : GamePhase(firstTime) {}
    GamePhaseEnum Name() const override { return GamePhaseEnum::Block_Opp_Events; }
    AfterPass Process(GameContext& context) const override;
    std::vector<std::string> GetWarnings(const GameState& state) const override;

protected:
    CardActions Allowed() const override { return {.Play = true, .UsePowers = true}; }
};

class BlockCurrent : public GamePhase {
public:
    explicit BlockCurrent(bool firstTime) : GamePhase(firstTime) {}
    GamePhaseEnum Name() const override { return GamePhaseEnum::Block_Cur_Events; }
    AfterPass Process(GameContext& context) const override;

protected:
    CardActions Allowed() const override { return {.Play = true, .UsePowers = true}; }
};

// The attackers' damage has been split.
class AssignDamageCurrent : public GamePhase {
public:
    explicit AssignDamageCurrent(bool firstTime) : GamePhase(firstTime) {}
    GamePhaseEnum Name() const override { return GamePhaseEnum::Assign_Damage_Cur; }
    AfterPass Process(GameContext& context) const override;

protected:
    CardActions Allowed() const override { return {.TakeDamage = true}; }
};

// The blockers' damage has been split too: now all of it is dealt.
class AssignDamageOpp : public GamePhase {
public:
    explicit AssignDamageOpp(bool firstTime) : GamePhase(firstTime) {}
    GamePhaseEnum Name() const override { return GamePhaseEnum::Assign_Damage_Opp; }
    AfterPass Process(GameContext& context) const override;

protected:
    CardActions Allowed() const override { return {.TakeDamage = true}; }
};

// What the damage has set off.
class DealDamageResolve : public GamePhase {
public:
    explicit DealDamageResolve(bool firstTime) : GamePhase(firstTime) {}
    GamePhaseEnum Name() const override { return GamePhaseEnum::Deal_Damage_ResolveEffects; }
    AfterPass Process(GameContext& context) const override;
};

} // namespace QueltServerCore
