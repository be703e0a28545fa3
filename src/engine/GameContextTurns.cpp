// Game start, turns, phases and drawing.
#include "cards/CardRepository.h"
#include "cards/DeckRepository.h"
#include "engine/effects/EffectContext.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/effects/Mulligan.h"
#include "engine/GameContext.h"
#include "engine/GamePhase.h"
#include "engine/PhaseInfo.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

constexpr int openingHand = 5;

// Both seats share one Mulligan object, each with an event card of its own as the source. The
// effects only join the queue here; StartTurn works it off.
void queueMulligans(GameContext& context) {
    const EffectPtr mulligan = std::make_shared<Mulligan>();
    for (std::size_t seat : {0, 1}) {
        const int playerId = context.State.Players()[seat].PlayerId();
        const GameCard source = GameCard::EventCard("Mulligan", -1, playerId);
        EffectsExtension::AddEffect(context, mulligan, &source, playerId, EffectQueueEnum::Normal);
    }
}

void drawOpeningHands(GameContext& context) {
    for (std::size_t seat : {0, 1}) context.DrawCards(context.State.Players()[seat].PlayerId(), openingHand);
}

// The mulligans must be queued before StartTurn, whose ResolveEffectsQueue call carries them out.
void startFirstTurn(GameContext& context) {
    queueMulligans(context);
    context.SetPhase(GamePhase::Get(GamePhaseEnum::Cur_MainPhase, true));
    context.StartTurn();
}

// Gold falls back to 1, not 0, and whatever was unspent is overwritten rather than carried over.
void resetGold(GamePlayer& player) {
    player.Gold = 1;
    player.EvilGold = player.GoodGold = player.SageGold = player.WildGold = 0;
}

// Copies one flag into both, so with no continuous card in the game this also clears updates that
// were pending.
void flagContinuous(GameState& state) {
    state.PlayerContinuousNeedUpdate = state.CardContinuousNeedUpdate = state.HasContinuousInGame;
}

} // namespace

// Has to come first in a start, since drawing and SetPlayerUp both look for cards in the decks.
void GameContext::DealDecks(ICardDatabaseV2& cardDb) {
    DeckRepository decks(cardDb, State);
    const std::vector<GamePlayer> players = State.Players();
    for (std::size_t seat : {0, 1})
        State.AddCards(decks.LoadDeck(players[seat].PlayerId(), State, players[seat].DeckOptions().get()));
}

void GameContext::SetPlayerUp(int playerId, const BoardSetup::Cards& cards, CardLocation location) {
    for (const auto& [name, position] : cards) {
        // Read again for each name, so a card just moved out is not found twice. With two copies
        // in the deck and the name listed three times, two are moved and the third is loaded new.
        const auto decks = State.AllCards(CardLocation::Deck);
        const auto inDeck = std::ranges::find_if(decks, [&, &name = name](const GameCard& card) {
            return card.OwnerId == playerId && card.StringId() == name;
        });
        // A token is loaded new even if the deck holds a card of that name.
        if (!name.ends_with("_token") && inDeck != decks.end()) {
            GameCard card = *inDeck;
            card.Position = position;
            card.Location = location;
            State.SetCard(card);
        } else {
            GameCard card = State.CardRepository().LoadCard(name, playerId, location, State);
            card.Position = position;
            State.AddCard(card);
        }
    }
}

void GameContext::SetBoardUp(const BoardSetup* setup) {
    if (!setup) return;
    SetPlayerUp(0, setup->P1InPlay, CardLocation::InPlay);
    SetPlayerUp(1, setup->P2InPlay, CardLocation::InPlay);
    // No trigger fires, but what holds as long as a card is in play holds from the start.
    State.HasContinuousInGame = State.HasContinuousCardInPlay();
    // HasContinuousInGame must be up to date by now, because both update flags are taken from it
    // before the effects are resolved.
    flagContinuous(State);
    EffectsExtension::ResolveContinuousEffects(*this);
}

// The setup decides the order. Normally the board stands before the first turn, so start-of-turn
// triggers can find its cards. With EmptyHands nobody draws an opening hand and the board is laid
// out after StartTurn, so those triggers run without it.
void GameContext::StartGame(ICardDatabaseV2& cardDb, const BoardSetup* boardSetup) {
    const bool emptyHands = boardSetup && boardSetup->EmptyHands;
    DealDecks(cardDb);
    if (!emptyHands) {
        SetBoardUp(boardSetup);
        InitUi();
        drawOpeningHands(*this);
    }
    startFirstTurn(*this);
    if (emptyHands) SetBoardUp(boardSetup);
}

// Uses the setup only when EmptyHands is set; a setup without that flag is ignored. The two log
// lines belong to the ordinary start alone.
void GameContext::StartGame2(ICardDatabaseV2& cardDb, const BoardSetup* boardSetup) {
    const bool emptyHands = boardSetup && boardSetup->EmptyHands;
    const std::string starter = State.CurrentPlayer().Name();
    DealDecks(cardDb);
    if (!emptyHands) drawOpeningHands(*this);
    startFirstTurn(*this);
    if (emptyHands) {
        SetBoardUp(boardSetup);
        return;
    }
    State.AddLogItem({"Game started!", -1});
    State.AddLogItem({"Start of " + starter + "'s turn", -1});
}

