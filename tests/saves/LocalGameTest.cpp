/*
 * Plays local games against the computer with random moves and checks that a saved game resumes in
 * the same state. Board stands in for the screen: it starts or replays a game, then carries out
 * moves and saves each one. Resuming may use a snapshot or go through the moves from the start,
 * and both ways have to agree. The last test examines the replay itself, with small moves whose
 * effect can be counted.
 */
#include "gamecontrol/saves/LocalGame.h"

#include "ai/RandomAi.h"
#include "cards/DeckStruct.h"
#include "cards/XmlLoaders.h"
#include "engine/Scenario.h"
#include "gamecontrol/saves/ReplayExtensions.h"
#include "gamecontrol/saves/SaveGameRepository.h"
#include "SavesFixture.h"
#include "support/HandMadeGame.h"

#include <nlohmann/json.hpp>

using namespace quelt;
using namespace QueltServerCore;
using Repository = SaveGameRepository;

namespace {

// What a board does with a game, without showing it.
class Board {
public:
    // A game without moves is new and needs its startup; otherwise the moves not yet contained in
    // the state are carried out. Details has to be declared before Game, which is initialised from
    // it.
    explicit Board(StartBattleboardDetails details)
        : Details(std::move(details)), Game(Details.ReplayData.State) {
        if (Details.ReplayData.Moves.empty()) Details.startup(Game);
        for (const GameMovePtr& move : Details.ReplayData.Moves) carryOut(*move);
    }

    StartBattleboardDetails Details;
    GameContext Game;

    void Play(int moves, int seed) {
        RandomAi player(seed);
        for (int i = 0; i < moves && !Game.State.GameEnded(); ++i) {
            const GameMovePtr move = player.NextMove(Game);
            carryOut(*move);
            // Saved after the move has been carried out, so the state handed over already contains
            // it.
            Details.SaveGameAction(move, false, Game.State, [] {});
        }
    }
    nlohmann::ordered_json State() const { return DescribeState(Game.State); }

private:
    void carryOut(const GameMove& move) {
        Game = move.ProcessMove(Game);
        Game.ClearActions();
    }
};

struct LocalGames : SavesFixture {
    std::shared_ptr<IXmlLoader> Loader = std::make_shared<OrvelXmlLoader>();
    LocalGame::DeckPtr Deck = std::make_shared<const DeckOptions>(
        QueltCampaignCore::ComputerDecks(*Loader).front().GetDeck().Source());

    StartBattleboardDetails Begin() {
        // The fixed seed makes each new game begin alike, which lets a test compare two
        // beginnings.
        return LocalGame::StartAi(zub::ZubRandom(7), LocalGame::AgainstAi({}, Deck, Deck), {},
                                  AiGameType::Constructed, Loader);
    }
    StartBattleboardDetails Resume() {
        return LocalGame::ResumeAi(*Repository::LoadGame(Repository::VsAiAdress), {}, Loader);
    }
    std::size_t SavedMoves() { return Repository::LoadGame(Repository::VsAiAdress)->GameMoves.Moves.size(); }
};

// Costs player 0 one health.
struct Bruise : GameMove {
    void Execute(GameContext& context) const override { --context.State.EditPlayer(0).Health; }
    const char* Kind() const override { return "Bruise"; }
};
struct Fault : Bruise {
    void Execute(GameContext&) const override { throw zub::InvalidOperationError("no"); }
};

} // namespace

TEST_F(LocalGames, GoOnWhereTheyWereLeft) {
    Board first(Begin());
    EXPECT_TRUE(first.Details.AllowDeckView);
    for (int part = 1; part <= 6; ++part) {
        first.Play(7, part);
        Board resumed(Resume());
        ASSERT_EQ(resumed.State(), first.State()) << "part " << part;
        // Without the snapshot the game has to be rebuilt from its moves alone.
        Repository::DeleteGame(Repository::AISnapshot);
        ASSERT_EQ(Board(Resume()).State(), first.State()) << "part " << part << ", from the start";
        // After odd parts the resumed board plays on, so moves saved from a resumed game are
        // tested too. In all, 6 x 7 = 42 moves are saved.
        if (part % 2) first = std::move(resumed);
    }
    EXPECT_EQ(SavedMoves(), 42u);
    first.Details.EndGameAction(0, EndGameReason::ZeroHealth);
    EXPECT_FALSE(Repository::LoadGame(Repository::VsAiAdress));
    EXPECT_FALSE(Repository::LoadSnapshot(Repository::AISnapshot));
}

