// Games in which developers watch the computer decide.
#include "ai/LegalMoves.h"
#include "board/BattleboardUIController.h"
#include "board/BoardFixture.h"
#include "board/debug/AIDebugInput.h"
#include "board/debug/NetworkGameController.h"
#include "board/input/InputModesManager.h"
#include "client/LoginInfo.h"
#include "engine/IGameController.h"
#include "foundation/Settings.h"
#include "gamecontrol/debug/StartAiApi.h"
#include "gamecontrol/GameControlComponents.h"
#include "gamecontrol/saves/AiDecks.h"
#include "platform/core/scene/Transform.h"
#include "platform/ui/TextMesh.h"
#include "platform/world/Camera.h"
#include "shell/popups/InfoPopupV2.h"
#include "shell/widgets/TextMeshValueManager.h"
#include "support/TemporaryFolder.h"
#include "uikit/cards/ZubInputMode.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace quelt;
using namespace QueltServerCore;

namespace {

// The callbacks given to the game write into the lists below, and the tests compare these with
// what the board shows. They hold a pointer to the fixture, so a game must not outlive its test.
class DebugGame : public BoardFixture {
protected:
    DebugGame() {
        // One folder serves all tests of this fixture. The variable is set before anything below
        // asks for settings or records a login.
        static const TemporaryFolder data;
        setenv("QUELT_DATA", data.Path().c_str(), 1);
        zub::Settings::Close();
        RegisterGameControlComponents();
        LoginInfo::Instance()->RecordLogin("Dan", "token", "1");
        // Grants the access that opens the computer's thoughts; a test for ordinary players takes
        // it back before it starts a game.
        LoginInfo::Instance()->RecordAccess(true);
    }

