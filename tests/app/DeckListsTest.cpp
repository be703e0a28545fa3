// The player's decks, from nothing to a game with them, at the stand-in server.
#include "GameFixture.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextMesh.h"
#include "quelt-standin/StandIn.h"

using namespace platform;
using namespace quelt;
using standin::Failure;

namespace {

// One run of the game, from its start to its end.
class GameRun : public GameFixture {
public:
    void TestBody() override {}
    using GameFixture::Wait;
    using SceneFixture::Frames;
    using ScreenFixture::Click;

    // Answers come in real time.
    template <class Condition>
    bool Until(Condition condition) {
        for (int i = 0; i < 4000 && !condition(); ++i) {
            Frames(1, 0.02);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return condition();
    }
    bool IsShown(const std::string& name) {
        const auto object = Loop.Scenes().FindObject(name);
        return object && object->IsActive();
    }
    void Picture(const std::string& name) {
        Frames(30, 0.02);
        if (const char* folder = std::getenv("QUELT_PICTURES")) Save(folder + ("/" + name) + ".png");
    }

    void WaitForBuilder() {
        Wait("Deckbuilder2");
        EXPECT_TRUE(Until([&] { return !IsShown("Wheel"); }));
        Frames(5);
    }
    std::string Total() { return Get<Label>("Total").Text(); }
    // Three copies of so many cards, each at close range.
    void AddFromPage(int cards) {
        Click(MiddleOf(*Find("Cards").Child(0)));
        Frames(20, 0.02);
        for (int card = 0; card < cards; ++card) {
            if (card) Click("Zoom/After");
            for (int copy = 0; copy < 3; ++copy) Click("Beside/Copies/Add");
        }
        Click("Zoom/Shut");
        Frames(20, 0.02);
    }

    void ChooseDeck(const char* tile, const std::string& deck) {
        Click(tile);
        Wait("ListDecksMVC");
        ASSERT_TRUE(Until([&] { return IsShown(deck); })) << deck;
        Click(deck);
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
        EXPECT_TRUE(WaitForQuestion());
    }
};

class DecksAtTheServer : public testing::Test {
protected:
    DecksAtTheServer() { QueltClientConfig::SetGameServerUrl(Server->Url()); }
    ~DecksAtTheServer() override {
        Game.emplace();
        LoginInfo::Instance()->RecordLogout();
        Game.reset();
        QueltClientConfig::SetGameServerUrl({});
    }

    GameRun& Start() {
        Game.reset();
        Game.emplace();
        if (!LoginInfo::Instance()->IsLoggedIn())
            LoginInfo::Instance()->RecordLogin("Bob", Server->TokenOf("Bob"), "2");
        return *Game;
    }

    std::unique_ptr<StandIn> Server = std::make_unique<StandIn>();
    std::optional<GameRun> Game;
};

TEST_F(DecksAtTheServer, AreBuiltSharedSavedAndPlayed) {
    GameRun* game = &Start();
    game->Click("Decks");
    game->Wait("ListDecksMVC");
    ASSERT_TRUE(game->Until([&] { return game->IsShown("NewDeck"); }));
    game->Click("NewDeck");
    game->WaitForBuilder();
    game->AddFromPage(18);
    game->Click("Pool/Next");
    game->AddFromPage(2);
    EXPECT_EQ(game->Total(), "60");
    game->Picture("built");

    game->Click("Export");
    game->Click("Deck/Reset");
    game->Frames(20, 0.02);
    game->Picture("reset");
    game->Click("Question/Box/Buttons/Button1");
    game->Frames(20, 0.02);
    EXPECT_EQ(game->Total(), "0");
    game->Click("Import");
    game->Frames(20, 0.02);
    EXPECT_EQ(game->Total(), "60");
    game->Click("Save");
    game->Wait("ListDecksMVC");
    ASSERT_TRUE(game->Until([&] { return game->IsShown("Deck #1"); }));
    game->Picture("saved");

    game = &Start();
    game->PlayWith("Deck #1");

    Server.reset();
    game = &Start();
    game->PlayWith("Deck #1");
}

} // namespace
