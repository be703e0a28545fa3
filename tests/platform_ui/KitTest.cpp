#include "platform/ui/Dropdown.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Slider.h"
#include "platform/ui/Toggle.h"
#include "support/ScreenFixture.h"

using namespace platform;

using Kit = ScreenFixture;

TEST_F(Kit, WorksByMouseAndKeys) {
    Open("Kit");
    Click("Narrator");
    EXPECT_TRUE(Get<Toggle>("Narrator").IsOn());
    Click("AvatarsTab");
    EXPECT_FALSE(Get<Toggle>("DecksTab").IsOn());
    Click("PlayerName");
    PressKey(Key::End);
    Type(" Fenn");
    EXPECT_EQ(Get<InputField>("PlayerName").Text(), "Marla Fenn");
    Drag(MiddleOf(Find("Music")), {0, 0});
    EXPECT_EQ(Get<Slider>("Music").Value(), 0);
    Get<Dropdown>("Sorting").Select();
    PressKey(Key::Down);
    EXPECT_EQ(Get<Dropdown>("Sorting").Value(), 2);
    Click("OpenTexts");
    EXPECT_TRUE(Errors.empty()) << testing::PrintToString(Errors);
}