void GameContext::StartSnapshotGame(ICardDatabaseV2& cardDb, const BoardSetup*) {
    DealDecks(cardDb);
}

// Gold is reset for both players, not just the one whose turn begins. DrawCards resolves the queue
// itself, so draw triggers are dealt with before the start-of-turn triggers are raised. A player
// whose TurnNumber is still 0 draws nothing.
void GameContext::StartTurn() {
    const int playerId = State.CurrentPlayerId();
    resetGold(State.EditPlayer(playerId));
    resetGold(State.EditPlayer(State.NextPlayerId()));
    if (State.CurrentPlayer().TurnNumber > 0) DrawCards(playerId, 1);
    // Goes by controller, not owner, so a card under somebody else's control is prepared in the
    // controller's turn.
    State.PrepareCards([&](const GameCard& card) { return card.ControllerId(State) == playerId; });
    ExpireProperties(playerId, BuffTiming::TillStartOfTurn);
    DoTriggers(CardLocation::Discard, playerId, TriggerTime::StartOfYourTurn);
    DoTriggers(CardLocation::InPlay, playerId, TriggerTime::StartOfYourTurn);
    State.SetInitiativePlayer(playerId);
    for (std::size_t seat : {0, 1}) ShowPlayer(State.Players()[seat].PlayerId());
    EffectsExtension::ResolveEffectsQueue(*this);
    EffectsExtension::ResolveContinuousEffects(*this);
}

void GameContext::SetPhase(const GamePhase& phase, int initiativePlayer) {
    // Read before State.SetPhase replaces it, as the view action needs the phase being left.
    const GamePhaseEnum left = State.Phase().Name();
    State.SetPhase(phase);
    State.ActionTaken = false;
    if (initiativePlayer != -1) State.SetInitiativePlayer(initiativePlayer);
    flagContinuous(State);
    Show([&] { return PhaseChangeAction(std::make_shared<PhaseInfo>(*this, true), left, State); });
    EffectsExtension::ResolveContinuousEffects(*this);
}

// Draws all of the cards or none. With one card left and a count of 2, the game ends and that card
// stays in the deck.
void GameContext::DrawCards(int playerId, int count) {
    CardList top; // the first one to be drawn comes first
    const auto decks = State.AllCards(CardLocation::Deck);
    // The top of a deck is the end of the list. Both players' cards are in it, hence the test for
    // the controller below.
    for (auto card = decks.rbegin(); card != decks.rend() && std::ssize(top) < count; ++card)
        if (card->ControllerId(State) == playerId) top.push_back(*card);
    if (std::ssize(top) < count) {
        // Whoever would draw from an empty deck has won, and keeps the hand as it was.
        State.EndGame(playerId, EndGameReason::DeckEmpty);
        return;
    }
    for (GameCard& card : top) {
        card.Location = CardLocation::Hand;
        State.SetCard(card);
    }
    // One trigger for each card, raised after the last card has reached the hand: a draw of two
    // raises both with two new cards there.
    for (int i = 0; i < count; ++i) DoTriggers(CardLocation::InPlay, playerId, TriggerTime::YouDrawACard);
    ShowPlayer(playerId);
    Show([&] {
        std::vector<CardData> drawn;
        for (const GameCard& card : top) drawn.push_back(GetCardData(card.Id));
        return MoveCardsAction(std::move(drawn), MoveCardReason::Draw);
    });
    EffectsExtension::ResolveEffectsQueue(*this);
}

void GameContext::Pass() {
    // A pass may lead through several phases. What follows a pass is owed once for each of them, and due when
    // the last one has come to rest.
    int passes = 0;
    AfterPass next = AfterPass::Pass;
    // Process says how to go on: Pass runs the phase now current, Wait stops, and anything else
    // resolves effects until they either lead to another pass or have to wait.
    while (next != AfterPass::Wait) {
        if (next == AfterPass::Pass) {
            ++passes;
            next = State.Phase().Process(*this);
        } else {
            next = EffectsExtension::ResolveUpToPass(*this, false, {}) ? AfterPass::Pass : AfterPass::Wait;
        }
    }
    for (; passes > 0; --passes) {
        flagContinuous(State);
        const int takenIds = EffectsExtension::ResolveContinuousEffects(*this);
        if (RecordsActions) continue;
        // Without recording, one round stands for all of them, and the id counter skips what the
        // others would have taken. With 3 passes and 2 ids taken, it moves on by 2 * (3 - 1) = 4,
        // so 6 are used up, as in three rounds of 2.
        State.SetNextEffectId(State.PeekNextEffectId() + takenIds * (passes - 1));
        break;
    }
}

} // namespace QueltServerCore
