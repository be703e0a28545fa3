// Drafts against other players, on their board and on the way to it.
#include "client/LoginInfo.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Settings.h"
#include "GameFixture.h"
#include "gamecontrol/IOnlineBoard.h"
#include "online/gloamdraft/board/DraftCardController.h"
#include "online/gloamdraft/board/DraftViewController.h"
#include "online/PlayOnlineScreenStarter.h"
#include "platform/core/Folders.h"
#include "platform/core/WebRequest.h"
#include "platform/ui/TextMesh.h"
#include "ServerFirst.h"
#include "support/TemporaryFolder.h"

#include <fstream>
#include <future>
#include <nlohmann/json.hpp>

using namespace platform;
using namespace quelt;
using standin::Failure;

namespace {

// The token of a second player, whose program this is. It has no server of its own.
constexpr const char* BobsToken = "QUELT_TEST_BOB";

class ServerOfBoth {
protected:
    struct Running : ServerFirst {
        using ServerFirst::Server;
    };
    const char* const Bob = std::getenv(BobsToken);
    const std::unique_ptr<Running> Own = Bob ? nullptr : std::make_unique<Running>();
};

class OnlineDraftTest : protected ServerOfBoth, public GameFixture {
protected:
    OnlineDraftTest() {
        IsWatched = false;
        if (Bob)
            LoginInfo::Instance()->RecordLogin("Bob", Bob, "2");
        else
            LoginInfo::Instance()->RecordLogin("Ann", Server().TokenOf("Ann"), "1");
    }
    ~OnlineDraftTest() override { zub::Settings::Close(); }

    StandIn& Server() { return Own->Server; }
    nlohmann::json State(int draft) { return nlohmann::json::parse(Server().StateOf(draft)); }
    static std::string Stack() {
        std::string names;
        for (const auto& item : Nav2Manager::Instance()->Stack()) names += item.Name + " ";
        return names;
    }

    DraftViewController& View() { return *platform::Find<DraftViewController>(); }
    std::size_t DeckSize() {
        const auto view = platform::Find<DraftViewController>();
        return view ? view->cards->DeckIds().size() : 0;
    }
    // Takes what lies on the left whenever something can be taken, until something else is so.
    template <class Condition>
    bool PickUntil(Condition condition) {
        return Until(
            [&] {
                if (condition()) return true;
                if (!platform::Find<DraftViewController>()) return false;
                if (IsShown("Take"))
                    Click("Take");
                else if (IsShown("Pick"))
                    for (int card : {0, 1}) Click(PixelOf(View().cards->myHand->elements().at(card)));
                return false;
            },
            100);
    }
    bool PickCards(std::size_t count) {
        return PickUntil([&] { return DeckSize() >= count; });
    }
};

// The second program is this same test once more. It is closed in the middle, and comes back.
TEST_F(OnlineDraftTest, TwoProgramsDraftToTheGameThatFollows) {
    const auto runBob = [&](const std::string& settings) {
        const TemporaryFolder data;
        const std::string log = "/tmp/draftnet/bob" + std::to_string(settings.empty());
        const int status = std::system(
            ("QUELT_DATA='" + data.Path().string() + "' " + BobsToken + "='" + Server().TokenOf("Bob") + "' " +
             settings + " '" + (Folders::Program() / "test_app").string() +
             "' --gtest_filter='OnlineDraftTest.TwoPrograms*' >'" + log + "' 2>&1")
                .c_str());
        std::ifstream printed(log);
        return status == 0 ? "" : std::string(std::istreambuf_iterator<char>(printed), {});
    };
    std::future<std::string> bob;
    if (!Bob)
        bob = std::async(std::launch::async, [&] {
            const std::string error = runBob("QUELT_TEST_LEAVES=1");
            return error.empty() ? runBob("") : error;
        });

    const bool leaves = std::getenv("QUELT_TEST_LEAVES");
    PlayOnlineScreenStarter::Open(0);
    if (!Bob || leaves) {
        Wait("PlayOnline2");
        Click("NewGame");
        Wait("StartWsGame");
        Click("GloamDraft/Now");
    }
    // By itself, since it runs in real time.
    Wait("DraftBoard2");
    if (leaves) {
        ASSERT_TRUE(PickCards(4));
        return;
    }
    EXPECT_TRUE(PickUntil([] { return Nav2Manager::Instance()->TopItem().Name == "PlayScreen"; }));
    Wait("PlayScreen");
    EXPECT_TRUE(Until([&] { return Board().GameDetails() && !platform::Find<IOnlineBoard>()->GetGameId().empty(); }));
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 PlayScreen ");
    if (!Bob) {
        EXPECT_EQ(bob.get(), "");
    }
}

} // namespace
