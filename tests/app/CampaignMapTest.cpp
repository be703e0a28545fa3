// The campaign's missions on a map.
#include "campaign/map/CampaignPrebattleScreen.h"
#include "campaign/map/MissionTab.h"
#include "GameFixture.h"
#include "platform/ui/TextMesh.h"

using namespace platform;
using namespace quelt;

namespace {

class CampaignMapTest : public GameFixture {
protected:
    // Every test begins on the map, because Map() follows the found screen without asking whether
    // there is one.
    CampaignMapTest() {
        Nav2Manager::Instance()->PushScreen("CampaignMap");
        Wait("CampaignMap");
    }
    CampaignPrebattleScreen& Map() { return *platform::Find<CampaignPrebattleScreen>(); }
    // Opens the map with the mission at level, the marker starting offset points before it. A
    // click on a point is noted as its number and the start button as "begin", so Notes() tells
    // what was chosen and in which order.
    void Show(int level, int offset, int steps = 15) {
        CampaignStepInfo info;
        info.Name = "The Drowned Mill";
        info.Writeup = "The mill stands in the river, and the river has {gold}.";
        info.Image = "drowned_mill";
        info.Level = level;
        info.Offset = offset;
        Map().ShowMap(info, Note("begin"), "backgrounds/sky_dawn", steps,
                      [this](int chosen) { Noted.push_back(std::to_string(chosen)); });
    }
    // The point on which the marker stands; 0 on the way.
    int MarkerAt() {
        const auto& points = Map().MissionPoints;
        const auto point = std::ranges::find_if(points, [this](const Handle<Object>& point) {
            return IsNear(point->Place().Position(), Map().CurrentMission->Place().Position(), 0.1f);
        });
        // Points are counted from 1 as in the missions: a marker on the third entry, at index 2,
        // gives 3.
        return point == points.end() ? 0 : static_cast<int>(point - points.begin()) + 1;
    }
    float TabLeft() { return Map().missionTab->Box().RectInParent().x; }
};

} // namespace

TEST_F(CampaignMapTest, TheMarkerWalksToTheMissionWhichThenOpens) {
    // The marker sets out from 5 - 2 = 3. After 2.1 seconds the tab is still hidden, 2 seconds
    // later the marker stands on 5, and the tab opens within another 2.5.
    Show(5, 2, 10);
    EXPECT_EQ(MarkerAt(), 3);
    Frames(21, 0.1);
    EXPECT_FALSE(IsShown("MissionTab"));
    Frames(20, 0.1);
    EXPECT_EQ(MarkerAt(), 5);
    Frames(25, 0.1);
    EXPECT_TRUE(IsShown("MissionTab"));
    EXPECT_EQ(Map().CurrentMission->Place().LocalScale().x, 1);
    // Ten steps show ten points, but only nine routes, since a route joins two points.
    EXPECT_TRUE(IsShown("Point10"));
    EXPECT_FALSE(IsShown("Point11"));
    EXPECT_TRUE(IsShown("Route9"));
    EXPECT_FALSE(IsShown("Route10"));
    KeepPicture("campaign-map");

    // Point 2 lies behind the marker and can be chosen. Point 6 lies beyond level 5, so clicking
    // it must leave no note.
    Click("Point2");
    Click("Point6"); // still to come
    Click("Begin");
    EXPECT_EQ(Notes(), "2 begin");
}

TEST_F(CampaignMapTest, TheTabMovesAsideAndBack) {
    // These two levels have the tab on opposite sides. For 6 it stands right of 400 and the handle
    // moves it 320 further right; for 7 it goes 320 to the left. A second click must bring it back
    // to within 1.
    for (const int level : {7, 6}) {
        Show(level, 0);
        Frames(30, 0.1);
        const float shown = TabLeft();
        EXPECT_EQ(shown > 400, level == 6);
        Click("Handle");
        Frames(6, 0.1);
        KeepPicture("campaign-map-aside" + std::to_string(level));
        EXPECT_NEAR(TabLeft(), shown + (level == 6 ? 320 : -320), 1);
        Click("Handle");
        Frames(6, 0.1);
        EXPECT_NEAR(TabLeft(), shown, 1);
    }
    Click("Aside");
    EXPECT_FALSE(IsShown("MissionTab"));
    Map().ShowNextMission(Note("next"), "Mission completed", "The mill turns again.", "dry_heath");
    Frames(10, 0.1);
    KeepPicture("campaign-map-completed");
    Click("Go");
    Frames(10, 0.1);
    EXPECT_EQ(Notes(), "next");
}

TEST_F(CampaignMapTest, LeadsToDecksRewardsAndTheEnd) {
    using QueltServerCore::Deck;
    const Deck deck = Deck::FromIds({"cinder_imp"});
    Map().PushDeckbuilder(
        {{"reaper", "regular", 1}}, deck, [](const Deck&) { return QueltServerCore::ValidationResults(); },
        [](const Deck&) {});
    Wait("Deckbuilder2");
    // The map is pushed again by hand, since the deck builder is not left by a button here. After
    // the reward and the loss, "Continue" leads back by itself.
    Nav2Manager::Instance()->PushScreen("CampaignMap");
    Wait("CampaignMap");
    Map().ShowReward({"reaper", "cinder_imp"});
    Wait("CampaignRewardScreen");
    ASSERT_TRUE(Until([this] { return IsShown("Continue"); }));
    Click("Continue");
    Wait("CampaignMap");
    Map().ShowLoss();
    Wait("CampaignLossScreen");
    Click("Continue");
    Wait("CampaignMap");
}
