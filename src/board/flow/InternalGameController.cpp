#include "board/flow/InternalGameController.h"

#include "board/Battleboard.h"
#include "board/cards/BoardLog.h"
#include "board/cards/BoardTable.h"
#include "board/flow/GameLog.h"
#include "engine/Scenario.h"
#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "platform/drawing/RichText.h"
#include "shell/nav/Nav2Manager.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <utility>

using namespace QueltServerCore;

namespace quelt {

namespace {

bool drawsCards(const std::vector<ViewActionPtr>& actions) {
    return std::any_of(actions.begin(), actions.end(), [](const ViewActionPtr& action) {
        auto* move = dynamic_cast<const MoveCardsAction*>(action.get());
        return move && move->Reason == MoveCardReason::Draw;
    });
}

// Cards that are still to come lie in the deck, or nowhere.
PlayerData withoutComing(PlayerData player, const std::vector<ViewActionPtr>& actions) {
    for (const ViewActionPtr& action : actions) {
        auto* move = dynamic_cast<const MoveCardsAction*>(action.get());
        if (!move) continue;
        const bool isDrawn = move->Reason == MoveCardReason::Draw;
        if (!isDrawn && move->Reason != MoveCardReason::AddToken && move->Reason != MoveCardReason::AddCard)
            continue;
        for (const CardData& card : move->Cards)
            for (auto* zone : {&player.Hand, &player.InPlay, &player.DiscardPile, &player.SpellCast})
                if (*zone && std::erase_if(**zone, [&](const CardData& one) { return one.Id == card.Id; }))
                    player.DeckCount += isDrawn;
    }
    return player;
}

// What the rules have no words for is logged by the name of its kind, like "PassAction".
bool isBareKind(const std::string& line) {
    return line.find(' ') == std::string::npos && (line.ends_with("Action") || line.ends_with("Move"));
}

} // namespace

InternalGameController::InternalGameController(Battleboard& board, StartBattleboardDetails details,
                                               std::shared_ptr<ViewBase> view)
    : board_(board), details_(std::move(details)), view_(std::move(view)), state_(details_.ReplayData.State) {
}

void InternalGameController::Begin() {
    GameContext start(state_);
    const bool isNew = details_.ReplayData.Moves.empty();
    if (isNew) details_.startup(start);
    BuildTable(start);
    if (isNew) return ShowAndGoOn(std::move(start));
    for (const GameMovePtr& move : details_.ReplayData.Moves) Show(move->ProcessMove(GameContext(state_)));
    AskForNextMove();
}

void InternalGameController::BuildTable(const GameContext& start) {
    const GamePlayer& me = start.State.GetPlayer(details_.localPlayerId);
    const GamePlayer& opponent = start.State.OtherPlayer(details_.localPlayerId);
    views_.RegisterView(me, view_);
    views_.RegisterView(opponent, std::make_shared<NullView>());
    const auto dataOf = [&start, actions = start.Actions()](const GamePlayer& player) {
        PlayerData data = withoutComing(start.State.GetPlayerData(player.PlayerId(), true), actions);
        data.DeckCount += start.State.CountCards(CardLocation::RevealDeck, player.PlayerId());
        return data;
    };
    view_->InitUi(dataOf(me), dataOf(opponent));
    board_.table->FadeIn();
    // Cards that are looked at come off their decks.
    for (const GamePlayer& player : {me, opponent}) {
        std::vector<CardData> revealed;
        for (const GameCard& card : start.State.GetCards(CardLocation::RevealDeck, player.PlayerId()))
            revealed.push_back(card.CardData(start.State));
        if (!revealed.empty()) view_->MoveCards({std::move(revealed), MoveCardReason::RevealDeck});
    }
}

// --- Moves ---

void InternalGameController::ExecuteMove(GameMovePtr move, bool isOpp) {
    BoardLog().Log("InternalGameController_ExecuteMove {0}:{1}", move->Kind(), move->GetDescription(state_));
    if (!isOpp && dynamic_cast<const ConcedeMove*>(move.get())) return Concede(move);
    GameContext context = move->ProcessMove(GameContext(state_));
    if (drawsCards(context.Actions())) {
        details_.SaveGameAction(move, isOpp, context.State, OnBoard([this, context] {
                                    if (!state_.GameEnded()) ShowAndGoOn(context);
                                }));
    } else {
        details_.SaveGameAction(move, isOpp, context.State, [] {});
        ShowAndGoOn(std::move(context));
    }
}

// It may fail on its way to the other player, and the game may go on until it has got there.
void InternalGameController::Concede(const GameMovePtr& move) {
    const GameContext conceded = move->ProcessMove(GameContext(state_));
    details_.SaveGameAction(move, false, conceded.State, OnBoard([this, move] {
                                if (state_.GameEnded()) return;
                                board_.NullInput();
                                ShowAndGoOn(move->ProcessMove(GameContext(state_)));
                            }));
}

void InternalGameController::ShowAndGoOn(GameContext context) {
    Show(std::move(context));
    AskForNextMove();
}

void InternalGameController::Show(GameContext context) {
    for (const ViewActionPtr& action : context.Actions()) {
        if (dynamic_cast<const InitUiAction*>(action.get())) continue; // the table has been built
        if (dynamic_cast<const EndGameAction*>(action.get())) break;   // told when all has been shown
        BoardLog().Log("ExecuteAction: {0}", action->Kind());
        views_.Execute(*action);
    }
    context.ClearActions();
    state_ = std::move(context.State);
}

void InternalGameController::AskForNextMove() {
    if (state_.GameEnded()) {
        if (!std::exchange(hasEnded_, true)) views_.EndGame(state_.WinnerId(), state_.EndGameReason());
        return;
    }
    // What the local player has to do may need no decision: then the game has gone on when this returns.
    const bool isLocal = IsLocal(state_.ActingPlayer().PlayerId());
    AnnounceInput();
    if (!isLocal) AskOpponent();
}

void InternalGameController::AnnounceInput() {
    const GameContext context(state_);
    if (!state_.ResolvingTriggers()) {
        const PhaseInfo phase(context, false);
        views_.PhaseChanged(phase);
        views_.SetPhase(phase);
        return;
    }
    BoardLog().Log("[HandleInputMode] Resolving triggers: {0}", DescribePrompts(state_).dump(2));
    const PhaseInfo phase(context, true);
    const std::vector<EffectInfoPtr> prompts = state_.EffectsQueue();
    const EffectQueueEnum queue = state_.ResolvingQueue();
    const int resolving = state_.ResolvingPlayerId();
    const int other = state_.OtherPlayer(resolving).PlayerId();
    views_.PhaseChanged(phase);
    views_.GetView(other)->SetPhase(phase);
    views_.GetView(resolving)->ResolveEffects(prompts, queue);
}

void InternalGameController::AskOpponent() {
    if (std::exchange(isOpponentAsked_, true)) return;
    const platform::Handle<Battleboard> board = board_;
    details_.oppInput(
        state_, board_,
        [this, board](GameMovePtr move) {
            if (!board) return;
            isOpponentAsked_ = false;
            if (!state_.GameEnded()) ExecuteMove(std::move(move), true);
        },
        [this, board](std::exception_ptr error) {
            if (!board) return;
            isOpponentAsked_ = false;
            board->OnAbnormalSituation(error, {"Exit", {}}, [] { Nav2Manager::Instance()->PopScreen(); });
        });
}

InternalGameController::Continuation InternalGameController::OnBoard(std::function<void()> action) const {
    return [board = platform::Handle<Battleboard>(board_), action = std::move(action)] {
        if (board) action();
    };
}

std::string InternalGameController::GetLog() {
    GameLog log;
    std::string last;
    for (LoggerItem& item : state_.Log()) {
        if (isBareKind(item.Text)) continue;
        // Attacks are told as the move of a player, and again as what comes of it.
        if (item.Text == zub::ReplaceAll(std::exchange(last, item.Text), ": Declares", " declares")) continue;
        if (const GamePlayer* owner = state_.FindPlayer(item.Owner))
            item.Text = zub::ReplaceAll(item.Text, "_initiative_", owner->Name());
        // Names come from other people: what looks like markup in them is none.
        for (const GamePlayer& player : state_.Players())
            item.Text = zub::ReplaceAll(item.Text, player.Name(), platform::RichText::Escape(player.Name()));
        log.LogItem(item, details_.localPlayerId);
    }
    return log.GetLog();
}

// --- For developers ---

void InternalGameController::Edit(const std::function<void(GameContext&)>& change) {
    GameContext context(state_);
    change(context);
    ShowAndGoOn(std::move(context));
}

void InternalGameController::Draw(int amount, TargetSelectorPlayerEnum player) {
    Edit([=](GameContext& context) {
        context.DrawCards(GameState_TargetSelectorPlayer::GetPlayer(context.State, player).PlayerId(),
                          amount);
    });
}

void InternalGameController::Discard(int amount, bool opponent) {
    Edit([=](GameContext& context) {
        const GameState& state = context.State;
        const int initiative = state.InitiativePlayerId();
        const int player = opponent ? state.OtherPlayer(initiative).PlayerId() : initiative;
        CardList hand = state.GetCards(CardLocation::Hand, player);
        if (amount < static_cast<int>(hand.size())) hand.resize(std::max(amount, 0));
        for (const GameCard& card : hand)
            context.MoveCard(card, CardLocation::Discard, MoveCardReason::Discard, false, false);
    });
}

void InternalGameController::SetGold(int amount) {
    Edit([=](GameContext& context) {
        for (const int player : {0, 1}) {
            context.State.EditPlayer(player).SetGold(amount, "");
            context.ShowPlayer(player);
        }
    });
}

void InternalGameController::AddCardToLocation(const std::string& cardName, CardLocation) {
    Edit([&](GameContext& context) {
        TestContextHelper::AddCard(context, CardLocation::Hand, cardName, context.State.InitiativePlayerId());
    });
}

void InternalGameController::StartGame() {
    throw zub::NotImplementedError("A board is started by its start details");
}

void InternalGameController::OnAbnormalSituation() {
    throw zub::NotImplementedError("The board itself tells what went wrong");
}

} // namespace quelt
