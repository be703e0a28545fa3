// Windows of every shape, and players without a mouse: whatever can be used lies in the window with nothing
// over it, and the keyboard gets there.
#include "campaign/missions/CampaignPreBattleStartPoint.h"
#include "campaign/missions/CampaignSelectScreen.h"
#include "campaign/missions/CampaignSynchronizator.h"
#include "client/LoginInfo.h"
#include "foundation/Settings.h"
#include "GameFixture.h"
#include "online/arena/ArenaRequestScreenStarter.h"
#include "online/PlayOnlineScreenStarter.h"
#include "online/quests/QuestsScreen.h"
#include "online/queue/PlayOnlineNewGameManager.h"
#include "online/tournaments/TournamentSelectionStarter.h"
#include "online/tournaments/TournamentTableStarter.h"
#include "platform/ui/Focus.h"
#include "platform/ui/FocusScope.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/Selectable.h"
#include "screens/rewards/ChestsScreen.h"
#include "ServerFirst.h"

#include <fmt/core.h>
#include <set>

using namespace platform;
using namespace quelt;

namespace {

struct Size {
    int Width, Height;
};

class OddWindowsTest : protected ServerFirst, public GameFixture {
protected:
    OddWindowsTest() {
        IsWatched = false;
        LoginInfo::Instance()->RecordLogin("Ann", Server.TokenOf("Ann"), "1");
    }
    ~OddWindowsTest() override {
        Window.SetSize(1280, 720);
        zub::Settings::Close();
    }

    void WaitFor(const std::string& scene) {
        Wait(scene);
        ASSERT_TRUE(Until([this] { return !IsShown("Wheel"); }));
        Rest(60);
    }
    // Looks at the screen in windows of all shapes, tries its keys, and goes home.
    void Try(const std::string& scene) {
        WaitFor(scene);
        SCOPED_TRACE(scene);
        const std::vector<Handle<Selectable>> controls = Controls();
        EXPECT_THAT(controls, testing::Not(testing::IsEmpty()));
        for (const Size size : {Size{800, 600}, {1024, 768}, {2560, 1080}, {1280, 720}}) {
            const std::string shape = fmt::format("{}x{}", size.Width, size.Height);
            SCOPED_TRACE(shape);
            Window.SetSize(size.Width, size.Height);
            Frames(4, 0.05);
            for (const Handle<Selectable>& control : controls) ExpectInReach(*control);
            KeepPicture(scene + "-" + shape);
        }
        ExpectKeysLeadTo(controls);
        Nav2Manager::Instance()->PopUntil("LobbyScreen");
        Wait("LobbyScreen");
    }

private:
    // Of the screen, not of what tells news over it. What can be scrolled may lie outside.
    std::vector<Handle<Selectable>> Controls() {
        std::vector<Handle<Selectable>> controls = platform::FindAll<Selectable>();
        std::erase_if(controls, [](const Handle<Selectable>& control) {
            return !Focus::CanHave(*control) || !control->Owner().InParents<FocusScope>() ||
                   control->Owner().InParents<ScrollView>();
        });
        return controls;
    }
    static std::string PathOf(const Handle<Object>& object) {
        return object ? PathOf(object->Parent()) + "/" + object->Name() : "";
    }
    void ExpectInReach(const Selectable& control) {
        Object& owner = control.Owner();
        const Rect box = control.Box().LocalRect();
        const Vector2 screen = Ui.Screen();
        for (const Vector3 corner : {Vector3(box.x, box.y, 0), Vector3(box.Right(), box.Top(), 0)}) {
            const Vector3 pixel = control.Place().ToWorld(corner);
            EXPECT_TRUE(pixel.x > -1 && pixel.y > -1 && pixel.x < screen.x + 1 && pixel.y < screen.y + 1)
                << PathOf(owner) << " at " << pixel.x << ", " << pixel.y;
        }
        const Handle<Object> target = Ui.FindTarget(MiddleOf(owner));
        EXPECT_TRUE(target && target->InParents<Selectable>() == &control)
            << PathOf(owner) << " lies under " << PathOf(target);
    }
    void ExpectKeysLeadTo(const std::vector<Handle<Selectable>>& controls) {
        std::set<std::string> missed;
        for (const Handle<Selectable>& control : controls) missed.insert(PathOf(control->Owner()));
        for (int i = 0; i < 60 && !missed.empty(); ++i) {
            PressKey(Key::Tab);
            const Handle<Object> selected = Ui.Focus().Selected();
            ASSERT_TRUE(selected && Focus::CanHave(selected->Need<Selectable>())) << PathOf(selected);
            missed.erase(PathOf(selected));
        }
        EXPECT_THAT(missed, testing::IsEmpty());
    }
};

} // namespace

TEST_F(OddWindowsTest, EverythingStaysInReach) {
    Server.StartGame("Ann", "Bob", {.IsAsync = true});
    PlayOnlineScreenStarter::Open(0);
    Try("PlayOnline2");
    PlayOnlineNewGameManager::Open();
    Try("StartWsGame");
    TournamentSelectionStarter::Open();
    Try("TournamentSelection");
    TournamentTableStarter::Open(Server.Url() + "/Tournaments/Tables/", 1, true);
    Try("TournamentTable");
    ArenaRequestScreenStarter::Open(0);
    Try("ArenaRequest");
    QuestsScreen::Open();
    Try("QuestsScreen");
    RewardsScreenV2Starter::Open(0);
    Try("RewardsScreenV2");
    CampaignSelectScreen::Open(0);
    Try("CampaignSelection");
    CampaignPreBattleStartPoint::Open(CampaignSynchronizator::IntermediateCampaign);
    Try("CampaignPrebattleNew");
}

TEST_F(OddWindowsTest, EnterPressesTheGoldenButton) {
    RewardsScreenV2Starter::Open(0);
    WaitFor("RewardsScreenV2");
    for (const char* next : {"Redeem", "OpenChest", "Redeem"}) {
        PressKey(Key::Return);
        ASSERT_TRUE(Until([&] { return IsShown(next); })) << next;
        Rest(20);
    }

    TournamentTableStarter::Open(Server.Url() + "/Tournaments/Tables/", 1, true);
    WaitFor("TournamentTable");
    PressKey(Key::Return);
    Frames(20, 0.05);
    EXPECT_TRUE(IsShown("Message")) << "asks about the fee";

    QuestsScreen::Open();
    WaitFor("QuestsScreen");
    PressKey(Key::Return);
    Wait("RewardsScreen");
}
