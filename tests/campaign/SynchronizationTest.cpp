// Two devices of one player, with the small game server for tests between them.
#include "campaign/missions/CampaignSynchronizator.h"

#include "client/ClientComponents.h"
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Settings.h"
#include "quelt-standin/StandIn.h"
#include "support/PumpUntil.h"
#include "support/SceneFixture.h"
#include "support/TemporaryFolder.h"

using namespace quelt;
using namespace QueltCampaignCore;
using CurrentMission = CampaignSynchronizator::CurrentMission;

namespace {

// Server and Storage are shared by both devices of a test. Switching devices swaps only the
// settings folder, so whatever the first device sent up is still on Server when the second one
// synchronizes.
class SynchronizationTest : public SceneFixture {
protected:
    // Server is a member and therefore running before this body asks for its address. The
    // LoginInfo component has to be on an object before Take, which reaches it through
    // LoginInfo::Instance().
    SynchronizationTest() {
        RegisterClientComponents();
        QueltClientConfig::SetGameServerUrl(Server.Url());
        platform::Object::Make("Session")->Add<LoginInfo>();
        Frame();
        Take(first_);
    }
    // This body runs before the members are destroyed, so the settings are closed while their
    // temporary folder still exists.
    ~SynchronizationTest() override {
        QueltClientConfig::SetGameServerUrl({});
        zub::Settings::Close();
    }

    // Everything that was stored before is another device's.
    void Take(const TemporaryFolder& device) {
        // The old store is closed before the next folder is opened, and the login follows because
        // it belongs to the new device. Both devices log in as Ann with her token, which makes
        // them one player to the server.
        zub::Settings::Close();
        zub::Settings::Open(device.Path());
        LoginInfo::Instance()->RecordLogin("Ann", Server.TokenOf("Ann"), "1");
    }
    void TakeTheOther() { Take(second_); }

    CampaignState State(const char* campaign = CampaignSynchronizator::HardCampaign) {
        return Storage.Load(campaign).Value();
    }
    // The saved state is built from nothing, so it replaces the old save whole: a MaxLevel from an
    // earlier Reach or Synchronize does not carry over.
    void Reach(int level, CampaignPhase phase = CampaignPhase::Prebattle) {
        Storage.Save(CampaignSynchronizator::HardCampaign,
                     CampaignState(nullptr).SetCurrentLevel(level).SetPhase(phase));
    }
    // The callback writes to a local variable, so frames are run until it has been called. An
    // empty message would count as no answer.
    std::string Synchronize(CurrentMission mission = CurrentMission::Follows) {
        std::string told;
        CampaignSynchronizator::Synchronize(*LoginInfo::Instance(), mission,
                                            [&](bool, const std::string& message) { told = message; });
        EXPECT_TRUE(RepeatUntil([&] { return !told.empty(); }, [this] { Frame(0.01); }));
        return told;
    }

    StandIn Server;
    CampaignStorage Storage;

private:
    TemporaryFolder first_, second_;
};

} // namespace

TEST_F(SynchronizationTest, TheHigherLevelCountsOnBothDevices) {
    Reach(4);
    EXPECT_EQ(Synchronize(), "Sync complete");
    TakeTheOther();
    Reach(2);
    EXPECT_EQ(Synchronize(), "Sync complete");
    EXPECT_EQ(State().MaxLevel, 4);
    EXPECT_EQ(State().CurrentLevel, 4);
    // Only the hard campaign was ever saved, and synchronizing must not create a save for another
    // one.
    EXPECT_TRUE(Storage.Load(CampaignSynchronizator::IntermediateCampaign).IsException());
}

TEST_F(SynchronizationTest, AMissionThatWasWonOrIsShownStaysTheCurrentOne) {
    Reach(9);
    Synchronize();
    TakeTheOther();
    // The server knows level 9. A mission just won at level 2 still has its reward ahead, so only
    // MaxLevel rises to 9.
    Reach(2, CampaignPhase::AfterBattleWin);
    Synchronize();
    EXPECT_EQ(State().CurrentLevel, 2);
    EXPECT_EQ(State().MaxLevel, 9);
    Reach(3);
    // Level 3 is in its Prebattle phase and would be moved up to 9, as in the test above, if the
    // caller did not ask for it to stay.
    Synchronize(CurrentMission::Stays);
    EXPECT_EQ(State().CurrentLevel, 3);
}

TEST_F(SynchronizationTest, NoServerLeadsBeyondTheLastMission) {
    Reach(20);
    Synchronize();
    TakeTheOther();
    Reach(2);
    Synchronize();
    // The first device reported 20, yet the second one ends at the total number of levels.
    EXPECT_EQ(State().MaxLevel, BaseCampaignSaveData::COUNT_LEVELS_TOTAL);
    Storage.Save(CampaignSynchronizator::HardCampaign, State().SetCurrentLevel(3));
    Synchronize();
    EXPECT_EQ(State().CurrentLevel, 3); // there is nothing new
}

TEST_F(SynchronizationTest, FailuresAreToldAndHarmNothing) {
    Reach(5);
    // One failure is set at a time, so each message can be traced to its own request.
    Server.AddFailure({.Address = "/Campaign", .What = standin::Failure::Refused});
    EXPECT_EQ(Synchronize(), "Sync failed. Will retry next time");
    Server.ClearFailures();
    Server.AddFailure({.Address = "/RestoreCampaign", .What = standin::Failure::Rubbish});
    EXPECT_EQ(Synchronize(), "Sync complete"); // the higher level on this device goes up
    LoginInfo::Instance()->RecordLogout();
    EXPECT_EQ(Synchronize(), "Please log in to sync progress.");
    EXPECT_EQ(State().MaxLevel, 5);
}
