#pragma once

#include "engine/effects/EffectInfo.h"
#include "engine/encounters/CardScriptController.h"
#include "engine/Enums.h"

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace zub {
class ZubLog;
}

namespace QueltServerCore {

// The computer player that does what the script of an encounter says, and the simplest thing where it says
// nothing. One player can play both sides. The game ends once all tests of the encounter have run.
class QueltAi {
public:
    explicit QueltAi(std::shared_ptr<CardScriptController> cardScriptController);

    std::function<void()> onTestDone;

    // For the player that the game waits for. Draws from the game's own generator.
    GameMovePtr NextMove(GameContext& context);
    // Each check with whether it passed.
    std::vector<std::pair<std::string, bool>> TestResults() const;

private:
    GameMovePtr DoPhase(GameContext& context);
    bool DoTests(std::vector<CardTestData>& tests, const GameState& state);
    GameMovePtr ExecutePhaseActions(const CardScriptTurnPhase& phase, GameContext& context);
    GameMovePtr ResolveTriggers(const std::vector<EffectInfoPtr>& prompts, EffectQueueEnum queue,
                                const GameState& state);
    GameMovePtr EncounterResolveEffect(const EffectInfo& prompt, const GameState& state);
    GameMovePtr TryResolveTargetedEffect(const CardScriptTurnPhase& phase, const TargetedEffectInfo& prompt,
                                         const GameState& state);
    GameMovePtr TryResolveChoiceEffect(const CardScriptTurnPhase& phase, const ChoiceEffectInfo& prompt,
                                       const GameState& state);
    GameMovePtr TryResolveAssignDamageEffect(const CardScriptTurnPhase& phase,
                                             const AssignDamageEffectInfo& prompt, const GameState& state);
    CardScriptTurnPhase* currentPhase(const GameState& state);

    std::shared_ptr<zub::ZubLog> logger_;
    std::shared_ptr<CardScriptController> cardScriptController_;
    CardScriptAI* _currentAI = nullptr; // good during NextMove
};

} // namespace QueltServerCore
