/*
 * Plays the scripted side of an encounter by answering each request for a move from the script.
 * NextMove first settles which side is acting, then either plays the current phase or, while
 * triggers are being resolved, answers the first waiting prompt. In a phase the tests run before
 * the actions, and the game is ended once the tests of the whole encounter are done. For prompts
 * the script is asked first and a plain default answer follows when it has none. Both paths rely
 * on _currentAI, which NextMove sets on every call before anything looks up a phase.
 */
#include "engine/encounters/QueltAi.h"

#include "engine/GameContext.h"
#include "engine/GameMove.h"
#include "engine/GamePhase.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

std::vector<EffectTarget> targetsOf(const CardScriptEffect& effect, const GameState& state) {
    // An effect without a selector yields no targets, and for targeted and damage prompts that
    // means it is passed over.
    if (!effect.TargetSelector) return {};
    return effect.TargetSelector->GetEffectTargets({nullptr, state}, true);
}

} // namespace

// The controller is shared, so its other holders see the marks that the tests leave in its
// records.
QueltAi::QueltAi(std::shared_ptr<CardScriptController> cardScriptController)
    : logger_(zub::ZubLogger::GetLog("AI")), cardScriptController_(std::move(cardScriptController)) {}

GameMovePtr QueltAi::NextMove(GameContext& context) {
    const GameState& state = context.State;
    std::vector<CardScriptAI>& sides = cardScriptController_->AIs();
    // With several sides the initiative player's id is the index, so id 1 takes the second AI
    // element, and at() throws for an id beyond the list. A lone side acts whatever the id is;
    // with none, AI() throws.
    _currentAI = sides.size() > 1 ? &sides.at(static_cast<std::size_t>(state.InitiativePlayerId()))
                                  : &cardScriptController_->AI();
    logger_->Log("[ScriptedAi] [TakeTurn] {0} | phase = {1} | gameContext.State.ResolvingTriggers = {2}",
                 _currentAI->Name, state.Phase().Name(), state.ResolvingTriggers());
    // ResolveTriggers reads the front of the queue, so the queue must not be empty while triggers
    // are resolving.
    if (!state.ResolvingTriggers()) return DoPhase(context);
    return ResolveTriggers(state.EffectsQueue(), state.ResolvingQueue(), state);
}

std::vector<std::pair<std::string, bool>> QueltAi::TestResults() const {
    std::vector<std::pair<std::string, bool>> results;
    // A check that has not run yet is reported as false too, since Passed starts out that way.
    for (const CardTestData* test : cardScriptController_->Tests())
        for (const Assert& check : test->Asserts) results.emplace_back(check.Name, check.Passed);
    return results;
}

CardScriptTurnPhase* QueltAi::currentPhase(const GameState& state) {
    // When several phases name the same id, the first one in the definition wins and the others
    // are not reached.
    const auto phase = std::ranges::find_if(
        _currentAI->TurnPhases, [&](const CardScriptTurnPhase& phase) { return phase.Matches(state); });
    return phase == _currentAI->TurnPhases.end() ? nullptr : &*phase;
}

// --- Phases ---

GameMovePtr QueltAi::DoPhase(GameContext& context) {
    CardScriptTurnPhase* phase = currentPhase(context.State);
    // Without a matching phase the side passes and no tests are run.
    if (!phase) return std::make_shared<PassMove>();
    // Comes before the actions, so the tests see the state as it is before this move. DoPhase runs
    // again for each further move, which gives tests whose conditions did not hold yet another
    // chance.
    if (DoTests(phase->Tests, context.State)) {
        logger_->Log("TESTING DONE");
        if (onTestDone) onTestDone();
        // Ends the game even if the phase still has actions that could be played.
        return std::make_shared<EndGameMove>(0);
    }
    if (GameMovePtr move = ExecutePhaseActions(*phase, context)) {
        logger_->Log("[ScriptedAi] PlayPhase >>> ENCOUNTER LOGIC APPLYED <<<");
        return move;
    }
    return std::make_shared<PassMove>();
}

