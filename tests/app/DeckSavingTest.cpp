// Decks on their way to the game server, which does not always take them.
#include "GameFixture.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextMesh.h"
#include "quelt-standin/StandIn.h"
#include "screens/deckbuilder/DeckBuilderStart.h"
#include "shell/nav/Nav2Screen.h"

using namespace platform;
using namespace quelt;
using standin::Failure;

namespace {

class DeckSavingTest : public GameFixture {
protected:
    DeckSavingTest() {
        QueltClientConfig::SetGameServerUrl(Server.Url());
        LoginInfo::Instance()->RecordLogin("Ann", Server.TokenOf("Ann"), "1");
    }
    ~DeckSavingTest() override {
        LoginInfo::Instance()->RecordLogout();
        QueltClientConfig::SetGameServerUrl({});
    }

    bool WaitFor(const std::string& object) {
        const bool isShown = Until([&] { return IsShown(object); });
        Frames(20, 0.05);
        return isShown;
    }
    std::string Top() { return Nav2Manager::Instance()->TopItem().Name; }

    StandIn Server;
};

TEST_F(DeckSavingTest, NothingIsLostWhenItFails) {
    Click("Decks");
    ASSERT_TRUE(WaitFor("NewDeck"));
    Click("NewDeck");
    ASSERT_TRUE(WaitFor("Gold Dragon"));
    Click("Rename");
    Frames(5, 0.05);
    Get<InputField>("NameField").SetText("Wings");
    Click("NameOk");
    Click("Cards/Gold Dragon/Look");
    Frames(5, 0.05);
    Click("Add");
    Click("Add");
    Click("Shut");

    const std::pair<Failure, const char*> failures[] = {
        {{.What = Failure::Refused, .Times = 1}, "The server is busy. Please try again."},
        {{.What = Failure::Refused,
          .Times = 1,
          .Status = 200,
          .Sentence = R"({"result":"err","message":"No room"})"},
         "No room"},
        {{.What = Failure::Dropped, .Times = 1}, ""}};
    for (const auto& [failure, words] : failures) {
        Server.AddFailure(failure);
        Click("Save");
        ASSERT_TRUE(WaitFor("Ok"));
        EXPECT_THAT(Get<TextMesh>("Waiting/Content/Box/Text").PlainText(), testing::HasSubstr(words));
        Click("Ok");
        ASSERT_TRUE(WaitFor("Gold Dragon")) << words;
        EXPECT_EQ(Get<Label>("Deck/Name").Text(), "Wings");
        EXPECT_EQ(Get<Label>("Total").Text(), "2");
    }
    EXPECT_TRUE(Server.DecksOf("Ann").empty());

    Click("Save");
    ASSERT_TRUE(WaitFor("Wings"));
    EXPECT_EQ(Top(), "ListDecksMVC");
    ASSERT_EQ(Server.DecksOf("Ann").size(), 1u);
    EXPECT_EQ(Server.DecksOf("Ann")[0].Cards.at(0).Count, 2);
}

TEST_F(DeckSavingTest, WhoeverGivesUpGetsOut) {
    // Without an action of its own the deck builder saves by itself, and with rules of its own.
    DeckBuilderStart::Open({}, "Mine", 3, {},
                           "function checkDeck(deck) return newResults() end "
                           "function getPool() return deck.Expansions('coreset').Take(3) end",
                           DeckBuilderMode::Online);
    ASSERT_TRUE(WaitFor("Angel of the Gate"));
    Server.AddFailure({.What = Failure::Refused, .Times = 1});
    Click("Exit");
    for (const char* words :
         {"Server is under maintenance. Please try later", "There was an error while saving deck"}) {
        ASSERT_TRUE(WaitFor("Message"));
        EXPECT_EQ(Get<TextMesh>("Message/Box/Text/Words").PlainText(), words);
        PressKey(Key::Return);
    }
    Frames(20, 0.05);
    Click("Exit");
    Frames(20, 0.05);
    Click("Question/Box/Buttons/Button2");
    Wait("LobbyScreen");
    EXPECT_TRUE(Server.DecksOf("Ann").empty());
}

} // namespace
