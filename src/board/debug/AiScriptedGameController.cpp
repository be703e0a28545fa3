/*
 * Runs a game against the computer, rebuilds a saved one from its moves, and can hold up the
 * computer's move to show its ratings. ReplayEvents applies the older moves silently, sets up the
 * view and plays the rest visibly, with ReplayMode on so that no input is announced in between.
 * For debugging, SetAIDebugInput gets the continuation that carries out the move already found;
 * ShowThoughts prepares the ratings and PushDebugInput queues the input mode that calls it later.
 * The continuation has to be called on every path, or the game stands still.
 */
#include "board/debug/AiScriptedGameController.h"

#include "ai/AiGameExtensions.h"
#include "ai/NewQueltAi.h"
#include "ai/OldQueltAi.h"
#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/cards/BoardLog.h"
#include "board/cards/BoardTable.h"
#include "board/debug/AIDebugInput.h"
#include "board/input/InputModesManager.h"
#include "foundation/Errors.h"
#include "uikit/anim/ActionAnims.h"
#include "uikit/cards/ZubCardSystem.h"

#include <algorithm>

namespace quelt {

using namespace QueltServerCore;
using platform::Required;
using zub::Field;

namespace {

using This = AiScriptedGameController;

const zub::Member members[] = {
    Required(Field<&This::uiController>("uiController")),
    Required(Field<&This::battleboard>("battleboard")),
};

// How many of the moves lie before the last two turns.
std::size_t countOld(const std::vector<GameMovePtr>& moves) {
    // A turn ends with a PassMove. With passes at 2, 5 and 9 the last but one is 5, so the result
    // is 6: moves 0 to 5 are old, and showing starts at 6. With fewer than two passes everything
    // is shown.
    std::vector<std::size_t> passes;
    for (std::size_t i = 0; i < moves.size(); ++i)
        if (dynamic_cast<const PassMove*>(moves[i].get())) passes.push_back(i);
    const std::size_t last = passes.size() < 2 ? 0 : passes[passes.size() - 2];
    return last == 0 ? 0 : last + 1;
}

// The same prompt, with what each target is worth to the computer player.
std::shared_ptr<const TargetedEffectInfo> rated(const TargetedEffectInfo& prompt, const GameState& state) {
    // Ratings are matched to targets by index, so there must be one for each target, in the same
    // order.
    const std::vector<CardEvalResult> ratings = OldQueltAi::RateTargets(prompt, state);
    std::vector<EffectTarget> targets = prompt.Targets;
    for (std::size_t i = 0; i < targets.size(); ++i) {
        // The list gets a single entry, the same rating that HighestEval holds.
        targets[i].Evals = std::make_shared<std::vector<CardEvalResult>>(1, ratings[i]);
        targets[i].HighestEval = std::make_shared<const CardEvalResult>(ratings[i]);
    }
    return prompt.SetTargets(std::move(targets));
}

// The same prompt, with the damage as the older computer player would share it out after that which the rules
// propose.
std::shared_ptr<const AssignDamageEffectInfo> planned(const AssignDamageEffectInfo& prompt,
                                                      const GameContext& context) {
    // Works on a copy, so the prompt in the game's own state keeps its assignments. If the move
    // found is of another kind, the copy stays equal to the prompt.
    auto copy = std::make_shared<AssignDamageEffectInfo>(prompt);
    const GameMovePtr plan = NewQueltAi().NextMove(context);
    if (const auto* split = dynamic_cast<const ResolveAssignDamageEffectMove*>(plan.get()))
        std::ranges::copy(split->Assignments, std::back_inserter(copy->Assignments));
    return copy;
}

} // namespace

const zub::MemberTable This::Members{"AiScriptedGameController", &GameController::Members, members};

void AiScriptedGameController::StartGame() {
    // Without a BoardSetup, Begin gets null, as in the base class.
    Begin(BoardSetup ? &*BoardSetup : nullptr);
    GameStarted();
}

void AiScriptedGameController::ExecuteMove(GameMovePtr move, bool isOpp) {
    GameController::ExecuteMove(std::move(move), isOpp);
    // A replay doesn't throw: ShowMoves reads MoveError itself and returns false. When the
    // computer's move fails, ExecuteFound catches this and calls OnAbnormalSituation.
    if (!ReplayMode && !MoveError().empty()) throw zub::InvalidOperationError(MoveError());
}

// --- A saved game ---

void AiScriptedGameController::ReplayEvents(const std::vector<GameMovePtr>& moves, const ViewPtr& view) {
    BoardLog().LogWarning("[ReplayEventsIE] | moves = {0}", moves.size());
    ReplayMode = true;
    const bool canGoOn = ShowMoves(moves, view);
    // Must be reset before HandleInputMode, which returns at once while ReplayMode is set.
    ReplayMode = false;
    canGoOn ? HandleInputMode() : OnAbnormalSituation();
}

bool AiScriptedGameController::ShowMoves(const std::vector<GameMovePtr>& moves, const ViewPtr& view) {
    const std::size_t old = countOld(moves);
    std::size_t next = 0;
    // A concession is always shown.
    while (next < old && !dynamic_cast<const ConcedeMove*>(moves[next].get()))
        if (!ExecuteMoveReplay(moves[next++])) break;
    // The view comes after the silent moves, so the table is built from the state they lead to.
    RegisterView(view);
    InitUi(*context_);
    battleboard->table->FadeIn();
    // A failed silent move is reported only here, when the table is already up behind the message.
    if (!MoveError().empty()) return false;
    Show(GameContext(*context_));
    BoardLog().Log("[ReplayEventsIE] 3 | startReplayIdx = {0}", next);
    // next carries on where the silent loop stopped, which is before old if a concession came
    // first.
    for (; next < moves.size() && !State().GameEnded(); ++next) {
        ExecuteMove(moves[next], false);
        if (!MoveError().empty()) return false;
    }
    return true;
}

void AiScriptedGameController::OnAbnormalSituation() {
    BoardLog().LogWarning("[OnAbnormalSituation] {0}", MoveError());
    battleboard->OnAbnormalSituation("Oops! Something wrong with this game. Reset is required.", Reset,
                                     onExit);
}

// --- How the computer decides ---

void AiScriptedGameController::SetAIDebugInput(const GameContext& context, Continuation onDone) {
    // Drops the rated prompt of the previous decision, so it can't be taken for this one's.
    battleboard->debugTargetedEffectInfo = nullptr;
    bool isShown = false;
    try {
        // If ShowThoughts throws, isShown stays false and the move is carried out without the
        // developer's look.
        isShown = uiController->AIDebugMode && ShowThoughts(context, onDone);
    } catch (...) {
        BoardLog().LogException(std::current_exception());
    }
    if (!isShown) onDone();
}

bool AiScriptedGameController::ShowThoughts(const GameContext& context, const Continuation& onDone) {
    const GameContextInputPtr input = AiGameExtensions::GetInput(context, false);
    if (const auto* cards = dynamic_cast<const GameContextCardInput*>(input.get())) {
        for (const ActionCard& card : cards->Actions)
            BoardLog().LogWarning("[SetAIDebugInput] ac = {0}", card.ToString());
        // Queued ahead of the input mode, so the cards have their actions before the mode
        // evaluates them.
        battleboard->Queue().Add(std::make_shared<DelegateAnim>(
            [board = battleboard, actions = cards->Actions] { board->UpdateCardsActions(actions); },
            "Set AI Action Cards delegate"));
        PushDebugInput(onDone, nullptr);
        return true;
    }
    const auto* prompts = dynamic_cast<const GameContextEffectInput*>(input.get());
    if (!prompts || prompts->EffectQueue.empty()) return false;
    // Only the first prompt in the queue is looked at; one of another kind than the two below
    // returns false.
    const QueltServerCore::EffectInfo* first = prompts->EffectQueue.front().get();
    if (const auto* targeted = dynamic_cast<const TargetedEffectInfo*>(first)) {
        // Board and input mode share this one rated prompt.
        battleboard->debugTargetedEffectInfo = rated(*targeted, context.State);
        PushDebugInput(onDone, battleboard->debugTargetedEffectInfo);
        return true;
    }
    if (const auto* damage = dynamic_cast<const AssignDamageEffectInfo*>(first)) {
        PushDebugInput(onDone, planned(*damage, context));
        return true;
    }
    return false;
}

void AiScriptedGameController::PushDebugInput(const Continuation& onDone, EffectInfoPtr prompt) {
    const auto goOn = [board = battleboard, onDone] {
        // The debug input is taken away before the move runs, since the move may set up the next
        // input.
        board->NullInput();
        onDone();
    };
    const platform::Handle<ZubCardSystem> cardSystem = battleboard->cardSystem;
    const platform::Handle<AIDebugInput> mode = battleboard->inputModes->aiDebugInputMode;
    // The delegate may run after this method has returned, so it captures handles, goOn and prompt
    // by value.
    battleboard->Queue().Add(std::make_shared<DelegateAnim>(
        [=] {
            cardSystem->PushInputMode([=] { return mode->Initialize(*cardSystem, goOn, prompt); },
                                      "AIDebugInput");
        },
        "Set AI Debug Input Mode delegate"));
}

} // namespace quelt
