// The lobby and the settings, as a player uses them.
#include "client/QueltPlayerPrefs.h"
#include "foundation/Settings.h"
#include "GameFixture.h"
#include "platform/core/Quality.h"
#include "platform/ui/Dropdown.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/Slider.h"
#include "platform/ui/Toggle.h"
#include "screens/settings/DisplayOptions.h"
#include "screens/settings/GeneralPage.h"
#include "shell/audio/MusicMan.h"

using namespace platform;
using namespace quelt;

namespace {

class LobbyTest : public GameFixture {
protected:
    ~LobbyTest() override {
        EXPECT_THAT(Errors, testing::IsEmpty());
        Quality::SetLevel(2);
    }
};

TEST_F(LobbyTest, QuittingIsAskedAboutAlsoByEscape) {
    PressKey(Key::Escape);
    Frames(30, 0.05);
    ASSERT_TRUE(IsShown("Message"));
    PressKey(Key::Escape);
    Frames(3);
    EXPECT_FALSE(IsShown("Message"));
    EXPECT_FALSE(Loop.IsQuitting());
    Click("Quit");
    Frames(30, 0.05);
    Click("Message/Box/Buttons/Button2");
    EXPECT_TRUE(Loop.IsQuitting());
}

TEST_F(LobbyTest, SettingsHoldAtOnceAndStay) {
    Click("Settings");
    Wait("SettingsScreen");
    Click("AttackSeparately");
    Click("StackCards");
    Drag(MiddleOf(Find("Music/Line/Knob")), MiddleOf(Find("Music")));
    Drag(MiddleOf(Find("AnimationsSpeed/Line/Knob")), MiddleOf(Find("AnimationsSpeed")) + Vector2{400, 0});
    EXPECT_TRUE(QueltPlayerPrefs::AttackSeparatelyEnabled.Value());
    EXPECT_TRUE(QueltPlayerPrefs::StackCards.Value());
    EXPECT_NEAR(platform::Find<MusicMan>()->MusicVolume(), 0.5f, 0.02f);
    EXPECT_FLOAT_EQ(QueltPlayerPrefs::AnimationsSpeed.Value(), 0.25f); // the fast end lies at the right

    Click("Back");
    Wait("LobbyScreen");
    Click("Settings");
    Wait("SettingsScreen");
    EXPECT_TRUE(Get<Toggle>("AttackSeparately").IsOn());
    EXPECT_FALSE(Get<Toggle>("BattlePass").IsOn());
    EXPECT_NEAR(Get<Slider>("Music").Value(), 0.5f, 0.02f);
}

TEST_F(LobbyTest, ANewQualityWaitsForTheNextStart) {
    Click("Settings");
    Wait("SettingsScreen");
    auto& quality = Get<Dropdown>("Quality");
    quality.SetValue(0);
    Frames(30, 0.05);
    Click("Question/Box/Buttons/Button2"); // cancel
    Frames(3);
    EXPECT_EQ(quality.Value(), 2);
    EXPECT_FALSE(IsShown("Question"));
    quality.SetValue(0);
    Frames(30, 0.05);
    PressKey(Key::Escape);
    EXPECT_EQ(quality.Value(), 2);

    quality.SetValue(0);
    Frames(30, 0.05);
    Click("Question/Box/Buttons/Button1");
    EXPECT_TRUE(Loop.IsQuitting());
    EXPECT_EQ(Quality::Level(), 2);
    DisplayOptions::RestoreQuality();
    EXPECT_EQ(Quality::Level(), 0);
    EXPECT_THAT(Errors, testing::Each("[OnQualityLevelSelected]"));
    Errors.clear();
}

TEST_F(LobbyTest, FullScreenKeepsTheDisplaysResolutionUntilOneIsChosen) {
    Window.SetSize(901, 701);
    Frames(5);
    Click("Settings");
    Wait("SettingsScreen");
    const auto& toggle = Get<Toggle>("FullScreen");
    Click("FullScreen");
    Frames(3);
    EXPECT_EQ(Window.Size(), (Vector2{1024, 768}));
    DisplayOptions::ChooseFullScreen(Window, false); // as F11 does
    Frames(3);
    EXPECT_FALSE(toggle.IsOn());
    EXPECT_EQ(Window.Size(), (Vector2{901, 701}));

    DisplayOptions::ChooseResolution(Window, 800, 600);
    DisplayOptions::ChooseFullScreen(Window, true);
    Window.SetFullScreen(false);
    Window.SetSize(1280, 720);
    DisplayOptions::RestoreWindow(Window); // at the next start
    EXPECT_TRUE(Window.IsFullScreen());
    EXPECT_EQ(Window.Size(), (Vector2{800, 600}));
    Frames(3);
    EXPECT_TRUE(toggle.IsOn());
    Click("FullScreen");
    EXPECT_EQ(Window.Size(), (Vector2{800, 600}));
    for (const char* key : {"resolution.width", "resolution.height", "resolution.fullscreen"})
        zub::Settings::Plain().DeleteKey(key);
    Window.SetSize(1280, 720);
}

TEST_F(LobbyTest, ASizeFromALargerDisplayLeavesTheWindowAsItIs) {
    const Vector2 before = Window.Size();
    zub::Settings::Plain().SetInt("resolution.width", 1920);
    zub::Settings::Plain().SetInt("resolution.height", 1080);
    DisplayOptions::RestoreWindow(Window);
    EXPECT_EQ(Window.Size(), before);
    for (const char* key : {"resolution.width", "resolution.height"}) zub::Settings::Plain().DeleteKey(key);
}

TEST_F(LobbyTest, ASizeThatIsShownCanBeChosen) {
    Window.SetSize(901, 701); // in no list
    Frames(5);
    Click("Settings");
    Wait("SettingsScreen");
    auto& sizes = Get<Dropdown>("Resolution");
    sizes.Open();
    Frames(3);
    Click(MiddleOf(*platform::Find<ScrollView>()->ContentPlace().Child(0)));
    Frames(3);
    EXPECT_EQ(GeneralPage::GetResolutionValue(sizes.Options()[0]), Window.Size());
    zub::Settings::Plain().DeleteKey("resolution.width");
    zub::Settings::Plain().DeleteKey("resolution.height");
    Window.SetSize(1280, 720);
}

} // namespace
