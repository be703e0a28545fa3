// The player's decks, from nothing to a game with them, at the stand-in server.
#include "GameFixture.h"

#include "client/IQuitGuard.h"
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "quelt-standin/StandIn.h"
#include "screens/deckbuilder/view/DeckBuilderView.h"
#include "screens/deckbuilder/ZoomCardView.h"
#include "shell/popups/InfoPopupV2.h"
#include "shell/popups/InfoPopupV2TMP.h"
#include "shell/widgets/ButtonWithTextMesh.h"

using namespace platform;
using namespace quelt;
using standin::Failure;

namespace {

// One run of the game, from its start to its end.
class GameRun : public GameFixture {
public:
    // Made by DecksAtTheServer and not by the test runner, so that one test can end the game and
    // start it again. The using lines below open to the tests what the fixtures keep protected.
    GameRun() { IsWatched = false; }
    // The test library demands a body before an object can be made; the steps are in the tests
    // that hold this run.
    void TestBody() override {}
    using GameFixture::IsShown;
    using GameFixture::Until;
    using GameFixture::Wait;
    using SceneFixture::Errors;
    using SceneFixture::Frames;
    using SceneFixture::Loop;
    using ScreenFixture::Click;
    using ScreenFixture::Find;
    using ScreenFixture::MiddleOf;
    using ScreenFixture::PressKey;

    // Lets 30 frames of 0.02 seconds pass first, 0.6 in all, so that movements can end before the
    // picture.
    void Picture(const std::string& name) {
        Frames(30, 0.02);
        KeepPicture(name);
    }

    // The 0.3 seconds afterwards keep one press apart from the next, which could otherwise count
    // as a double click.
    void Press(const Handle<Component>& button) {
        Click(MiddleOf(button->Owner()));
        Frames(3, 0.1);
    }

    // Looked up at each call, since the view goes and comes back with its screen. Do not keep the
    // reference over a save, and call this only while the builder is there.
    DeckBuilderView& Builder() { return *platform::Find<DeckBuilderView>(); }
    void WaitForBuilder() {
        Wait("Deckbuilder2");
        // The view exists before its deck is loaded. Totals and names are read only once the wheel
        // is gone.
        EXPECT_TRUE(Until([&] { return !Builder().loadingWheel->IsActive(); }));
        Frames(5);
    }
    // Starts from the lobby. A failed ASSERT ends only this method; the test that called it goes
    // on.
    void NewDeck() {
        Click("Decks");
        Wait("ListDecksMVC");
        ASSERT_TRUE(Until([&] { return IsShown("NewDeck"); }));
        Click("NewDeck");
        WaitForBuilder();
    }
    std::string Total() { return Builder().deckTotalQtyText->Text(); }
    // Three copies of so many cards, each at close range.
    void AddFromPage(int cards) {
        // The first card is opened from the page, the others by the next button of the close-up,
        // so 18 cards take 17 turns and 54 presses on Add. Escape at the end returns to the page,
        // where the builder's own buttons can be pressed again.
        Click(MiddleOf(*Builder().cardPoolRoot->Child(0)));
        Frames(20, 0.02);
        const ZoomCardView& closeUp = *Builder().zoomCardView;
        for (int card = 0; card < cards; ++card) {
            if (card) Press(closeUp.nextButton);
            for (int copy = 0; copy < 3; ++copy) Press(closeUp.addButton);
        }
        PressKey(Key::Escape);
        Frames(20, 0.02);
    }

    // Does not wait for what comes after, because that depends on where the sign-in was asked for:
    // the list of decks or the builder.
    void SignIn() {
        Wait("LoginTest3");
        Click("User");
        Type("Cora");
        Click("Password");
        Type("mosswood");
        PressKey(Key::Return);
    }
    void ChooseDeck(const char* tile, const std::string& deck) {
        Click(tile);
        Wait("ListDecksMVC");
        ASSERT_TRUE(Until([&] { return IsShown(deck); })) << deck;
        Click(deck);
        // After a deck is picked the screen is waited for as "VsAiTest"; from the lobby or by Back
        // it is "VSAITest". The two spellings are not interchangeable here.
        Wait("VsAiTest");
    }
    void PlayWith(const std::string& deck) {
        Click("Computer");
        Wait("VSAITest");
        ChooseDeck("MyDeck", deck);
        ChooseDeck("AiDeck", "AI: Burn");
        Frames(60, 0.02);
        Click("Constructed/Play");
        Wait("PlayScreen");
        // The game counts as begun once it asks the player something.
        EXPECT_TRUE(WaitForQuestion());
    }
};

// Each test has its own server and one run of the game at a time. The address and the login lie
// outside both, in QueltClientConfig and LoginInfo: the login carries over from one run to the
// next, and the destructor has to clear both for the next test.
class DecksAtTheServer : public testing::Test {
protected:
    // Members are made before this body runs, so the server already has its address.
    DecksAtTheServer() { QueltClientConfig::SetGameServerUrl(Server->Url()); }
    ~DecksAtTheServer() override {
        // Ends the last run and begins a fresh one, so that the logout is recorded while a game
        // exists, whatever state the test left behind.
        Game.emplace();
        LoginInfo::Instance()->RecordLogout();
        Game.reset();
        QueltClientConfig::SetGameServerUrl({});
    }

