#include "board/flow/BoardGame.h"

#include "board/cards/BoardLog.h"
#include "board/flow/GameLog.h"
#include "engine/PhaseInfo.h"
#include "engine/Scenario.h"
#include "foundation/Text.h"
#include "platform/drawing/RichText.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <utility>

using namespace QueltServerCore;

namespace quelt {

namespace {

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

// What the rules have no words for is logged by the name of its kind, like "PassAction" or
// "MoveCards Mulligan".
bool isBareKind(const std::string& line) {
    if (line.starts_with("MoveCards ")) return true;
    return line.find(' ') == std::string::npos && (line.ends_with("Action") || line.ends_with("Move"));
}

bool isAttackOf(const std::string& move, const std::string& outcome) {
    const std::size_t declares = move.find(": Declares attackers ");
    return declares != std::string::npos &&
           outcome.starts_with(move.substr(0, declares) + " declares attackers ");
}

} // namespace

void BoardGame::SetUp(StartBattleboardDetails details) {
    context_.emplace(details.ReplayData.State);
    details_.emplace(std::move(details));
}

void BoardGame::RegisterView(std::shared_ptr<IView> view) {
    views_.RegisterView(State().GetPlayer(Details().localPlayerId), std::move(view));
    views_.RegisterView(State().OtherPlayer(Details().localPlayerId), std::make_shared<NullView>());
}

void BoardGame::InitUi(const GameContext& start) {
    const int me = Details().localPlayerId, opponent = start.State.OtherPlayer(me).PlayerId();
    const auto dataOf = [&start, actions = start.Actions()](int player) {
        PlayerData data = withoutComing(start.State.GetPlayerData(player, true), actions);
        data.DeckCount += start.State.CountCards(CardLocation::RevealDeck, player);
        return data;
    };
    const std::shared_ptr<IView> view = views_.GetView(me);
    view->InitUi(dataOf(me), dataOf(opponent));
    // Cards that are looked at come off their decks.
    for (const int player : {me, opponent}) {
        std::vector<CardData> revealed;
        for (const GameCard& card : start.State.GetCards(CardLocation::RevealDeck, player))
            revealed.push_back(card.CardData(start.State));
        if (!revealed.empty()) view->MoveCards({std::move(revealed), MoveCardReason::RevealDeck});
    }
}

void BoardGame::Show(GameContext context) {
    for (const ViewActionPtr& action : context.Actions()) {
        if (dynamic_cast<const InitUiAction*>(action.get())) continue; // the table has been built
        if (dynamic_cast<const EndGameAction*>(action.get())) break;   // told when all has been shown
        BoardLog().Log("ExecuteAction: {0}", action->Kind());
        ShowAction(*action);
    }
    context.ClearActions();
    context_ = std::move(context);
}

// --- What is told ---

void BoardGame::AnnounceInput() {
    GameContext context(State());
    const GameState& state = context.State;
    if (!state.ResolvingTriggers()) {
        ShowDemands(context);
        const PhaseInfo phase(context, false);
        views_.PhaseChanged(phase);
        views_.SetPhase(phase);
        return;
    }
    BoardLog().Log("[HandleInputMode] Resolving triggers: {0}", DescribePrompts(state).dump(2));
    const PhaseInfo phase(context, true);
    const std::vector<EffectInfoPtr> prompts = state.EffectsQueue();
    const EffectQueueEnum queue = state.ResolvingQueue();
    const int resolving = state.ResolvingPlayerId();
    const int other = state.OtherPlayer(resolving).PlayerId();
    views_.PhaseChanged(phase);
    views_.GetView(other)->SetPhase(phase);
    views_.GetView(resolving)->ResolveEffects(prompts, queue);
}

// Some cards demand an attack or a block of whoever is able. The rules ask who is able when a phase begins,
// and the demand stays in the state when the last such champion is then used for something else. That player
// could neither meet it nor pass. So he is shown as one of whom nothing is demanded: all that asks whether he
// may pass goes by it.
void BoardGame::ShowDemands(GameContext& seen) {
    GameState& state = seen.State;
    const int player = state.InitiativePlayerId();
    const auto isDemand = [player](const CardProperty& held) {
        return held.OwnerId == player &&
               (held.Id == PropertyId::MustAttack || held.Id == PropertyId::MustBlock);
    };
    if (std::ranges::none_of(state.PlayerProperties.Temporary(), isDemand)) return;
    bool isAble = false;
    seen.VisitActions([&](const GameCard&, CardActions can) { isAble |= can.Attack || can.Block; });
    if (!isAble) state.PlayerProperties.RemoveAll(isDemand);
    views_.SetPlayer(state.GetPlayerData(player, false));
}

bool BoardGame::AnnounceEnd() {
    if (!State().GameEnded()) return false;
    if (!std::exchange(hasEnded_, true)) views_.EndGame(State().WinnerId(), State().EndGameReason());
    return true;
}

std::string BoardGame::GetLog() {
    GameLog log;
    std::string last;
    for (LoggerItem& item : State().Log()) {
        if (isBareKind(item.Text)) continue;
        // Attacks are told as the move of a player, and again as what comes of it: the same champions, as
        // they stand.
        if (isAttackOf(std::exchange(last, item.Text), item.Text)) continue;
        if (const GamePlayer* owner = State().FindPlayer(item.Owner))
            item.Text = zub::ReplaceAll(item.Text, "_initiative_", owner->Name());
        // Names come from other people: what looks like markup in them is none.
        for (const GamePlayer& player : State().Players())
            item.Text = zub::ReplaceAll(item.Text, player.Name(), platform::RichText::Escape(player.Name()));
        log.LogItem(item, Details().localPlayerId);
    }
    return log.GetLog();
}

// --- For developers ---

void BoardGame::Edit(const std::function<void(GameContext&)>& change) {
    GameContext context(State());
    change(context);
    ShowAndGoOn(std::move(context));
}

void BoardGame::Draw(int amount, TargetSelectorPlayerEnum player) {
    Edit([=](GameContext& context) {
        context.DrawCards(GameState_TargetSelectorPlayer::GetPlayer(context.State, player).PlayerId(),
                          amount);
    });
}

void BoardGame::Discard(int amount, bool opponent) {
    Edit([=](GameContext& context) {
        const GameState& state = context.State;
        const int initiative = state.InitiativePlayerId();
        const int player = opponent ? state.OtherPlayer(initiative).PlayerId() : initiative;
        CardList hand = state.GetCards(CardLocation::Hand, player);
        if (amount < static_cast<int>(hand.size()))
            hand.erase(hand.begin() + std::max(amount, 0), hand.end());
        for (const GameCard& card : hand)
            context.MoveCard(card, CardLocation::Discard, MoveCardReason::Discard, false, false);
    });
}

void BoardGame::SetGold(int amount) {
    Edit([=](GameContext& context) {
        for (const int player : {0, 1}) {
            context.State.EditPlayer(player).SetGold(amount, "");
            context.ShowPlayer(player);
        }
    });
}

void BoardGame::AddCardToLocation(const std::string& cardName, CardLocation) {
    Edit([&](GameContext& context) {
        TestContextHelper::AddCard(context, CardLocation::Hand, cardName, context.State.InitiativePlayerId());
    });
}

} // namespace quelt
