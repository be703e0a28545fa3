/*
 * Throws random pointer, wheel and key input at a scene and asks that no error is collected. Every
 * run seeds the one generator, opens the scene and makes up to 300 moves through DoAnything, which
 * draws its choices with Any and AnyPlace. Rest then lets go of the mouse and gives the scene time
 * to settle before the errors are checked. The components are registered in the constructor,
 * before a scene is opened that may use them.
 */
#include "app/table/TableComponents.h"
#include "app/title/TitleComponents.h"
#include "client/ClientComponents.h"
#include "foundation/Settings.h"
#include "platform/sound/SoundSource.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Selectable.h"
#include "shell/ShellComponents.h"
#include "support/ScreenFixture.h"
#include "uikit/anim/AnimComponents.h"
#include "uikit/cards/CardComponents.h"
#include "uikit/input/InputComponents.h"
#include "uikit/markup/MarkupComponents.h"

#include <cstdlib>
#include <gmock/gmock.h>
#include <random>

using namespace platform;

namespace {

// Somebody plays with both hands, one on the mouse and one on the keys, and waits for nothing.
class HasteTest : public ScreenFixture {
protected:
    HasteTest() {
        RegisterSound();
        quelt::RegisterClientComponents();
        quelt::RegisterAnimComponents();
        quelt::RegisterCardComponents();
        quelt::RegisterInputComponents();
        quelt::RegisterMarkupComponents();
        quelt::RegisterShellComponents();
        quelt::RegisterTable();
        quelt::RegisterTitle();
    }
    ~HasteTest() override { zub::Settings::Close(); }

    // From 0 to count - 1; count must be at least 1.
    int Any(int count) { return std::uniform_int_distribution(0, count - 1)(random_); }

    Vector2 AnyPlace() {
        const auto controls = FindAll<Selectable>();
        // One move in six goes to any pixel. The test for an empty list comes first, as Any(0)
        // would have no valid range.
        if (controls.empty() || Any(6) == 0) return {float(Any(1280)), float(Any(720))};
        return MiddleOf(controls[std::size_t(Any(int(controls.size())))]->Owner());
    }
    void DoAnything() {
        constexpr Key keys[] = {Key::Tab,  Key::Return, Key::Space, Key::Up,        Key::Down,
                                Key::Left, Key::Right,  Key::Home,  Key::Backspace, Key::Escape};
        // Of twelve equal chances three point, three press or let go, and three (9 to 11) fall to
        // the keys; wheel, typing and waiting have one each.
        switch (Any(12)) {
        case 0:
        case 1:
        case 2:
            PointAt(AnyPlace());
            break;
        case 3:
        case 4:
        case 5:
            isHeld_ ? LetGo() : PressDown();
            isHeld_ = !isHeld_;
            break;
        case 6:
            Wheel(float(Any(5) - 2));
            break;
        case 7:
            Type("a");
            break;
        case 8:
            Frames(Any(20));
            break;
        default:
            PressKey(keys[Any(int(std::size(keys)))]);
        }
    }
    void Rest() {
        // The button must be up and isHeld_ false before the next seed begins, or its first press
        // would be taken for a release.
        if (isHeld_) LetGo();
        isHeld_ = false;
        Frames(30);
    }

    std::mt19937 random_;
    bool isHeld_ = false;
};

TEST_F(HasteTest, ScreensBearTwoHands) {
    const int seeds = std::getenv("SEEDS") ? std::atoi(std::getenv("SEEDS")) : 3;
    for (const char* scene : std::vector<const char*>{std::getenv("SCENE") ? std::getenv("SCENE") : "Messages"}) {
        for (int seed = 0; seed < seeds; ++seed) {
            random_.seed(unsigned(seed));
            Open(scene);
            // Stops at the first error, so that the moves after it do not blur the picture.
            for (int i = 0; i < 300 && Errors.empty(); ++i) DoAnything();
            Rest();
            ASSERT_THAT(Errors, testing::IsEmpty()) << scene << " " << seed;
            std::string state;
            // Controls that cannot be used after the rest are printed, not judged.
            for (const auto& control : FindAll<Selectable>())
                if (!control->IsInteractable()) state += control->Owner().Name() + " ";
            std::printf("%s %d: now %s, locked: %s focus %s\n", scene, seed, Loop.Scenes().ActiveScene().Name().c_str(), state.c_str(), Ui.Focus().Selected() ? Ui.Focus().Selected()->Name().c_str() : "");
        }
    }
}

} // namespace