    void Start(const std::vector<GameMovePtr>& moves = {}) {
        // The old handle is dropped first, so the wait at the end can succeed only with a board
        // found anew.
        Board = {};
        moves_ = moves;
        AiSaveGame game;
        // The seed is fixed so that the same moves lead to the same state when a game is started
        // again.
        game.Seed = 7;
        game.GameMoves.Moves = moves;
        const auto start = std::make_shared<StartAiApi>(
            game, AiGamePlayer{"Dan", "MurderousNecromancer", "good1", 30, decks_.Player, false},
            AiGamePlayer{"Ai", "Succubus", "good1", 30, decks_.Computer, true},
            [this](const GameMovePtr& move) {
                moves_.push_back(move);
                before_.push_back(DescribeState(Board->State()));
            },
            [this](int winner, EndGameReason) { winners_.push_back(winner); }, [this] { isReset_ = true; },
            false);
        start->Debug = true;
        BattleboardUIController::StartBoard(*platform::Find<Nav2Screen>(), start);
        ASSERT_TRUE(Until([&] {
            Board = platform::Find<Battleboard>();
            return Board && Board->GameDetails();
        }));
    }
    // True while the debug mode has the input, which is when the computer's decision is on show
    // and "GoOn" can be clicked.
    bool IsThinking() const { return Board->inputModes->aiDebugInputMode->inputMode->IsActive(); }
    bool WaitsForDeveloper() const { return IsIdle() && (IsThinking() || Board->Answers.IsOpen()); }
    // The developer lets the computer go on, and does himself whatever comes first.
    void PlayOn(std::size_t moves) {
        // The argument is the total of recorded moves, of both players and including those given
        // to Start, not a number of further ones. If that many exist already, nothing happens.
        while (moves_.size() < moves) {
            ASSERT_TRUE(Until([&] { return WaitsForDeveloper(); }));
            if (IsThinking()) {
                Click("GoOn");
            } else {
                // The open request is taken off before the move goes directly to the board, since
                // nobody will answer it by clicking.
                Board->Answers.Take();
                Board->ExecuteMove(LegalMoves::First(GameContext(Board->State())));
            }
            Frames(3);
        }
    }
    template <class Condition>
    bool Until(Condition condition) {
        // Each round advances the game by a thirtieth of a second, but sleeps a real millisecond
        // so that work on other threads can progress. The limit is about 167 seconds of game time.
        // The condition is asked once more at the end, so it must bear repeated calls.
        for (int i = 0; i < 5000 && !condition(); ++i) {
            Frame(1 / 30.);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return condition();
    }
    const std::vector<platform::Handle<platform::Object>>& ComputersHand() const {
        return Board->table->Zone("Opp.Hand")->elements();
    }
    static bool IsFaceUp(const platform::Handle<platform::Object>& card) {
        // Turns the card's z axis with it: an unrotated card gives 1 and is face up, one turned
        // half round about y gives -1.
        return (card->Place().Rotation() * platform::Vector3{0, 0, 1}).z > 0;
    }

    const AiDecks decks_ = AiDecks::Beginner(*Library()->Database, {});
    // Begins with the moves handed to Start; the game's callback appends the new ones.
    std::vector<GameMovePtr> moves_;
    // Entry i belongs to moves_[i] only if the game was started without moves, because Start
    // doesn't fill in states for the ones it is given.
    std::vector<nlohmann::ordered_json> before_; // the state before each new move
    std::vector<int> winners_;
    bool isReset_ = false;
};

TEST_F(DebugGame, ADeveloperSeesWhatTheComputerThinksAndLetsItGoOn) {
    Start();
    EXPECT_EQ(Board->State().CurrentPlayer().PlayerId(), 0);
    const auto isRated = [](const platform::Handle<platform::Object>& card) {
        return card->Need<ViewCard>().aiEvalDebugValue->Owner().IsActive();
    };
    // Chance decides about the computer's first hand.
    platform::Handle<platform::Object> rated;
    // Goes on move by move until the computer rates a card in its hand, and gives up after 29.
    for (std::size_t moves = 3; !rated && moves < 30; ++moves) {
        PlayOn(moves);
        ASSERT_TRUE(Until([&] { return WaitsForDeveloper(); }));
        // Skips the user's own turns and decisions about the targets of an effect, as only the
        // choice of a card to play puts ratings on the hand.
        if (!IsThinking() || Board->debugTargetedEffectInfo) continue;
        const auto found = std::ranges::find_if(ComputersHand(), isRated);
        if (found != ComputersHand().end()) rated = *found;
    }
    ASSERT_TRUE(rated);
    for (const auto& card : ComputersHand()) EXPECT_TRUE(IsFaceUp(card));
    KeepPicture("thoughts");
    Click(platform::Camera::Main()->ToScreen(rated->Place().Position()).Flat());
    Frames(20);
    KeepPicture("reasons");
    const auto& lines = Find("Evaluations/Viewport/Content").Children();
    ASSERT_FALSE(lines.empty());
    // Read before the computer goes on, because the rating disappears with the move.
    const std::string weight = rated->Need<ViewCard>().aiEvalDebugValue->textValue->PlainText();
    EXPECT_THAT(lines.front()->Need<platform::TextMesh>().PlainText(), testing::HasSubstr(" | " + weight));
    PressKey(platform::Key::Escape);
    Frames(3);
    const std::size_t before = moves_.size();
    Click("GoOn");
    EXPECT_TRUE(Until([&] { return moves_.size() > before; }));
    EXPECT_FALSE(isRated(rated));
}

TEST_F(DebugGame, GoesOnFromAnyOfItsMoves) {
    Start();
    PlayOn(20);
    // Entry 17 is the state after moves 0 to 16, exactly the 17 moves that the second start
    // receives.
    const auto left = before_.at(17);
    Nav2Manager::Instance()->PopScreen();
    Frames(30);
    Start({moves_.begin(), moves_.begin() + 17});
    ASSERT_TRUE(Until([&] { return WaitsForDeveloper(); }));
    EXPECT_EQ(DescribeState(Board->State()), left);
    EXPECT_EQ(moves_.size(), 17u); // shown moves are not saved again
}

TEST_F(DebugGame, OtherPlayersSeeNothingOfTheComputersHand) {
    // Has to come before Start. The game is still started with Debug set, so this shows that the
    // flag alone reveals nothing.
    LoginInfo::Instance()->RecordAccess(false);
    Start();
    PlayOn(6);
    ASSERT_TRUE(Until([&] { return IsIdle() && Board->Answers.IsOpen(); }));
    EXPECT_FALSE(IsThinking());
    for (const auto& card : ComputersHand()) EXPECT_FALSE(IsFaceUp(card));
}

TEST_F(DebugGame, AMoveThatFailsNeedsAReset) {
    // No card has the id -3, so replaying this move fails while the game is being set up.
    Start({std::make_shared<PlayCardMove>(-3, EffectInputs{}, false)});
    ASSERT_TRUE(Until([&] { return platform::Find<InfoPopupV2>()->Owner().IsActive(); }));
    EXPECT_EQ(platform::Find<InfoPopupV2>()->_text->PlainText(),
              "Oops! Something wrong with this game. Reset is required.");
    Frames(20);
    Click("Message/Box/Buttons/Button1");
    EXPECT_TRUE(isReset_);
}

TEST_F(DebugGame, TheEndIsToldOnce) {
    Start();
    PlayOn(2);
    ASSERT_TRUE(Until([&] { return WaitsForDeveloper(); }));
    Board->ExecuteMove(std::make_shared<ConcedeMove>(0));
    // Leaves time for a second report of the end, which the exact match on one winner would catch.
    Frames(60);
    EXPECT_THAT(winners_, testing::ElementsAre(1));
    EXPECT_FALSE(IsThinking());
}

TEST_F(DebugGame, InHasteNothingGoesWrong) {
    Start();
    PlayOn(3);
    for (int i = 0; i < 12; ++i) {
        ASSERT_TRUE(Until([&] { return WaitsForDeveloper(); }));
        if (!IsThinking()) {
            PlayOn(moves_.size() + 1);
            continue;
        }
        const std::size_t before = moves_.size();
        // What the developer changes makes the computer think again; an old decision counts no more.
        const platform::Vector2 goOn = MiddleOf(Find("GoOn"));
        // Only odd rounds change the gold, so both a standing decision and one that has become
        // stale get the hasty input.
        if (i % 2) Board->GameController()->SetGold(i);
        Click(goOn);
        Click(goOn);
        PressKey(platform::Key::Return);
        ASSERT_TRUE(Until([&] { return WaitsForDeveloper(); }));
        // Three confirmations may count as one move at most. None is fine too, since a changed
        // game makes the computer decide again.
        EXPECT_LE(moves_.size(), before + 1);
    }
    Board->GameController()->Draw(1, TargetSelectorPlayerEnum::Opponent);
    Nav2Manager::Instance()->PopScreen(); // while the computer thinks
    Frames(30);
}

TEST_F(DebugGame, ANetworkGameGoesOnAtTheSeatOfTheUser) {
    Start();
    const GameState state = Board->State();
    const auto game = platform::Handle<NetworkGameController>(Board->Owner().Add<NetworkGameController>());
    game->Setup(state); // nobody there has the user's number, so it is the second player
    const auto view = std::make_shared<ViewBase>();
    // The view is registered before the game starts, so that it receives what StartGame and InitUi
    // tell.
    game->RegisterView(view);
    game->StartGame();
    game->InitUi();
    EXPECT_EQ(view->Me.Id, 1);
    EXPECT_EQ(view->Me.Hand->size(), state.GetCards(CardLocation::Hand, 1).size());
    int failures = 0;
    game->OnNetworkAbnormalState = [&](std::exception_ptr) { ++failures; };
    game->ExecuteMove(std::make_shared<PlayCardMove>(-3, EffectInputs{}, false), false);
    // The failure must arrive through the callback, once, instead of as an exception, and the
    // state must stay as it was.
    EXPECT_EQ(failures, 1);
    EXPECT_EQ(DescribeState(game->State()), DescribeState(state));

    // What the board fails to show has happened all the same.
    view->MoveCardsAction.Subscribe([](const auto&) { throw std::runtime_error("not shown"); });
    // More than any hand holds, so the hand must end up empty although the view throws.
    game->Discard(100, false);
    EXPECT_EQ(game->State().CountCards(CardLocation::Hand, state.InitiativePlayerId()), 0);
}

} // namespace
