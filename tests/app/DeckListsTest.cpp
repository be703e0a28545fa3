// The player's decks at the game server, as a player finds them.
#include "GameFixture.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "platform/ui/Label.h"
#include "quelt-standin/StandIn.h"
#include "support/TemporaryFolder.h"

#include <fstream>
#include <nlohmann/json.hpp>

using namespace platform;
using namespace quelt;

namespace {

class DeckListsTest : public GameFixture {
protected:
    DeckListsTest() {
        Serve();
        LoginInfo::Instance()->RecordLogin("Ann", Server->TokenOf("Ann"), "1");
    }
    ~DeckListsTest() override {
        LoginInfo::Instance()->RecordLogout();
        QueltClientConfig::SetGameServerUrl({});
    }

    void Serve() {
        Server = std::make_unique<StandIn>(standin::StandInOptions{.DataFile = Folder.Path() / "decks.json"});
        QueltClientConfig::SetGameServerUrl(Server->Url());
    }
    // What Ann has before the game asks for the first time; cards by their ids.
    void Fill(const std::vector<std::pair<std::string, std::map<std::string, int>>>& decks) {
        nlohmann::json records = nlohmann::json::array();
        for (const auto& [name, cards] : decks) {
            nlohmann::json items = nlohmann::json::array();
            for (const auto& [id, count] : cards)
                items.push_back({{"Name", id}, {"Variant", "regular"}, {"Count", count}});
            records.push_back({{"slotnumber", records.size()},
                               {"name", name},
                               {"decktype", "Constructed"},
                               {"cards", nlohmann::json{{"Items", items}}.dump()}});
        }
        Server.reset();
        std::ofstream(Folder.Path() / "decks.json") << nlohmann::json{{"Ann", records}};
        Serve();
    }

    // Answers come in real time.
    template <class Condition>
    bool Until(Condition condition) {
        for (int i = 0; i < 3000 && !condition(); ++i) {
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
        if (const char* folder = std::getenv("QUELT_PICTURES")) Save(folder + ("/" + name) + ".png");
    }

    TemporaryFolder Folder;
    std::unique_ptr<StandIn> Server;
};

TEST_F(DeckListsTest, Looks) {
    Fill({{"Hollow Pack", {{"gorm", 30}, {"white_knight", 30}}},
          {"", {}},
          {"Nine Bells and a Drum", {{"zombie_apocalypse", 30}, {"soul_hunter", 30}}},
          {"Slow Machines", {{"steel_golem", 50}, {"soul_hunter", 10}, {"gorm", 3}, {"white_knight", 1}}},
          {"Lamplighters", {{"white_knight", 41}}}});
    Server->AddFailure({.Address = "ListDecks", .What = standin::Failure::Late, .Times = 1, .Seconds = 1});
    Click("Decks");
    Wait("ListDecksMVC");
    Picture("loading");
    ASSERT_TRUE(Until([&] { return IsShown("Hollow Pack"); }));
    Frames(30, 0.02);
    Click("Back");
    Wait("LobbyScreen");
    Click("Computer");
    Wait("VSAITest");
    Click("AiDeck");
    Wait("ListDecksMVC");
    ASSERT_TRUE(Until([&] { return IsShown("Hollow Pack"); }));
    Picture("choose");
    Click("Next");
    Frames(6, 0.02);
    Picture("turning");
    Frames(30, 0.02);
    Picture("page2");
    Click("Back");
    Wait("VSAITest");
    Click("Back");
    Wait("LobbyScreen");
    Fill({});
    Click("Decks");
    Wait("ListDecksMVC");
    ASSERT_TRUE(Until([&] { return IsShown("Notice"); }));
    Frames(60, 0.02);
    Picture("empty");
    Click("Back");
    Wait("LobbyScreen");
    Server.reset();
    Click("Decks");
    Wait("ListDecksMVC");
    ASSERT_TRUE(Until([&] { return IsShown("Message"); }));
    Frames(60, 0.02);
    Picture("failed");
    Click("Message/Box/Buttons/Button1");
    Wait("LobbyScreen");
}

} // namespace