// Runs those of one phase, and tells whether all tests of the encounter are done.
bool QueltAi::DoTests(std::vector<CardTestData>& tests, const GameState& state) {
    logger_->Log("[ScriptedAi] [DoTests] Count = {0}", tests.size());
    for (CardTestData& test : tests) {
        // A completed test keeps its result and is not run again.
        if (test.Completed) continue;
        logger_->Log("[ScriptedAi] [DoTests] execute test {0}", test.Description);
        test.Execute(state);
        logger_->Log("[ScriptedAi] [DoTests] test '{0}' is COMPLETED? >>> {1}", test.Description,
                     test.Completed);
        if (test.Completed)
            logger_->Log("[ScriptedAi] [DoTests] test '{0}' is PASSED? >>> {1}", test.Description,
                         test.Passed());
    }
    // Looks at the tests of all sides and phases, not just those passed in: with two of three
    // completed, the game goes on. Failed tests count as done as well. Without any tests the
    // answer is false, as all_of alone would be true for an empty list and end the game at once.
    const std::vector<const CardTestData*> all = cardScriptController_->Tests();
    const bool isDone = !all.empty() && std::ranges::all_of(all, &CardTestData::Completed);
    if (isDone) logger_->Log("[ScriptedAi] [DoTests] testsCompleted = True");
    return isDone;
}

GameMovePtr QueltAi::ExecutePhaseActions(const CardScriptTurnPhase& phase, GameContext& context) {
    // The search starts from the first action on every call and stops at the first one that gives
    // a move. An action is therefore repeated for as long as its conditions hold and it finds
    // something to do, and later ones get their turn only when it does not.
    for (const std::shared_ptr<CardScriptAction>& action : phase.Actions) {
        logger_->Log("[ExecutePhaseActions] {0} | card {1}", action->Kind(), action->CardName);
        if (!action->ConditionsMet(context.State)) {
            logger_->Log("[ExecutePhaseActions] condition is FALSE");
            continue;
        }
        logger_->Log("[ExecutePhaseActions] {0} action.MaxQuatity = {1}", action->CardName,
                     action->MaxQuatity);
        GameMovePtr move = action->Execute(context);
        logger_->Log("[ExecutePhaseActions] execResult = {0}", move ? move->Kind() : "");
        // Null means that this action has nothing to do now, so the next one is tried.
        if (move) return move;
    }
    return nullptr;
}

// --- Prompts ---

GameMovePtr QueltAi::ResolveTriggers(const std::vector<EffectInfoPtr>& prompts, EffectQueueEnum queue,
                                     const GameState& state) {
    logger_->Log("[ScriptedAi] [ResolveTriggers] effectInfoList.Count = {0} | queueEnum = {1}",
                 prompts.size(), queue);
    // Only the first prompt is answered; the others wait for further calls.
    const EffectInfo& prompt = *prompts.front();
    if (GameMovePtr move = EncounterResolveEffect(prompt, state)) {
        logger_->Log("[ScriptedAi] ResolveTriggers >>> ENCOUNTER LOGIC APPLYED <<<");
        return move;
    }
    // From here on come the defaults, beginning with the first alternative of a choice.
    if (dynamic_cast<const ChoiceEffectInfo*>(&prompt))
        return std::make_shared<ResolveChoiceEffectMove>(prompt.Id, 0);
    if (const auto* targeted = dynamic_cast<const TargetedEffectInfo*>(&prompt)) {
        std::vector<EffectTarget> targets = targeted->Targets;
        // Takes as few targets as allowed, from the front of the list: of five targets with
        // MinTargets 2 the first two stay, and with MinTargets 0 none. A negative minimum counts
        // as 0, which keeps the cast to size_t in range.
        const auto least = static_cast<std::size_t>(std::max(targeted->MinTargets, 0));
        if (targets.size() > least) targets.resize(least);
        return std::make_shared<ResolveTargetedEffectMove>(prompt.Id, std::move(targets));
    }
    if (const auto* damage = dynamic_cast<const AssignDamageEffectInfo*>(&prompt)) {
        zub::ZubLogger::LogWarning("[ResolveAssignDamageEffectMove] effectInfo.StringId = {0}",
                                   prompt.StringId);
        zub::ZubLogger::LogWarning("[ResolveAssignDamageEffectMove] id = {0} | "
                                   "assignDamageEffectContext.Assignments.Count = {1}",
                                   prompt.Id, damage->Assignments.size());
        // The proposed assignments are sent back unchanged.
        return std::make_shared<ResolveAssignDamageEffectMove>(prompt.Id, damage->Assignments);
    }
    return std::make_shared<ResolveEffectMove>(prompt.Id);
}

