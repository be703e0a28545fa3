// The arena, against the small game server for tests.
#include "cards/ItemRepository.h"
#include "client/LoginInfo.h"
#include "foundation/Settings.h"
#include "GameFixture.h"
#include "online/arena/ArenaRequestScreenStarter.h"
#include "platform/ui/Label.h"
#include "ServerFirst.h"

using namespace platform;
using namespace quelt;
using standin::Failure;

namespace {

class ArenaTest : protected ServerFirst, public GameFixture {
protected:
    ArenaTest() { LoginInfo::Instance()->RecordLogin("Bob", Server.TokenOf("Bob"), "2"); }
    ~ArenaTest() override { zub::Settings::Close(); }

    void OpenArena() {
        ArenaRequestScreenStarter::Open(0);
        Wait("ArenaRequest");
    }
    bool Comes(const std::string& thing) {
        return Until([&] { return IsShown(thing); }, 30);
    }
    void ClickInHaste(const std::string& thing) { ClickInHaste(MiddleOf(Find(thing))); }
    void ClickInHaste(Vector2 place) {
        for (int i = 0; i < 5; ++i) Click(place);
    }
};

} // namespace

// With a deck of his own, and to the third defeat.
TEST_F(ArenaTest, ARunIsPlayedToItsChest) {
    OpenArena();
    ASSERT_TRUE(Comes("Offer"));
    KeepPicture("arena");
    ClickInHaste("Go");
    Wait("ListDecksMVC");
    Frames(20, 0.05);
    KeepPicture("arena_decks");
    ClickInHaste(Vector2(200, 500)); // the first deck
    Wait("ArenaRequest");
    for (int loss = 1; loss <= 3; ++loss) {
        ASSERT_TRUE(Comes("Offer"));
        EXPECT_EQ(Get<Label>("Go/Text").Text(), "Join queue");
        if (loss == 2) KeepPicture("arena_queue");
        ClickInHaste("Go");
        Wait("ArenaWaitingScreen");
        Frames(60, 0.05);
        KeepPicture("arena_waiting");
        Server.FindOpponent("Bob");
        Wait("PlayScreen");
        Server.PassTime(loss, 10'000);
        Nav2Manager::Instance()->PopScreen();
        Wait(loss < 3 ? "ArenaRequest" : "ArenaRewards");
    }
    ASSERT_TRUE(Comes("Continue"));
    KeepPicture("arena_chest");
    const int before = QueltServerCore::ItemRepository(QueltServerCore::ItemRepository::FoilCategory)
                           .ItemQuantity("steel_golem");
    ClickInHaste("Continue");
    Wait("ArenaRequest");
    EXPECT_EQ(QueltServerCore::ItemRepository(QueltServerCore::ItemRepository::FoilCategory)
                  .ItemQuantity("steel_golem"),
              before + 1);
    EXPECT_EQ(Server.AccountOf("Bob").Foils.at("steel_golem"), 1);
    EXPECT_EQ(Server.Requests("/Arena/Start").size(), 1u);
    EXPECT_EQ(Server.Requests("RedeemChest").size(), 1u);
}
