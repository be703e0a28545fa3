// From the lobby into games against the computer, by mouse.
#include "gamecontrol/BattleboardStartPoint.h"
#include "gamecontrol/saves/SaveGameRepository.h"
#include "GameFixture.h"
#include "platform/ui/TextMesh.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2.h"
#include "UsageServer.h"

using namespace platform;
using namespace quelt;

namespace {

using PlayTest = GameFixture;

TEST_F(PlayTest, AGameAgainstTheComputerBeginsWithTheMulliganAndGoesOnAfterAPass) {
    PlayTheComputer();
    // The mulligan is a question too, but not one about a phase; that is how the two are told
    // apart here.
    EXPECT_FALSE(Board().Answers.IsPhase());
    Frames(20, 0.05);
    Click("MulliganDone");
    ASSERT_TRUE(WaitForQuestion());
    EXPECT_TRUE(Board().Answers.IsPhase());
    Frames(30, 0.05);
    Click("Pass");
    // Only three frames, so that the board is seen after the pass has closed the question and
    // before the next one opens.
    Frames(3, 0.05);
    EXPECT_FALSE(Board().Answers.IsOpen());
    EXPECT_TRUE(WaitForQuestion());
}

TEST_F(PlayTest, ConcedingIsADefeatAndLeadsBackToTheGames) {
    // Has to exist before the game ends, as it collects the event that is compared below.
    const UsageServer usage;
    PlayTheComputer("Beginner");
    Click("MenuButton");
    Frames(20, 0.05);
    Click("Concede");
    Frames(20, 0.05);
    Click("ConfirmPopup/Box/Buttons/Ok");
    Frames(200, 0.05);
    // A conceded game must not be offered again for resuming.
    EXPECT_FALSE(LocalGame::SavedAiGame().has_value());
    EXPECT_THAT(usage.Events(1), testing::ElementsAre("name=AiGameEnd&metric_Count=1&metric_Win=0"));
    Click("Defeat/Box/Exit");
    Wait("VSAITest");
}

TEST_F(PlayTest, EscapeAtTheQuestionWhetherToResumeKeepsTheSavedGame) {
    PlayTheComputer();
    // Leaves the board without conceding, which keeps the game saved. That is what makes
    // "Computer" ask.
    Nav2Manager::Instance()->PopUntil("LobbyScreen");
    Wait("LobbyScreen");
    ASSERT_TRUE(LocalGame::SavedAiGame());
    Click("Computer");
    Frames(10, 0.05);
    ASSERT_TRUE(IsShown("Message"));
    KeepPicture("resume");
    PressKey(Key::Escape);
    Frames(10, 0.05);
    EXPECT_FALSE(IsShown("Message"));
    // Escape answers neither yes nor no, so the saved game stays and the lobby remains on top.
    EXPECT_TRUE(LocalGame::SavedAiGame());
    EXPECT_EQ(Nav2Manager::Instance()->TopItem().Name, "LobbyScreen");
}

TEST_F(PlayTest, ASavedGameThatCannotGoOnSaysSo) {
    PlayTheComputer();
    Nav2Manager::Instance()->PopUntil("LobbyScreen");
    Wait("LobbyScreen");
    // No card has this number.
    SaveGameRepository::SaveMove(SaveGameRepository::VsAiAdress,
                                 QueltServerCore::PlayCardMove(-3, {}, false));
    Click("Computer");
    Frames(10, 0.05);
    Click("Message/Box/Buttons/Button1");
    Wait("PlayScreen");
    ASSERT_TRUE(Until([] { return bool(platform::Find<InfoPopupV2>()); }));
    EXPECT_EQ(platform::Find<InfoPopupV2>()->_text->PlainText(), LocalGame::CannotGoOn);
}

TEST_F(PlayTest, ABoardThatNobodyStartedCanBeginAGameByItself) {
    // Opens the board's level directly, without the screens that normally prepare a game. The
    // start point is added in the callback, where the board can already be found.
    Nav2Manager::Instance()->PushLevel(BattleboardStartPoint::BoardLevel, [this](Nav2Screen&) {
        Board().Owner().Add<BattleboardStartPoint>()->DefaultStartBoard();
    });
    Wait("PlayScreen");
    ASSERT_TRUE(WaitForQuestion());
    Click("MulliganDone");
    ASSERT_TRUE(WaitForQuestion());
    Frames(30, 0.05);
    Click("Pass");
    Frames(3, 0.05);
    EXPECT_FALSE(Board().Answers.IsOpen());
    EXPECT_TRUE(WaitForQuestion()) << "the computer has moved";
    // A game begun in this way is not saved, so the lobby would have nothing to resume.
    EXPECT_FALSE(LocalGame::SavedAiGame());
}

} // namespace
