#pragma once

#include "ai/DefaultAnswers.h"
#include "foundation/ZubRandom.h"

#include <vector>

namespace QueltServerCore {

struct GameCard;

// An older computer player. It has rules for powers, attacks and blocks; where none applies it tries every
// move on a copy of the game, answers its own prompts in every way, and takes what leads to the best
// position.
class VaskAi : public IQueltAi, public DefaultAnswers {
public:
    // The generator decides where it answers by chance: without one, the clock does.
    explicit VaskAi(zub::ZubRandom random = {}) : random_(random) {}

    GameMovePtr NextMove(const GameContext& context) override;
    // The move, and the answers that it means to give to the prompts that follow.
    std::vector<GameMovePtr> NextMoves(const GameState& state);

    // The answers that it considers, not more than `most`: there can be millions.
    static std::vector<GameMovePtr> GetEffectMoves(const EffectInfo& prompt, const GameState& state,
                                                   std::size_t most);

    // --- What positions are worth (VaskAiEval.cpp) ---
    static float EvalState(const GameState& state, int playerId);
    static float ChampionValue(const GameCard& champion, const GameState& state);
    static bool CanAttack(const GameCard& champion, const GameState& state);
    // Only where the other player has champions in combat.
    static bool CanBlock(const GameCard& champion, const GameState& state);
    // Counts what makes the champion a good attacker. Nothing asks it today.
    static int EfficientAttacker(const GameCard& champion, const GameState& state);
    static float HealthValue(int health);
    static int HandSize(int cards);
    static float DiscardPileValue(int cards);

protected:
    int choose(const ChoiceEffectInfo& prompt) override;
    std::vector<EffectTarget> pickTargets(const TargetedEffectInfo& prompt, const GameState& state) override;
    std::vector<DamageAssignment> splitDamage(const AssignDamageEffectInfo& prompt,
                                              const GameState& state) override;

private:
    zub::ZubRandom random_;

    std::vector<GameMovePtr> GetMoves(const GameState& state);
};

} // namespace QueltServerCore
