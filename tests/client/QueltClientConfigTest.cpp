/*
 * Checks where the client gets its settings: a configuration file, an environment variable, stored
 * preferences and overrides set by code. Tests write a small file, load it and read the values
 * back through the static accessors. These sources are shared by the whole process, so the fixture
 * has to undo each of them afterwards.
 */
#include "client/QueltClientConfig.h"

#include "client/QueltPlayerPrefs.h"
#include "foundation/Clock.h"
#include "foundation/Configuration.h"
#include "foundation/Errors.h"
#include "foundation/FramePace.h"
#include "foundation/Settings.h"

#include <cstdlib>
#include <fstream>
#include <gtest/gtest.h>

using namespace quelt;
using zub::Configuration;
using zub::Settings;

namespace {

class ClientConfigTest : public testing::Test {
protected:
    // The file is removed before the reload, so that loading finds nothing and the configured
    // values are dropped; in the opposite order they would carry over into the next test.
    ~ClientConfigTest() override {
        Settings::Close();
        unsetenv("QUELT_GAME_SERVER");
        std::filesystem::remove(file_);
        Configuration::Load(file_);
        QueltClientConfig::SetGameServerUrl(std::nullopt);
        zub::FramePace::Current() = {};
    }
    void Configure(const char* text) {
        // The temporary stream closes at the end of this statement, so the text is on disk before
        // Load reads it.
        std::ofstream(file_) << text;
        Configuration::Load(file_);
    }

    zub::StepClock clock_;
    // The process id keeps test processes running at the same time from sharing a file.
    std::filesystem::path file_ =
        std::filesystem::temp_directory_path() / ("quelt-client-" + std::to_string(getpid()) + ".conf");
};

TEST_F(ClientConfigTest, AddressesFollowTheStoredEnvironmentAtOnce) {
    // Lines split at the first equals sign, so "a=b" survives in the address. Spaces, the carriage
    // return, comments and lines without a sign are dropped.
    Configure("# servers\n\n game-server = https://game.test/a=b \r\ngame-server-dev=https://dev.test\n"
              "account-server-dev = https://accounts.test\nnonsense\n");
    EXPECT_EQ(QueltClientConfig::GameServerUrl(), "https://game.test/a=b");
    // Without an account server of its own, the account address falls back to the game server,
    // whereas the notification address stays empty.
    EXPECT_EQ(QueltClientConfig::AccountServerUrl(), "https://game.test/a=b");
    EXPECT_EQ(QueltClientConfig::NotificationServerUrl(), "");
    Settings::Plain().SetText("isdevenvironment", "true");
    EXPECT_EQ(QueltClientConfig::GameServerUrl(), "https://dev.test");
    EXPECT_EQ(QueltClientConfig::AccountServerUrl(), "https://accounts.test");

    QueltClientConfig::SetGameServerUrl("https://other.test");
    // An address set by code wins in both environments. The loop ends with false, so clearing the
    // override brings back the normal address, not the development one.
    for (bool isDev : {true, false}) {
        QueltClientConfig::IsDevEnvironment.SetValue(isDev);
        EXPECT_EQ(QueltClientConfig::GameServerUrl(), "https://other.test");
    }
    QueltClientConfig::SetGameServerUrl(std::nullopt);
    EXPECT_EQ(QueltClientConfig::GameServerUrl(), "https://game.test/a=b");
    setenv("QUELT_GAME_SERVER", "https://env.test", 1);
    EXPECT_EQ(QueltClientConfig::GameServerUrl(), "https://env.test");
}

TEST_F(ClientConfigTest, TheMessageKeyMustBeConfigured) {
    EXPECT_THROW(QueltClientConfig::networkKey(), zub::InvalidOperationError);
    // Too few numbers, too many, a word, and 4294967296, which is 2^32 and does not fit 32 bits,
    // are all refused. Negative numbers are valid down to -2147483648.
    for (const char* wrong : {"1 2 3", "1 2 3 4 5", "1 2 3 x", "1 2 3 4294967296"}) {
        Configure((std::string("network-key = ") + wrong).c_str());
        EXPECT_THROW(QueltClientConfig::networkKey(), zub::InvalidOperationError) << wrong;
    }
    Configure("network-key = 1 -2 3 -2147483648");
    EXPECT_EQ(QueltClientConfig::networkKey().k2(), -2);
    EXPECT_EQ(QueltClientConfig::networkKey().k4(), INT32_MIN);
}

TEST_F(ClientConfigTest, TheStoreIsHighlightedUntilTodaysVisit) {
    EXPECT_TRUE(QueltClientConfig::HighlightStore());
    QueltPlayerPrefs::StoreVisitedAt.SetValue(clock_.UtcNow());
    EXPECT_FALSE(QueltClientConfig::HighlightStore());
    // Half a day is enough to bring the highlight back, so the rule does not wait a full 24 hours
    // after the visit.
    clock_.Step(12 * 3600);
    EXPECT_TRUE(QueltClientConfig::HighlightStore());
}

TEST_F(ClientConfigTest, OptionsHaveDefaultsAndAreStoredUnderTheirKeys) {
    EXPECT_TRUE(QueltPlayerPrefs::Tips.Value());
    EXPECT_EQ(QueltPlayerPrefs::AnimationsSpeed.Value(), 0.75f);
    EXPECT_EQ(QueltPlayerPrefs::LocalDecks.Value(), std::nullopt);
    EXPECT_EQ(QueltPlayerPrefs::LastTournamentBaseUrl.Value(), "");
    EXPECT_EQ(QueltPlayerPrefs::StoreVisitedAt.Value().ToText(), "12/31/2023 12:00:00");

    QueltPlayerPrefs::Tips.SetValue(false);
    QueltPlayerPrefs::LocalDecks.SetValue("[]");
    QueltPlayerPrefs::AndroidTargetFps.SetValue(45);
    // Flags are stored as integers; the fallback of 7 would show if nothing had been written under
    // this key.
    EXPECT_EQ(Settings::Plain().GetInt("Settings.Tips", 7), 0);
    EXPECT_EQ(Settings::Plain().GetText("Deckbuilder.Decks"), "[]");
    EXPECT_EQ(QueltClientConfig::FrameRate(), 45);
    QueltPlayerPrefs::LocalDecks.SetValue(std::nullopt);
    EXPECT_EQ(QueltPlayerPrefs::LocalDecks.Value(), std::nullopt);
}

TEST_F(ClientConfigTest, TheSavedFrameRateStandsInForNone) {
    auto rateAfter = [](int rate) {
        QueltPlayerPrefs::SetFrameRate(rate);
        EXPECT_FALSE(zub::FramePace::Current().HasVerticalSync);
        return zub::FramePace::Current().TargetFrameRate;
    };
    // With nothing saved, -1 gives 30. Other rates apply as they are, and a saved rate, even -1
    // itself, replaces the 30.
    EXPECT_EQ(rateAfter(-1), 30);
    EXPECT_EQ(rateAfter(144), 144);
    QueltPlayerPrefs::SaveFrameRate(45);
    EXPECT_EQ(rateAfter(-1), 45);
    QueltPlayerPrefs::SaveFrameRate(-1);
    EXPECT_EQ(rateAfter(-1), -1);
}

} // namespace
