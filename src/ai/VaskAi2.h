#pragma once

#include "ai/AiEval.h"
#include "ai/Combatant.h"
#include "ai/IQueltAi.h"
#include "ai/IVaskAiEval.h"
#include "engine/Damage.h"
#include "engine/effects/EffectTarget.h"
#include "engine/GameCard.h"
#include "foundation/Errors.h"

#include <atomic>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace QueltServerCore {

struct ActionCard;
struct AssignDamageEffectInfo;
struct ChoiceEffectInfo;
struct EffectInfo;
struct GameContextCardInput;
struct GameContextInput;
struct TargetedEffectInfo;

// The search has no candidate for what the game waits for. Whoever runs the player answers for it: see
// LegalMoves.
class NoMoveFoundError : public zub::Error {
public:
    using Error::Error;
    const char* TypeName() const override { return "NoMoveFoundError"; }
};

// The computer player of every local game. It plays each promising move on a copy of the game, looks at its
// own next decision of the same turn, rates where that leads, and takes the best.
class VaskAi2 : public IQueltAi {
public:
    using Moves = zub::ShortList<GameMovePtr, 16>;
    // Tokens of one kind are alike: one of them is tried for all.
    static constexpr PropertyId TokenKinds[] = {PropertyId::Wolf, PropertyId::Human, PropertyId::Demon,
                                                PropertyId::Zombie};

    // Without an evaluator it takes the default one.
    VaskAi2(int aiId, int oppId, std::shared_ptr<IVaskAiEval> eval = nullptr);
    // For whoever must act now.
    explicit VaskAi2(const GameState& state);

    int PlayerId() const { return aiPlayerId_; }
    // Throws a NoMoveFoundError "Unable to find next move input:" with what the game waits for.
    GameMovePtr NextMove(const GameContext& context) override;
    // How far the search is; another thread may ask.
    std::string Diagnostic() const;

    // Settles clear attacks without a search; null when it has no advice.
    GameMovePtr TryAttackMove(const GameContext& context);
    // The attackers that are left over when each blocker is spent on the first attacker that it can block.
    static std::vector<Combatant> GetOverkillAttackers(std::vector<Combatant> attackers,
                                                       std::vector<Combatant> blockers,
                                                       std::vector<Combatant> directAttackers);

    // --- The candidates of a decision ---
    // Of equally good ones the search takes the first, so order matters.
    Moves EnumerateMoves(const GameContextInput& input, const GameContext& context);
    Moves EnumerateCardInputs(const GameContextCardInput& input, const GameContext& context);
    // The cheapest blockers together, one more each time, until they can break a lone attacker.
    Moves EnumerateGroupBlock(const GameContextCardInput& input, const GameContext& context);
    // The same until they soak up all breakthrough damage.
    Moves EnumerateBreakthroughBlock(const GameContextCardInput& input, const GameContext& context);
    Moves EnumerateEffect(const EffectInfo& prompt, const GameState& state);
    Moves EnumerateChoice(const ChoiceEffectInfo& prompt, const GameState& state);
    Moves EnumerateTargets(const TargetedEffectInfo& prompt, const GameState& state);
    Moves Enumerate2Targets(const TargetedEffectInfo& prompt, int targetsCount, const GameState& state);
    Moves EnumerateDamage(const AssignDamageEffectInfo& prompt, const GameState& state);
    // Without tokens that are like others, also in what they do in combat.
    static std::vector<EffectTarget> DeTokenizeTargets(const std::vector<EffectTarget>& targets);

    // --- How the damage of an event is split ---
    std::vector<DamageAssignment> FindDamageTargets(std::vector<DamageTarget> targets,
                                                    const std::vector<DamageSource>& sources,
                                                    const GameState& state);
    std::vector<DamageAssignment> GetLightningStormAssignments(std::vector<DamageTarget> targets,
                                                               DamageSource source, const GameState& state);

private:
    int aiPlayerId_, oppId_;
    std::shared_ptr<IVaskAiEval> eval_;
    std::atomic<int> diag_searchCount_ = 0; // candidates listed so far
    // The game, and the position after each move that the search looks ahead. They are used again and again:
    // a position that takes over another one needs no new memory.
    std::deque<GameContext> positions_;

    GameContext& copyOf(const GameContext& context, std::size_t place);
    // The best candidate of a decision, searched `ply` of the player's own card decisions deep.
    std::optional<AiEval> findBestMove(const GameContext& context, int ply, std::size_t movesAhead);
    // What a position of the player's turn is worth, after the best that the player can still do.
    float valueOf(const GameContext& context, int ply, std::size_t movesAhead);

    // The cheapest champion first.
    CardList byPoints(CardList champions, const GameState& state);
    Moves growingBlocks(const GameContextCardInput& input, const GameState& state, int need,
                        int CardData::*strength);
    Moves cheapestTwo(const TargetedEffectInfo& prompt, CardList champions, const GameState& state);
    Moves pairsForDamage(const TargetedEffectInfo& prompt, const GameState& state);
    bool hasMoreInPlay(const GameState& state) const;

    std::vector<DamageTarget>::iterator findDamageTarget(std::vector<DamageTarget>& targets, int damage,
                                                         const GameState& state);
    DamageTarget opponentAsTarget(const GameState& state) const;
    std::vector<DamageAssignment> findLSDamageTarget(std::vector<DamageTarget> targets, DamageSource source,
                                                     const GameState& state);
};

} // namespace QueltServerCore