// What the script says to the prompt; null when that is nothing.
GameMovePtr QueltAi::EncounterResolveEffect(const EffectInfo& prompt, const GameState& state) {
    const CardScriptTurnPhase* phase = currentPhase(state);
    // Null hands the prompt back to ResolveTriggers for its default answer.
    if (!phase) return nullptr;
    if (const auto* targeted = dynamic_cast<const TargetedEffectInfo*>(&prompt))
        return TryResolveTargetedEffect(*phase, *targeted, state);
    if (const auto* choice = dynamic_cast<const ChoiceEffectInfo*>(&prompt))
        return TryResolveChoiceEffect(*phase, *choice, state);
    if (const auto* damage = dynamic_cast<const AssignDamageEffectInfo*>(&prompt))
        return TryResolveAssignDamageEffect(*phase, *damage, state);
    return nullptr;
}

GameMovePtr QueltAi::TryResolveTargetedEffect(const CardScriptTurnPhase& phase,
                                              const TargetedEffectInfo& prompt, const GameState& state) {
    logger_->LogWarning("[ScriptedAi] [TryResolveTargetedEffect] effectInfo.StringId = {0}", prompt.StringId);
    for (const CardScriptEffect& effect : phase.Effects) {
        if (effect.Id != prompt.StringId || !effect.ConditionsMet(state)) continue;
        const std::vector<EffectTarget> wanted = targetsOf(effect, state);
        if (wanted.empty()) continue;
        std::vector<EffectTarget> targets;
        // Walks the targets that the prompt offers, so the result keeps their order and holds
        // nothing the prompt does not allow. If it offers 4, 7, 9 and the selector finds 9 and 4,
        // the result is 4, 9; MaxTargets 1 cuts that to 4, and MinTargets 3 makes the loop go on
        // to the next effect.
        std::ranges::copy_if(prompt.Targets, std::back_inserter(targets), [&](const EffectTarget& target) {
            return std::ranges::find(wanted, target.Id, &EffectTarget::Id) != wanted.end();
        });
        // The size is cast to int so that a negative minimum compares as a number below zero. With
        // a minimum of 0 an empty overlap is still an answer, without targets.
        if (static_cast<int>(targets.size()) < prompt.MinTargets) continue;
        if (static_cast<int>(targets.size()) > prompt.MaxTargets)
            targets.resize(static_cast<std::size_t>(prompt.MaxTargets));
        return std::make_shared<ResolveTargetedEffectMove>(prompt.Id, std::move(targets));
    }
    return nullptr;
}

GameMovePtr QueltAi::TryResolveChoiceEffect(const CardScriptTurnPhase& phase, const ChoiceEffectInfo& prompt,
                                            const GameState& state) {
    // The order of the script decides, not that of the prompt. The id is matched against the
    // alternatives and the answer is an index: for the choices heal, bite, run an effect "bite"
    // gives 1. A target selector plays no part here.
    for (const CardScriptEffect& effect : phase.Effects) {
        const auto choice = std::ranges::find(prompt.Choices, effect.Id, &ChoiceInfo::StringId);
        if (choice != prompt.Choices.end() && effect.ConditionsMet(state))
            return std::make_shared<ResolveChoiceEffectMove>(
                prompt.Id, static_cast<int>(choice - prompt.Choices.begin()));
    }
    return nullptr;
}

// A script can only accept the proposal.
GameMovePtr QueltAi::TryResolveAssignDamageEffect(const CardScriptTurnPhase& phase,
                                                  const AssignDamageEffectInfo& prompt,
                                                  const GameState& state) {
    logger_->LogWarning("[ScriptedAi] [TryResolveAssignDamageEffect] effectInfo.StringId = {0}",
                        prompt.StringId);
    // The selector serves only as a further condition: it must find at least one target, but which
    // ones does not matter. When no effect agrees, the default in ResolveTriggers sends the same
    // assignments.
    for (const CardScriptEffect& effect : phase.Effects) {
        if (effect.Id != prompt.StringId || !effect.ConditionsMet(state) || targetsOf(effect, state).empty())
            continue;
        logger_->LogWarning("[ResolveAssignDamageEffectMove] ENC | effectInfo.StringId = {0}",
                            prompt.StringId);
        return std::make_shared<ResolveAssignDamageEffectMove>(prompt.Id, prompt.Assignments);
    }
    return nullptr;
}

} // namespace QueltServerCore
