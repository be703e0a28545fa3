// Drafts against the computer, from the lobby into the game with the drafted cards.
#include "cards/Deck.h"
#include "client/IQuitGuard.h"
#include "engine/Scenario.h"
#include "gamecontrol/saves/SaveGameRepository.h"
#include "GameFixture.h"
#include "online/gloamdraft/board/DraftCardController.h"
#include "online/gloamdraft/board/DraftStandardInputView.h"
#include "online/gloamdraft/board/DraftViewCard.h"
#include "online/gloamdraft/board/DraftViewController.h"
#include "uikit/input/InputModeBehaviour.h"

#include <nlohmann/json.hpp>
#include <set>

using namespace platform;
using namespace quelt;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

// Every test starts on VSAITest, where the constructor has led it. Begin goes on to the draft
// board and its first hand of five, and Pick takes cards from the front of the hand. The
// destructor asks that no error was collected on the way.
class DraftTest : public GameFixture {
protected:
    DraftTest() {
        IsWatched = false;
        Click("Computer");
        Wait("VSAITest");
    }
    ~DraftTest() override { EXPECT_THAT(Errors, IsEmpty()); }

    void Begin() {
        // In haste, as people click.
        const Vector2 tile = MiddleOf(Find("GloamDraft"));
        // The place is worked out once, so the second click needs no tile to be found on a screen
        // that may already be changing.
        Click(tile);
        Click(tile);
        Wait("DraftBoard2");
        ASSERT_TRUE(WaitForHand(5));
    }
    DraftViewController& Table() { return *platform::Find<DraftViewController>(); }
    DraftStandardInputView::Cards Hand() { return Table().cards->PlayerCards(); }
    bool WaitForHand(std::size_t size) {
        return Until([&] {
            // The right number of cards is not enough. A click counts only when the cards have
            // come to rest and the board takes input again, so Pick should follow a successful
            // wait.
            return Hand().size() == size && !Table().inputModes->AnimController->IsAnimating() &&
                   Table().standardInput->IsOpen();
        });
    }
    // The first cards of the hand.
    void Pick(int count) {
        // Read once, so that an index means the same card through the whole loop, whatever the
        // clicks do to the view.
        const auto hand = Hand();
        for (int i = 0; i < count; ++i) {
            picked_.insert(hand[std::size_t(i)]->CardId());
            Click(PixelOf(hand[std::size_t(i)]->Owner()));
        }
        Click("Take");
    }

    // A multiset, because a draft may offer the same card twice; a plain set would merge the two
    // and fall short of thirty.
    std::multiset<std::string> picked_;
};

TEST_F(DraftTest, ThirtyCardsArePickedAndPlayedWith) {
    Begin();
    // Each round takes one card of five and then two of the remaining four, so ten rounds make 10
    // * 3 = 30 cards.
    for (int round = 1; round <= 10; ++round) {
        ASSERT_TRUE(WaitForHand(5)) << round;
        if (round == 4) KeepPicture("draft-ai-hand");
        Pick(1);
        ASSERT_TRUE(WaitForHand(4)) << round;
        Pick(2);
        // The result is not looked at here: this only gives the last change of screen more time
        // before Wait asks for it with a limit of its own.
        if (round == 10) Until([&] { return Nav2Manager::Instance()->TopItem().Name == "PlayScreen"; });
    }
    Wait("PlayScreen");
    ASSERT_TRUE(WaitForQuestion());
    KeepPicture("draft-ai-game");
    const auto game = SaveGameRepository::LoadGame(SaveGameRepository::VsAiAdress);
    ASSERT_TRUE(game);
    EXPECT_EQ(game->AiGameType, AiGameType::GloamDraft);
    std::multiset<std::string> played;
    for (const auto& card : QueltServerCore::Deck::FromJson(game->P1Deck).Items) played.insert(card.Name);
    EXPECT_THAT(played, SizeIs(30));
    EXPECT_EQ(played, picked_);
    EXPECT_EQ(QueltServerCore::Deck::FromJson(game->P2Deck).CardCount(), 30);

    // The game is saved from its first move on; the draft is not gone back to.
    Click("MulliganDone");
    ASSERT_TRUE(WaitForQuestion());
    // The state is kept as text, so that it can be compared after the game has been left and
    // opened again.
    const auto left = DescribeState(Board().State());
    Nav2Manager::Instance()->PopScreen();
    Wait("VSAITest");
    Click("GloamDraft");
    Frames(20, 0.05);
    Click("Message/Box/Buttons/Button1");
    Wait("PlayScreen");
    ASSERT_TRUE(WaitForQuestion());
    EXPECT_EQ(DescribeState(Board().State()), left);
}

TEST_F(DraftTest, GoesOnWhereAnotherScreenHasCoveredIt) {
    Begin();
    Pick(1);
    ASSERT_TRUE(WaitForHand(4));
    const std::string first = Hand()[0]->CardId();
    Nav2Manager::Instance()->PushScreen("LobbyScreen");
    Wait("LobbyScreen");
    Nav2Manager::Instance()->PopScreen();
    Wait("DraftBoard2");
    ASSERT_TRUE(WaitForHand(4));
    EXPECT_EQ(Hand()[0]->CardId(), first);
    // Just one card was picked before the lobby covered the board, so the first element of picked_
    // is all the deck may hold.
    EXPECT_THAT(Table().cards->DeckIds(), testing::ElementsAre(*picked_.begin()));
    Frames(20, 0.05);
    KeepPicture("draft-ai-again");
    Pick(2);
    EXPECT_TRUE(WaitForHand(5));
}

TEST_F(DraftTest, AsksBeforeItIsLost) {
    Begin();
    PressKey(Key::Escape);
    Frames(20, 0.05);
    KeepPicture("draft-ai-leave");
    // The second button stays at the table, the first one leaves it; both are used below.
    Click("Question/Box/Buttons/Button2");
    Frames(20, 0.05);
    EXPECT_TRUE(Table().standardInput->IsOpen());

    bool hasGone = false;
    // The action in here runs only once the question is answered with its first button; until then
    // hasGone stays false.
    const IQuitGuard::Leaving leaving{"An opponent has been found. ", "Play", [&] { hasGone = true; }};
    EXPECT_FALSE(IQuitGuard::AllAllowQuit(leaving));
    Frames(20, 0.05);
    EXPECT_FALSE(IQuitGuard::AllAllowQuit(leaving)) << "a double click is no answer";
    EXPECT_TRUE(IQuitGuard::AllAllowQuit()) << "who closes the window has seen the question";
    Click("Question/Box/Buttons/Button1");
    EXPECT_TRUE(hasGone);

    Frames(20, 0.05);
    Click("Back");
    Frames(20, 0.05);
    PressKey(Key::Return); // costs nothing
    Frames(20, 0.05);
    EXPECT_TRUE(Table().standardInput->IsOpen());
    Click("Back");
    Frames(20, 0.05);
    Click("Question/Box/Buttons/Button1");
    Wait("VSAITest");
    // A draft that is given up leaves no game behind to be continued.
    EXPECT_FALSE(LocalGame::SavedAiGame());
}

} // namespace
