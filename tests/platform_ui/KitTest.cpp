/*
 * Drives the scene "Kit" through the pointer and keyboard helpers of ScreenFixture, first along a
 * fixed path with known results, then with random input. Both tests end by asking that Errors is
 * empty, so a complaint logged on the way fails them even if the widgets look right.
 */
#include "platform/ui/Dropdown.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Slider.h"
#include "platform/ui/Toggle.h"
#include "support/ScreenFixture.h"

#include <random>

using namespace platform;

using Kit = ScreenFixture;

TEST_F(Kit, WorksByMouseAndKeys) {
    Open("Kit");
    Click("Narrator");
    EXPECT_TRUE(Get<Toggle>("Narrator").IsOn());
    Click("AvatarsTab");
    EXPECT_FALSE(Get<Toggle>("DecksTab").IsOn());
    Click("PlayerName");
    // End puts the caret behind the text already there, wherever the click has set it.
    PressKey(Key::End);
    Type(" Fenn");
    EXPECT_EQ(Get<InputField>("PlayerName").Text(), "Marla Fenn");
    Drag(MiddleOf(Find("Music")), {0, 0});
    EXPECT_EQ(Get<Slider>("Music").Value(), 0);
    Get<Dropdown>("Sorting").Select();
    // The first Down just opens the list, the second moves one entry on and Space takes it, so 2
    // is reached from entry 1.
    for (Key key : {Key::Down, Key::Down, Key::Space}) PressKey(key);
    EXPECT_EQ(Get<Dropdown>("Sorting").Value(), 2);
    for (const char* page : {"Texts", "Layouts", "Depth"}) {
        Click("Open" + std::string(page));
        EXPECT_TRUE(Find(page).IsActive()) << page;
        Click("BackFrom" + std::string(page));
        EXPECT_TRUE(Find("Widgets").IsActive()) << page;
    }
    EXPECT_TRUE(Errors.empty()) << testing::PrintToString(Errors);
}

// A child at the keyboard: every widget gets input that nobody would think of.
TEST_F(Kit, SurvivesRandomInput) {
    Open("Kit");
    // A fixed seed makes a failure repeatable.
    std::mt19937 random(7);
    auto below = [&](int count) { return int(random() % unsigned(count)); };
    constexpr Key keys[] = {Key::Tab, Key::Space, Key::Return, Key::Escape,      Key::Left,      Key::Right,
                            Key::Up,  Key::Down,  Key::Home,   Key::End,         Key::Backspace, Key::Delete,
                            Key('a'), Key('v'),   Key('x'),    Key::LeftControl, Key::LeftShift};
    for (int i = 0; i < 250; ++i) {
        Vector2 place{float(below(1280)), float(below(720))};
        // Five cases have a number of their own, so 5 and 6 both click.
        switch (below(7)) {
        case 0:
            Drag(place, {float(below(1280)), float(below(720))});
            break;
        // Keys are held and released by separate draws, so Control or Shift may stay down through
        // later steps.
        case 1:
            HoldKey(keys[below(std::size(keys))]);
            break;
        case 2:
            ReleaseKey(keys[below(std::size(keys))]);
            break;
        case 3:
            Type("<b>\u00C4 7-\n");
            break;
        case 4:
            Wheel(float(below(9) - 4));
            break;
        default:
            Click(place);
        }
    }
    EXPECT_TRUE(Errors.empty()) << testing::PrintToString(Errors);
}
