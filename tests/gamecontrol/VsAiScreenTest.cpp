/*
 * Drives the screen for games against the computer from the choice of decks to the running board.
 * The fixture signs a user in, stores a deck locally and opens the screen; the tests then click
 * through it as a user would. They check the result in two places: on the board and in the single
 * saved game, which outlives the screen. Because that save is kept in a folder shared by all the
 * tests, it is deleted before each one.
 */
#include "ai/LegalMoves.h"
#include "ai/RandomAi.h"
#include "board/BoardFixture.h"
#include "board/input/BoardInputComponents.h"
#include "client/LoginInfo.h"
#include "engine/Scenario.h"
#include "foundation/Settings.h"
#include "gamecontrol/GameControlComponents.h"
#include "gamecontrol/saves/SaveGameRepository.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Label.h"
#include "screens/decklists/ListDecksController.h"
#include "screens/ScreenComponents.h"
#include "support/PumpUntil.h"
#include "support/TemporaryFolder.h"

#include <nlohmann/json.hpp>

using namespace quelt;
using platform::Label;
using Repository = SaveGameRepository;

namespace {

class VsAiScreen : public BoardFixture {
protected:
    VsAiScreen() {
        static const TemporaryFolder data;
        setenv("QUELT_DATA", data.Path().c_str(), 1);
        zub::Settings::Close();
        // Must follow the change of folder, and must precede the screen, or a game left by the
        // previous test would bring up the question whether to go on.
        Repository::DeleteGame(Repository::VsAiAdress);
        RegisterBoardInput();
        RegisterGameControlComponents();
        RegisterScreens();
        // Signed in, with decks from when the server was last seen.
        LoginInfo::Instance()->RecordLogin("Ann", "token", "1");
        QueltServerCore::OrvelXmlLoader loader;
        DeckBuilderData mine;
        mine.SetDeckName("Mine");
        // Borrows the cards of a computer deck, so that the user's deck is a complete one.
        mine.DeckCards = QueltCampaignCore::ComputerDecks(loader).front().GetDeck().Source();
        ListDecksController::SaveDecksLocally({mine});
        Nav2Manager::Instance()->PushScreen("VSAITest");
        WaitFor("Setup");
    }

    template <class Condition>
    void WaitUntil(Condition condition) {
        // A failed assertion leaves only this helper, not the test that called it.
        ASSERT_TRUE(RepeatUntil(condition, [this] { Frame(1 / 60.0); }));
    }
    void WaitFor(const char* object) {
        WaitUntil([&] { return static_cast<bool>(Loop.Scenes().FindObject(object)); });
        Frames(3);
    }
    void WaitForBoard() {
        WaitUntil([&] {
            // Looked up again in each round, as the board appears only some time after the click.
            // It counts as ready once it has details of its game.
            Board = platform::Find<Battleboard>();
            return Board && Board->GameDetails();
        });
    }
    void Choose(const char* tile, const char* deck) {
        Click(tile);
        WaitFor(deck);
        Click(deck);
        WaitFor("Setup");
    }
    // Reads the save afresh at each call and needs one to exist.
    static AiGameType Saved() { return Repository::LoadGame(Repository::VsAiAdress)->AiGameType; }
};

} // namespace

TEST_F(VsAiScreen, WantsTwoDecksForAConstructedGame) {
    const auto isOpen = [&] { return Get<platform::CanvasGroup>("Constructed").IsInteractable; };
    Choose("MyDeck", "Mine");
    EXPECT_EQ(Get<Label>("MyDeck/Text").Text(), "Pick your deck\nMine");
    EXPECT_FALSE(isOpen());
    Choose("AiDeck", "AI: Finale");
    // Picking the second deck leads through another screen and back, and the first choice has to
    // survive that.
    EXPECT_EQ(Get<Label>("MyDeck/Text").Text(), "Pick your deck\nMine");
    EXPECT_EQ(Get<Label>("AiDeck/Text").Text(), "Pick AI's deck\nAI: Finale");
    ASSERT_TRUE(isOpen());
    Frames(15);
    Click("Constructed/Play");
    WaitForBoard();
    EXPECT_EQ(Saved(), AiGameType::Constructed);
    EXPECT_TRUE(Board->GameDetails()->AllowDeckView);
}

TEST_F(VsAiScreen, AsksWhetherToGoOnWithASavedGame) {
    // The type differs from the one clicked next, so Saved() tells whether the old game is still
    // there. It is stored while the screen is already open, which means the screen has to look for
    // it at the click.
    Repository::SaveGame(Repository::VsAiAdress,
                         {1, "{\"Items\":[]}", "{\"Items\":[]}", AiGameType::GloamDraft, {}});
    Click("Beginner");
    Frames(10);
    // As long as the question is unanswered, the old save must not be overwritten.
    EXPECT_EQ(Saved(), AiGameType::GloamDraft);
    Click("Message/Box/Buttons/Button2");
    WaitForBoard();
    EXPECT_EQ(Saved(), AiGameType::Beginner);
}

TEST_F(VsAiScreen, GoesOnAtTheVeryMoveOnTheBoard) {
    Click("Beginner");
    WaitForBoard();
    QueltServerCore::RandomAi player(3);
    const auto isMyTurn = [&] {
        // A finished game never counts as the user's turn, so the test depends on this one lasting
        // beyond the 15 moves.
        return IsIdle() && Board->State().ActingPlayer().PlayerId() == 0 && !Board->State().GameEnded();
    };
    for (int i = 0; i < 15; ++i) {
        WaitUntil(isMyTurn);
        Board->ExecuteMove(
            QueltServerCore::LegalMoves::NextMove(player, QueltServerCore::GameContext(Board->State())));
    }
    // Waits for the computer's reply as well, so that the state noted next is one at which the
    // game rests.
    WaitUntil(isMyTurn);
    const auto left = DescribeState(Board->State());
    Nav2Manager::Instance()->PopScreens(0); // as from a screen that was opened over the board
    WaitFor("Setup");
    // Another tile than the one that began the game: going on must restore the saved game whatever
    // was clicked.
    Click("Random");
    Frames(10);
    Click("Message/Box/Buttons/Button1");
    WaitForBoard();
    WaitUntil(isMyTurn);
    EXPECT_EQ(DescribeState(Board->State()), left);
}
