/*
 * Tests the components that deal with the device: camera, battery, safe area, sleep and objects
 * for some platforms only. The fixture registers the component types, so that scene files can name
 * them, and the tests then run frames and look at what is shown. Some tests build a component by
 * hand and call it directly, which lets them give it values that the machine running them does not
 * have.
 */
#include "platform/sound/SoundSource.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/world/Camera.h"
#include "platform/world/World.h"
#include "shell/device/BatteryLevel.h"
#include "shell/device/NextGameButtonManager.h"
#include "shell/device/PlatformSpecificObject.h"
#include "shell/device/SafeAreaHelper.h"
#include "shell/device/ScreenSleepController.h"
#include "shell/ShellComponents.h"
#include "support/ScreenFixture.h"
#include "TestTexts.h"

#include <gmock/gmock.h>

namespace {

using namespace quelt;
using platform::BatteryStatus;

class DeviceTest : public ScreenFixture {
protected:
    // The types must be registered before a scene is loaded, since the scene makes its components
    // by name.
    DeviceTest() {
        platform::RegisterWorld();
        platform::RegisterSound();
        RegisterShellComponents();
    }

private:
    const TestTexts texts_;
};

TEST_F(DeviceTest, AllComponentsWorkFromSceneFiles) {
    // One frame lets the components start before anything is checked. An error in any of them
    // would show up in Errors.
    Loop.Scenes().Load("Shell");
    Frame();
    EXPECT_THAT(Errors, testing::ElementsAre());

    // 11 units and a unit of padding fill the width, seen at a right angle.
    EXPECT_NEAR(Find("Camera").Place().Position().z,
                -20 + platform::Distance({-5, 0, 0}, {0, 0, -20}) - 6 / platform::Camera::Aspect(), 0.01);
    EXPECT_FALSE(IsShown("Phones only"));
    EXPECT_TRUE(IsShown("Kept"));
    EXPECT_EQ(Find("Below").SiblingIndex(), 0);
    EXPECT_TRUE(IsShown("Left(Clone)"));
    // What is shown only for a moment goes away in steps: the clone within these three frames,
    // "Short" only within the ten after them.
    Frames(3);
    EXPECT_FALSE(IsShown("Left(Clone)") || IsShown("Black") || IsShown("Preloader"));
    EXPECT_TRUE(IsShown("Short"));
    Frames(10);
    EXPECT_FALSE(IsShown("Short"));
    EXPECT_FALSE(IsShown("Battery")) << "this device has none";
}

// Holding fills the progress, and letting go early starts nothing but shows the popup for a while.
TEST_F(DeviceTest, TheButtonWantsToBeHeld) {
    Open("Shell");
    const auto alpha = [&] { return Get<platform::CanvasGroup>("Popup").Alpha(); };
    PointAt("Next");
    PressDown();
    // Four frames fill about 0.8, so five fill it all, and the six frames held further down are
    // enough.
    Frames(4);
    EXPECT_NEAR(Get<platform::Image>("Progress").FillAmount(), 0.8f, 0.05f);
    EXPECT_EQ(alpha(), 1);
    LetGo();
    // The popup has faded after these frames, and the hold was too short to show "Held".
    Frames(11);
    EXPECT_EQ(alpha(), 0);
    EXPECT_FALSE(IsShown("Held"));
    PressDown();
    Frames(6);
    EXPECT_TRUE(IsShown("Held"));
    // "Held" is hidden by hand while the button stays pressed. If the hold counted again, the ten
    // frames would show it a second time.
    Find("Held").SetActive(false);
    Frames(10);
    EXPECT_FALSE(IsShown("Held")) << "once for each time";
}

TEST_F(DeviceTest, TheBatteryHasFiveStates) {
    const auto object = platform::Object::Make("Battery");
    const auto battery = object->Add<BatteryLevel>();
    battery->lightning = platform::Object::Make("bolt");
    battery->fullText = platform::Object::Make("full");
    battery->exclamationSign = platform::Object::Make("sign");
    battery->filler = platform::Object::Make("level")->Add<platform::Image>();
    // The parts are noted in the order bolt, full, sign, so NotCharging must read "bolt sign".
    for (const auto& [status, shown] : {std::pair{BatteryStatus::Charging, "bolt"},
                                        {BatteryStatus::Discharging, ""},
                                        {BatteryStatus::NotCharging, "bolt sign"},
                                        {BatteryStatus::Full, "full"},
                                        {BatteryStatus::Unknown, ""}}) {
        battery->Show(status, 0.25f);
        for (const auto& part : {battery->lightning, battery->fullText, battery->exclamationSign})
            if (part->IsActive()) Noted.push_back(part->Name());
        EXPECT_EQ(Notes(), shown);
        EXPECT_EQ(battery->filler->FillAmount(), 0.25f);
        // Only the unknown state hides the whole object. The level is set in every state.
        EXPECT_EQ(object->IsActive(), status != BatteryStatus::Unknown);
    }
}

TEST_F(DeviceTest, TheSafeAreaIsInset) {
    Frame();
    const auto safe = platform::Object::Make("Safe", Ground())->Add<SafeAreaHelper>();
    safe->Box().FillParent();
    // Without a call of Apply the area is the whole window, so the box is as large as its parent.
    Frame();
    EXPECT_EQ(safe->Box().Size(), Ground().Box().Size());
    // The area begins at 100, 50 and ends at 1180, 650. The lower offset is its beginning, and the
    // upper one is its end less the size of the screen: 1180 - 1280 = -100 and 650 - 720 = -70.
    safe->Apply({100, 50, 1080, 600}, {1280, 720});
    EXPECT_EQ(safe->Box().OffsetMin(), platform::Vector2(100, 50));
    EXPECT_EQ(safe->Box().OffsetMax(), platform::Vector2(-100, -70));
}

TEST_F(DeviceTest, TheScreenStaysAwakeInSomeScenes) {
    // The scenes are empty, because only their names matter here.
    for (const char* scene : {"Board", "Draft", "Menu"}) Loop.Scenes().Define(scene, [](auto&) {});
    const auto controller = platform::SharedAsset::Load<ScreenSleepController>("Sleep");
    // Menu comes first and last, to show that sleep is allowed again after the scenes that forbid
    // it.
    for (const auto& [scene, maySleep] :
         {std::pair{"Menu", true}, {"Board", false}, {"Draft", false}, {"Menu", true}}) {
        Open(scene);
        EXPECT_EQ(Window.IsSleepAllowed(), maySleep) << scene;
    }
    // The optionals let each of the two end at a chosen moment. Sleep is allowed only when the
    // last one is gone.
    std::optional<ScreenAwake> one(std::in_place), other(std::in_place);
    one.reset();
    EXPECT_FALSE(Window.IsSleepAllowed()) << "the other still wants it";
    other.reset();
    EXPECT_TRUE(Window.IsSleepAllowed());
}

// Sets one flag at a time through a pointer to member and asks whether the object fits a phone and
// a desktop. With no flag at all it fits neither.
TEST(PlatformSpecificObject, OneFittingFlagKeepsIt) {
    const platform::BuildKind phone{.IsMobile = true, .IsAndroid = true};
    const auto check = [&](bool PlatformSpecificObject::*flag, bool onPhone, bool onDesktop) {
        PlatformSpecificObject object;
        if (flag) object.*flag = true;
        EXPECT_EQ(object.Fits(phone, false), onPhone);
        EXPECT_EQ(object.Fits(platform::LinuxDesktop, false), onDesktop);
        // The second argument makes isEnableConsole count, and changes nothing for the other
        // flags. An object with only that flag therefore fits the phone here, but not two lines
        // above.
        EXPECT_EQ(object.Fits(phone, true), onPhone || flag == &PlatformSpecificObject::isEnableConsole);
    };
    check(nullptr, false, false);
    check(&PlatformSpecificObject::IsMobile, true, false);
    check(&PlatformSpecificObject::isAndroid, true, false);
    check(&PlatformSpecificObject::IsDesktop, false, true);
    check(&PlatformSpecificObject::isEnableConsole, false, false);
}

} // namespace
