#include "BoardFixture.h"

#include "ai/SimulatedGame.h"
#include "board/BattleboardUIController.h"
#include "board/cards/ViewCardStacking.h"
#include "board/ui/RevealWait.h"
#include "cards/CardDatabaseV2.h"
#include "cards/Deck.h"
#include "client/QueltPlayerPrefs.h"

#include <cstdlib>
#include <map>

using namespace quelt;
using namespace QueltServerCore;

namespace {

// Which cards lie in which row.
using Rows = std::map<std::string, std::vector<int>>;

// What the game's state says; cards of a deck are only counted.
Rows expectedRows(const GameState& state, int localPlayer) {
    Rows rows;
    for (const GameCard& card : state.AllCards()) {
        const CardData data = card.CardData(state);
        const std::string side = data.ControllerId == localPlayer ? "Player." : "Opp.";
        // Revealed cards are shown where there is room.
        if (card.Location > CardLocation::SpellCast || card.Location == CardLocation::Null) continue;
        const bool isHidden = card.Location == CardLocation::Deck;
        rows[side + (data.IsInCombat() ? "Combat" : zub::ToText(card.Location))].push_back(
            isHidden ? 0 : card.Id);
    }
    return rows;
}

// Those in piles of equal cards included.
Rows shownRows(const Battleboard& board) {
    Rows rows;
    for (const char* side : {"Player.", "Opp."})
        for (const char* zone : {"Deck", "Hand", "InPlay", "Combat", "Discard", "SpellCast"}) {
            std::vector<int>& row = rows[std::string(side) + zone];
            for (const auto& card : board.table->Zone(std::string(side) + zone)->elements()) {
                const ViewCard& view = card->Need<ViewCard>();
                row.push_back(view.Card() && zone != std::string("Deck") ? view.Card()->Id : 0);
                for (const auto& below : view.cardStacking->GetStackChilds())
                    row.push_back(below->Need<ViewCard>().Card()->Id);
            }
            if (row.empty()) rows.erase(std::string(side) + zone);
        }
    return rows;
}

// Cards in play that show another record than the game has.
std::string wrongCards(const Battleboard& board) {
    std::string wrong;
    for (const GameCard& card : board.State().GetCards(CardLocation::InPlay)) {
        const auto view = board.GetViewCard(card.Id);
        if (!view || !view->Card() || !view->Card()->Compare(card.CardData(board.State())))
            wrong += card.StringId() + " ";
    }
    return wrong;
}

std::string text(Rows rows) {
    std::string all;
    for (auto& [name, ids] : rows) {
        std::ranges::sort(ids);
        all += name + ":";
        for (int id : ids) all += " " + std::to_string(id);
        all += "\n";
    }
    return all;
}

// Between two computer players with random cards. Small decks are drawn empty again and again.
Scenario randomGame(int seed, bool hasSmallDecks) {
    Scenario start;
    start.Seed = seed;
    start.GameType = GameType::AI;
    const std::vector<DbCard>& cards = Library()->Database->Cards();
    zub::ZubRandom random(seed);
    for (const char* name : {"Ann", "Bob"}) {
        Deck deck;
        while (hasSmallDecks && deck.Items.size() < 7) {
            const DbCard& card = cards[random.Range(static_cast<int>(cards.size()))];
            if (card.expansion == "coreset") deck.AddItem({card.stringId, DeckItem::VARIANT_REGULAR, 1});
        }
        start.Players.push_back({.Name = name, .Deck = std::make_shared<const DeckOptions>(deck)});
    }
    start.Players[0].First = true;
    SimulatedGame game(start, *Library());
    game.Play();
    return game.Record();
}

class RecordedGameTest : public BoardFixture {
protected:
    // Plays on to the end and compares the table with the game whenever nothing moves.
    void PlayToEnd() {
        int compared = -1;
        for (int frame = 0; frame < 400000 && !Game->IsOver(); ++frame) {
            // While he looks at cards that he is shown, the other side plays on.
            Game->pauseSeconds = Board->uiController->clickWait->okButton->IsActive() ? 3 : 0;
            Frame(0.05);
            // What happens after the end of a game is not shown.
            if (!IsIdle() || compared == Game->MovesMade() || Board->State().GameEnded()) continue;
            compared = Game->MovesMade();
            ASSERT_EQ(text(shownRows(*Board)), text(expectedRows(Board->State(), Game->localPlayerId)))
                << "after move " << compared;
            ASSERT_EQ(wrongCards(*Board), "") << "after move " << compared;
            ASSERT_EQ(Errors, std::vector<std::string>()) << "after move " << compared;
        }
        EXPECT_TRUE(Board->State().GameEnded());
    }
};

TEST_F(RecordedGameTest, TheTableShowsWhatTheGameSays) {
    const char* wanted = std::getenv("QUELT_BOARD_GAMES");
    const char* first = std::getenv("QUELT_BOARD_FIRST");
    const int begin = first ? std::atoi(first) : 1;
    for (int seed = begin; seed < begin + (wanted ? std::atoi(wanted) : 4); ++seed) {
        SCOPED_TRACE("game " + std::to_string(seed));
        QueltPlayerPrefs::StackCards.SetValue(seed % 3 == 0);
        Begin(randomGame(seed, seed % 4 == 0), seed % 2);
        PlayToEnd();
        if (HasFatalFailure()) return;
        Nav2Manager::Instance()->PopScreen();
        Frames(5);
    }
}

TEST_F(RecordedGameTest, AGameBegunInItsMiddleShowsTheSameCards) {
    const Scenario game = randomGame(2, false);
    const int middle = static_cast<int>(game.Moves.size()) / 2;
    for (const int seat : {0, 1}) {
        Begin(game, seat, middle);
        for (int i = 0; i < 2000 && !IsIdle(); ++i) Frame(0.05);
        EXPECT_EQ(text(shownRows(*Board)), text(expectedRows(Board->State(), seat)));
        PlayToEnd();
        if (HasFatalFailure()) return;
        Nav2Manager::Instance()->PopScreen();
        Frames(5);
    }
}

TEST_F(RecordedGameTest, CardsThatArePickedFromTheDeckAreThereAfterAReturn) {
    for (int seed = 1;; ++seed) {
        const Scenario game = randomGame(seed, false);
        GameContext context = game.Begun(*Library());
        int moves = 0;
        while (moves < static_cast<int>(game.Moves.size()) &&
               context.State.GetCards(CardLocation::RevealDeck).empty())
            context = game.Moves[moves++]->ProcessMove(GameContext(context.State));
        const CardList revealed = context.State.GetCards(CardLocation::RevealDeck);
        if (revealed.empty()) continue;
        Begin(game, context.State.ResolvingPlayerId(), moves);
        for (const GameCard& card : revealed) EXPECT_TRUE(Board->GetViewCard(card.Id)) << "game " << seed;
        return PlayToEnd();
    }
}

// The moves since a saved state are shown one after the other; none is saved again.
TEST_F(RecordedGameTest, StoredMovesArePlayedBeforeTheGameGoesOn) {
    const Scenario game = randomGame(3, false);
    const int middle = static_cast<int>(game.Moves.size()) / 2;
    OpenBoard([&] {
        StartBattleboardDetails details(
            {game.Begun(*Library()).State, {game.Moves.begin(), game.Moves.begin() + middle}, {}});
        details.SaveGameAction = [](GameMovePtr, bool, const GameState&, const auto&) { FAIL(); };
        details.oppInput = [](const GameState&, platform::Component&, auto, auto) {};
        details.CardDB = Library()->Database;
        Board->StartBoard2(details);
    });
    for (int i = 0; i < 20000 && !IsIdle(); ++i) Frame(0.05);
    EXPECT_EQ(text(shownRows(*Board)), text(expectedRows(Board->State(), 0)));
    EXPECT_EQ(Errors, std::vector<std::string>());
}

} // namespace