TEST_F(LocalGames, ForgetSnapshotsThatAreNotTheirs) {
    Board first(Begin());
    const auto start = first.State();
    first.Play(20, 1);
    // Claims 21 moves while the file has 20, so the snapshot can't belong to this file and has to
    // be dropped.
    StateSnapshot ahead = StateSnapshotExtensions::ToSnapshot(first.Game.State, 21);
    Repository::SaveSnapshot(Repository::AISnapshot, ahead); // and then the program was killed
    EXPECT_EQ(Board(Resume()).State(), first.State());
    EXPECT_FALSE(Repository::LoadSnapshot(Repository::AISnapshot));

    ahead.MoveOrder = 0;
    Repository::SaveSnapshot(Repository::AISnapshot, ahead);
    EXPECT_EQ(Board(Begin()).State(), start) << "a new game begins anew";
    EXPECT_EQ(SavedMoves(), 0u);
}

TEST_F(LocalGames, ThatCannotBePlayedThroughStaySaved) {
    Board first(Begin());
    first.Play(10, 1);
    Repository::SaveMove(Repository::VsAiAdress, PlayCardMove(-3, {}, false));
    const StartBattleboardDetails details = Resume();
    EXPECT_EQ(details.ReplayData.Error, ReplayExtensions::ReplayError);
    EXPECT_TRUE(details.ReplayData.Moves.empty());
    // The failed replay left no moves, so the constructor calls the startup, and that is what
    // throws. The saved file keeps its 10 + 1 moves.
    EXPECT_THROW(Board{details}, zub::InvalidOperationError);
    EXPECT_EQ(SavedMoves(), 11u);
}

TEST(Replay, LeavesTheMovesAfterTheLastButOnePass) {
    // P is a pass, b another move, x one that fails.
    const struct {
        const char* Moves;
        int Played;
    } cases[] = {{"bb", 0}, {"bbPb", 0}, {"PbbPb", 0}, {"bbbPbbbPbb", 4}, {"bPPPb", 3}, {"bxPP", -1}};
    // Played counts the moves up to and including the last but one pass. In bbbPbbbPbb that is the
    // fourth move: three bruises leave 20 - 3 = 17 health, and six moves remain. With one pass or
    // none, or when that pass is the very first move, nothing is played. A failing move, marked
    // -1, gives back the untouched beginning with all moves and an error.
    for (const auto& test : cases) {
        std::vector<GameMovePtr> moves;
        for (const char letter : std::string(test.Moves)) {
            if (letter == 'P') moves.push_back(std::make_shared<PassMove>());
            if (letter == 'b') moves.push_back(std::make_shared<Bruise>());
            if (letter == 'x') moves.push_back(std::make_shared<Fault>());
        }
        HandMadeGame game;
        for (int player : {0, 1}) game.FillDeck(player, 9);
        bool isBegun = false;
        const ReplayData replay =
            ReplayExtensions::Replay(game.Context, moves, [&](GameContext&) { isBegun = true; });
        EXPECT_TRUE(isBegun);
        const int played = std::max(test.Played, 0);
        EXPECT_EQ(replay.Moves.size(), moves.size() - static_cast<std::size_t>(played)) << test.Moves;
        EXPECT_EQ(replay.Error, test.Played < 0 ? "Erro while replaying" : "") << test.Moves;
        const auto bruises = std::count(test.Moves, test.Moves + played, 'b');
        EXPECT_EQ(replay.State.GetPlayer(0).Health, 20 - bruises) << test.Moves;
    }
}