    // Ends the run before, so references to it must not be used any more. The login is recorded
    // only if none has been kept. Once a test has let go of the server it depends on that, as
    // there is nobody left to ask for a token.
    GameRun& Start() {
        Game.reset();
        Game.emplace();
        if (!LoginInfo::Instance()->IsLoggedIn())
            LoginInfo::Instance()->RecordLogin("Cora", Server->TokenOf("Cora"), "3");
        return *Game;
    }

    // A pointer, so that a test can let the server go in the middle and see how the game does
    // without it.
    std::unique_ptr<StandIn> Server = std::make_unique<StandIn>();
    std::optional<GameRun> Game;
};

TEST_F(DecksAtTheServer, AreBuiltSharedSavedAndPlayed) {
    // A pointer and not a reference, because it is set again for each of the three runs.
    GameRun* game = &Start();
    game->NewDeck();
    // 18 cards of three copies make 54; two more from the next page add 6, which gives the 60
    // below.
    game->AddFromPage(18);
    game->Press(game->Builder().nextPageBtn);
    game->AddFromPage(2);
    EXPECT_EQ(game->Total(), "60");
    game->Picture("built");

    game->Press(game->Builder().exportBtn);
    game->Press(game->Builder().resetBtn);
    // Agrees to the reset. The deck is now only on the clipboard, and the import has to bring back
    // all 60.
    game->Press(game->Builder().infoPopupTMP->_button1);
    EXPECT_EQ(game->Total(), "0");
    game->Press(game->Builder().importBtn);
    EXPECT_EQ(game->Total(), "60");
    game->Press(game->Builder().popupSaveBtn);
    game->Wait("ListDecksMVC");
    // Nobody gave a name, so the deck gets this one.
    ASSERT_TRUE(game->Until([&] { return game->IsShown("Deck #1"); }));
    game->Picture("saved");

    game = &Start();
    game->PlayWith("Deck #1");

    // From here on there is no server. The third run must still offer the deck and play with it.
    Server.reset();
    game = &Start();
    game->PlayWith("Deck #1");
}

TEST_F(DecksAtTheServer, StayAsTheyWereWhenSavingFails) {
    GameRun& game = Start();
    game.NewDeck();
    game.AddFromPage(2);
    game.Builder().SetName("Hollow Pack");
    // Four ways to fail: an error, an answer with status 200 that says "err" inside, a broken
    // connection, and nonsense. The second shows that the status alone does not make a save. Each
    // is used up after one request.
    const Failure failures[] = {
        {.Address = "Save2", .What = Failure::Refused, .Times = 1},
        {.Address = "Save2",
         .What = Failure::Refused,
         .Times = 1,
         .Status = 200,
         .Sentence = R"({"result": "err", "message": "No room"})"},
        {.Address = "Save2", .What = Failure::Dropped, .Times = 1},
        {.Address = "Save2", .What = Failure::Rubbish, .Times = 1},
    };
    for (const Failure& failure : failures) {
        // Has to be in place before the press, as it waits for the next "Save2".
        Server->AddFailure(failure);
        game.Press(game.Builder().popupSaveBtn);
        game.Wait("DoNetworkScreen2");
        ASSERT_TRUE(game.Until([] { return bool(platform::Find<InfoPopupV2>()); }));
        game.Picture("notsaved");
        // Closing the message leads back to the builder, which must have the six copies and the
        // name again.
        game.Click("Message/Box/Buttons/Button1");
        game.WaitForBuilder();
        EXPECT_EQ(game.Total(), "6");
        EXPECT_EQ(game.Builder().GetDeckName(), "Hollow Pack");
    }

    Server->AddFailure(failures[0]);
    game.Press(game.Builder().popupSaveBtn);
    game.Wait("DoNetworkScreen2");
    ASSERT_TRUE(game.Until([] { return bool(platform::Find<InfoPopupV2>()); }));
    // This time nobody closes the message. Trying to quit has to bring back the builder by itself
    // and ask there what shall become of the deck.
    EXPECT_FALSE(IQuitGuard::AllAllowQuit()) << "closing the window would lose the deck";
    game.WaitForBuilder();
    EXPECT_EQ(game.Total(), "6");
    EXPECT_TRUE(game.IsShown("Question")) << "he still wants to close it";
    game.PressKey(Key::Escape);
    game.Frames(10, 0.05);

    // No failure is left, so this one goes through. The five before it must not have left further
    // decks behind.
    game.Press(game.Builder().popupSaveBtn);
    game.Wait("ListDecksMVC");
    ASSERT_TRUE(game.Until([&] { return game.IsShown("Hollow Pack"); }));
    EXPECT_EQ(Server->DecksOf("Cora").size(), 1u);
}

TEST_F(DecksAtTheServer, AreSavedBeforeTheWindowCloses) {
    GameRun& game = Start();
    game.NewDeck();
    // An empty new deck is nothing to lose, so no question is asked.
    EXPECT_TRUE(IQuitGuard::AllAllowQuit());
    game.AddFromPage(1);
    EXPECT_FALSE(IQuitGuard::AllAllowQuit());
    game.Picture("quitting");
    // The question from the first attempt is still open, and asking again while it is open means
    // yes.
    EXPECT_TRUE(IQuitGuard::AllAllowQuit()) << "he insists";
    // The answer takes half a second. The program may quit only after it, and the deck must be at
    // the server by then.
    Server->AddFailure({.Address = "Save2", .What = Failure::Late, .Times = 1, .Seconds = 0.5});
    game.Click("Question/Box/Buttons/Button1");
    EXPECT_TRUE(game.Until([&] { return game.Loop.IsQuitting(); }));
    EXPECT_EQ(Server->DecksOf("Cora").size(), 1u);
}

TEST_F(DecksAtTheServer, AreSavedEvenBeforeTheyAreThereAgain) {
    GameRun& game = Start();
    game.NewDeck();
    game.AddFromPage(1);
    Server->AddFailure({.Address = "Save2", .What = Failure::Refused, .Times = 1});
    game.Press(game.Builder().popupSaveBtn);
    game.Wait("DoNetworkScreen2");
    ASSERT_TRUE(game.Until([] { return bool(platform::Find<InfoPopupV2>()); }));
    game.Frames(10, 0.05);
    game.Click("Message/Box/Buttons/Button1");
    ASSERT_TRUE(game.Until([] { return bool(platform::Find<DeckBuilderView>()); }));
    ASSERT_TRUE(game.Builder().loadingWheel->IsActive()) << "it is only just coming back";
    bool hasGone = false;
    // What comes next is not the end of the program but a match: the text, the button and the
    // action are handed in. The action may run only after the deck is saved, even though the
    // builder was still loading when it was asked.
    EXPECT_FALSE(IQuitGuard::AllAllowQuit({"An opponent has been found. ", "Play", [&] { hasGone = true; }}));
    game.Frames(1, 0.4); // else it would be a double click
    game.Click("Question/Box/Buttons/Button1");
    EXPECT_TRUE(game.Until([&] { return hasGone; }));
    ASSERT_EQ(Server->DecksOf("Cora").size(), 1u);
    // One entry for the three copies: the list counts different cards.
    EXPECT_EQ(Server->DecksOf("Cora").front().Cards.size(), 1u);
}

TEST_F(DecksAtTheServer, AreNotLostWhereTheSessionHasEnded) {
    GameRun& game = Start();
    game.NewDeck();
    game.AddFromPage(1);
    // With status 401 the message leads to the sign-in instead of the builder, and the deck has to
    // outlast that as well.
    Server->AddFailure({.Address = "Save2", .What = Failure::Refused, .Times = 1, .Status = 401});
    game.Press(game.Builder().popupSaveBtn);
    game.Wait("DoNetworkScreen2");
    ASSERT_TRUE(game.Until([] { return bool(platform::Find<InfoPopupV2>()); }));
    game.Frames(10, 0.05);
    game.Click("Message/Box/Buttons/Button1");
    game.Wait("LoginTest3");
    EXPECT_FALSE(IQuitGuard::AllAllowQuit()) << "closing the window would lose the deck";
    // Nobody signs in here. The refused attempt to quit has itself brought the builder back.
    game.WaitForBuilder();
    EXPECT_EQ(game.Total(), "3");
    EXPECT_TRUE(game.IsShown("Question")) << "he still wants to close it";
    EXPECT_TRUE(IQuitGuard::AllAllowQuit()) << "he insists";
}

TEST_F(DecksAtTheServer, AreNotLostByWhoWasAskedLongAgo) {
    GameRun& game = Start();
    game.NewDeck();
    game.AddFromPage(1);
    const IQuitGuard::Leaving match{"An opponent has been found. ", "Play", [] {}};
    // Escape takes each question back, so the next attempt counts as a first one and is refused
    // again. Without that, an old question would pass for consent and the deck would be gone.
    for (const auto& leaving : {match, IQuitGuard::Leaving::TheProgram()}) {
        EXPECT_FALSE(IQuitGuard::AllAllowQuit(leaving));
        game.Frames(10, 0.05);
        game.PressKey(Key::Escape); // he stays
        game.Frames(10, 0.05);
    }
    EXPECT_FALSE(IQuitGuard::AllAllowQuit());
}

TEST_F(DecksAtTheServer, AreEmptiedOnceTheServerHasDoneSo) {
    GameRun& game = Start();
    LoginInfo::Instance()->RecordLogin("Bob", Server->TokenOf("Bob"), "2"); // has two decks
    const std::string deck = Server->DecksOf("Bob").front().Name;
    // Used twice: once when the server refuses and once when it agrees. The second round finds the
    // deck under its old name, so the refusal must not have changed the list.
    const auto reset = [&] {
        ASSERT_TRUE(game.Until([&] { return game.IsShown(deck); }));
        game.Click(deck + "/Reset");
        game.Frames(10, 0.05);
        game.Click("Message/Box/Buttons/Button2");
    };
    Server->AddFailure({.Address = "Save2",
                        .What = Failure::Refused,
                        .Times = 1,
                        .Status = 200,
                        .Sentence = R"({"result": "err", "message": "Not today"})"});
    game.Click("Decks");
    reset();
    ASSERT_TRUE(game.Until([] { return bool(platform::Find<InfoPopupV2>()); }));
    game.Picture("refused");
    game.Click("Message/Box/Buttons/Button1");
    reset();
    // Emptying gives the place its plain name again but does not remove it, so there are still two
    // decks.
    ASSERT_TRUE(game.Until([&] { return game.IsShown("Deck #1"); }));
    EXPECT_TRUE(Server->DecksOf("Bob").front().Cards.empty());
    EXPECT_EQ(Server->DecksOf("Bob").size(), 2u);
    const standin::Request asked = Server->Requests("Save2").back();
    // In the address the blank and the # must be written as %20 and %23, or the name would end at
    // the #. The text stops at "ts=", so the value after it is left open.
    EXPECT_THAT(asked.Target, testing::HasSubstr("?deckslotid=0&deckname=Deck%20%231&ts="));
    EXPECT_THAT(asked.Form(),
                testing::ElementsAre(testing::Pair("deckslotid", "0"), testing::Pair("deckname", "Deck #1"),
                                     testing::Pair("isempty", "True")));
    game.Frames(20, 0.05);
    game.Click("Back");
    game.Wait("LobbyScreen");
}

// "Check your internet connection", it said for ever.
TEST_F(DecksAtTheServer, WantANewSignInWhenTheSessionHasEnded) {
    GameRun& game = Start();
    // The game believes it is signed in, but the server does not accept this token. Only the first
    // request brings that out.
    LoginInfo::Instance()->RecordLogin("Cora", "old", "3");
    game.Click("Decks");
    game.SignIn();
    game.Wait("ListDecksMVC");
    game.Click("Back");
    game.Wait("LobbyScreen");

    game.NewDeck();
    game.AddFromPage(1);
    // The same again, now with a deck in hand: after the sign-in its three copies must be back,
    // and the next save must work.
    LoginInfo::Instance()->RecordLogin("Cora", "old", "3");
    game.Press(game.Builder().popupSaveBtn);
    game.Wait("DoNetworkScreen2");
    ASSERT_TRUE(game.Until([] { return bool(platform::Find<InfoPopupV2>()); }));
    game.Frames(10, 0.05);
    game.Click("Message/Box/Buttons/Button1");
    game.SignIn();
    game.WaitForBuilder();
    EXPECT_EQ(game.Total(), "3");
    game.Press(game.Builder().popupSaveBtn);
    game.Wait("ListDecksMVC");
    EXPECT_EQ(Server->DecksOf("Cora").size(), 1u);
    game.Click("Back");
    game.Wait("LobbyScreen");
}

TEST_F(DecksAtTheServer, WantASignInOnTheWay) {
    GameRun& game = Start();
    // By the tile and by going to the screen directly: both have to pass through the sign-in.
    const std::function<void()> ways[] = {
        [&] { game.Click("Decks"); },
        [] { Nav2Manager::Instance()->PushScreen("ListDecksMVC"); },
    };
    for (const auto& open : ways) {
        LoginInfo::Instance()->RecordLogout();
        open();
        game.SignIn();
        game.Wait("ListDecksMVC");
        // Back must lead to the lobby and not to the sign-in that came between.
        game.Click("Back");
        game.Wait("LobbyScreen");
    }

    LoginInfo::Instance()->RecordLogout();
    game.Click("Computer");
    game.Wait("VSAITest");
    game.Click("AiDeck");
    game.SignIn();
    game.Wait("ListDecksMVC");
    game.Click("Back");
    game.Wait("VSAITest");
    // Signed in by now, so the same tile opens the list at once.
    game.ChooseDeck("AiDeck", "AI: Burn");
    game.Click("Back");
    game.Wait("LobbyScreen");
}

TEST_F(DecksAtTheServer, ArePlayedWithInHaste) {
    GameRun& game = Start();
    LoginInfo::Instance()->RecordLogin("Bob", Server->TokenOf("Bob"), "2"); // has two decks
    const std::string deck = Server->DecksOf("Bob").front().Name;
    Nav2Manager::Instance()->PushScreen("ListDecks"); // the older list
    game.Wait("ListDecks");
    EXPECT_TRUE(game.Until([&] { return game.IsShown(deck); }));
    game.Click("Back");
    game.Wait("LobbyScreen");

    // Away before the answer is there, and back; pages turned to and fro; two decks at once.
    Server->AddFailure({.Address = "ListDecks", .What = Failure::Late, .Times = 1, .Seconds = 0.3});
    game.Click("Computer");
    game.Wait("VSAITest");
    // The first round leaves while the late answer is still on its way; the second stays to see
    // the list. Two quick clicks must open it only once, or a single Back would not be enough.
    for (int i = 0; i < 2; ++i) {
        game.Click("AiDeck");
        game.Click("AiDeck");
        game.Wait("ListDecksMVC");
        if (i == 0) game.Click("Back");
        if (i == 0) game.Wait("VSAITest");
    }
    ASSERT_TRUE(game.Until([&] { return game.IsShown("AI: Burn"); }));
    for (const char* way : {"Next", "Last", "Next", "Last"}) game.Click(std::string("Turn/") + way);
    game.Frames(60, 0.02);
    // On the screen that comes next, there is the tile that opens this list.
    const Vector2 place = game.MiddleOf(game.Find("AI: Finale"));
    // The place is measured once, so the second click hits the same spot even if the screen has
    // changed. Had it opened the list again, the Back below would not reach the lobby.
    game.Click(place);
    game.Click(place);
    game.Wait("VsAiTest");
    game.Click("Back");
    game.Wait("LobbyScreen");
    EXPECT_THAT(game.Errors, testing::IsEmpty());
}

TEST_F(DecksAtTheServer, ComeWithFoilsForTheGallery) {
    GameRun& game = Start();
    LoginInfo::Instance()->RecordLogin("Ann", Server->TokenOf("Ann"), "1");
    game.Click("Gallery");
    game.Wait("CardsGalleryScreen");
    // The cards are there only after a while; the filter is clicked once the first of them is
    // shown.
    ASSERT_TRUE(game.Until([&] { return game.IsShown("amnesia"); }));
    game.Click("Foils");
    for (const char* card : {"amnesia", "angel_of_the_gate", "time_walker"})
        EXPECT_TRUE(game.IsShown(card)) << card;
    // Shows that the filter also leaves cards out.
    EXPECT_FALSE(game.IsShown("gorm"));
    game.Picture("foils");
}

} // namespace
