// A deck that the deck builder saves by itself, into its slot on the game server.
#include "GameFixture.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "online/PlayOnlineScreenStarter.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextMesh.h"
#include "quelt-standin/StandIn.h"
#include "screens/deckbuilder/DeckBuilderStart.h"

using namespace platform;
using namespace quelt;

namespace {

class DeckSavingTest : public GameFixture {
protected:
    DeckSavingTest() {
        QueltClientConfig::SetGameServerUrl(Server.Url());
        LoginInfo::Instance()->RecordLogin("Ann", Server.TokenOf("Ann"), "1");
        // With rules of its own, which accept every deck.
        DeckBuilderStart::Open({}, "Mine", 3, {},
                               "function checkDeck(deck) return newResults() end "
                               "function getPool() return deck.Expansions('coreset').Take(3) end",
                               DeckBuilderMode::Online);
        EXPECT_TRUE(WaitFor("Angel of the Gate"));
    }
    ~DeckSavingTest() override {
        LoginInfo::Instance()->RecordLogout();
        QueltClientConfig::SetGameServerUrl({});
    }

    bool WaitFor(const std::string& object) {
        const bool isShown = Until([&] { return IsShown(object); });
        // The answer is settled before these 20 frames. They give the screen another second of
        // game time, so that a click that follows does not meet something still moving.
        Frames(20, 0.05);
        return isShown;
    }
    void ReadMessage(const char* words) {
        // A failed assertion leaves only this function. The test that called it goes on and fails
        // at a later step as well.
        ASSERT_TRUE(WaitFor("Message"));
        EXPECT_EQ(Get<TextMesh>("Message/Box/Text/Words").PlainText(), words);
        PressKey(Key::Return);
    }

    StandIn Server;
};

TEST_F(DeckSavingTest, LeadsBack) {
    Click("Save");
    ReadMessage("Deck is saved");
    Wait("LobbyScreen");
    // An assertion and not an expectation, because the next line reads the first deck and needs
    // one to be there.
    ASSERT_EQ(Server.DecksOf("Ann").size(), 1u);
    EXPECT_EQ(Server.DecksOf("Ann")[0].Name, "Mine");
}

TEST_F(DeckSavingTest, WaitsWhileThePlayerIsElsewhere) {
    Click("Cards/Angel of the Gate");
    Frames(10, 0.05);
    Click("Add");
    PlayOnlineScreenStarter::OpenOnlineGame(42, 0); // as news of a game do
    Wait("DoNetworkScreen2");
    ASSERT_TRUE(WaitFor("Message"));
    PressKey(Key::Return);
    ASSERT_TRUE(Until([&] { return IsShown("Exit"); }));
    PressKey(Key::Escape); // in haste, before the deck is there again
    ASSERT_TRUE(WaitFor("Angel of the Gate"));
    // The card that was added before the other screen came is still counted, so the deck outlived
    // the way there and back.
    EXPECT_EQ(Get<Label>("Total").Text(), "1");
}

TEST_F(DeckSavingTest, KeepsTheDeckOfWhoHasToSignInFirst) {
    Click("Cards/Angel of the Gate");
    Frames(10, 0.05);
    Click("Add");
    PressKey(Key::Escape);
    Frames(20, 0.05);
    // Only one request is refused. Status 401 leads to the sign-in screen once the message with
    // this sentence has been closed.
    Server.AddFailure({.What = standin::Failure::Refused, .Times = 1, .Status = 401, .Sentence = "Who?"});
    Click("Save");
    ReadMessage("Who?");
    Wait("LoginTest3");
    PressKey(Key::Escape);
    ASSERT_TRUE(WaitFor("Angel of the Gate"));
    EXPECT_EQ(Get<Label>("Total").Text(), "1");
}

TEST_F(DeckSavingTest, LetsPlayersOutWhenItFails) {
    // Opens the card, changes the deck by one copy, closes the card with Escape and tries to
    // leave. Whether a question or the lobby follows depends on what the deck then holds.
    const auto change = [this](const char* button) {
        Click("Cards/Angel of the Gate");
        Frames(10, 0.05);
        Click(button);
        PressKey(Key::Escape);
        Frames(20, 0.05);
        Click("Exit");
        Frames(20, 0.05);
    };
    // This refusal has no sentence of its own, so general words appear first. A second message
    // about the deck follows, and both have to be closed in that order.
    Server.AddFailure({.What = standin::Failure::Refused, .Times = 1});
    Click("Exit");
    ReadMessage("Server is under maintenance. Please try later");
    ReadMessage("There was an error while saving deck");
    Frames(20, 0.05);
    change("Add");
    ASSERT_TRUE(IsShown("Question"));
    // Escape answers the question by staying, so the builder is still open for the next change.
    PressKey(Key::Escape);
    Frames(20, 0.05);
    change("Remove"); // now there is nothing to lose
    Wait("LobbyScreen");
    // Adding one copy and removing it again leaves the deck empty, and nothing has been stored on
    // the server.
    EXPECT_TRUE(Server.DecksOf("Ann").empty());
}

} // namespace
