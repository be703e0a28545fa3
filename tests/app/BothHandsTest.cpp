/*
 * Feeds the interface seeded random bursts of pointer, touch, key and text input, then checks that
 * it can still be used. Events are drawn in batches with frames run between them, and the private
 * fields remember what is held down, so presses and lifts alternate from one batch to the next. A
 * batch is only begun while Errors is empty, and both tests look at Errors at the end.
 */
#include "app/Components.h"
#include "foundation/Settings.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Selectable.h"
#include "support/ScreenFixture.h"

#include <gmock/gmock.h>
#include <random>

using namespace platform;

namespace {

// Somebody plays with both hands, one on the mouse, one on the keys and the screen, and waits for nothing.
class BothHandsTest : public ScreenFixture {
protected:
    BothHandsTest() { quelt::RegisterComponents(); }
    ~BothHandsTest() override { zub::Settings::Close(); }

    // Lets go of the pointer and the finger after the last batch, because a press left hanging
    // would disturb the clicks that follow. isTouching_ needs no reset here, for Touch() turns it
    // over itself.
    void Play(unsigned seed, int steps) {
        random_.seed(seed);
        for (int i = 0; i < steps && Errors.empty(); ++i) {
            std::vector<InputEvent> atOnce;
            for (int count = 1 + Any(3); count > 0; --count) atOnce.push_back(AnyEvent());
            Ui.TakeInput(atOnce);
            // One batch in four is followed by 8 frames and the others by 1, so input also arrives
            // in the middle of what earlier input began.
            Frames(Any(4) == 0 ? 8 : 1, 1 / 60.0);
        }
        if (isPressed_) Ui.TakeInput({{InputEvent::Kind::PointerReleased, pointer_}});
        if (isTouching_) Ui.TakeInput({Touch()});
        isPressed_ = false;
        Frames(20);
    }

private:
    int Any(int count) { return std::uniform_int_distribution(0, count - 1)(random_); }

    Vector2 AnyPlace() {
        const auto controls = FindAll<Selectable>();
        // Any(0) would ask for a distribution from 0 to -1, so an empty screen must be caught
        // before the list is indexed.
        if (controls.empty() || Any(6) == 0) return {float(Any(1280)), float(Any(720))};
        return MiddleOf(controls[std::size_t(Any(int(controls.size())))]->Owner());
    }
    InputEvent AnyEvent() {
        using Kind = InputEvent::Kind;
        constexpr Key keys[] = {Key::Tab,  Key::Return, Key::Space, Key::Up,        Key::Down,
                                Key::Left, Key::Right,  Key::Home,  Key::Backspace, Key::Escape};
        // Of the 12 numbers, 0 to 2 move the pointer, 3 to 6 press or release it, 7 types, 8 lets
        // a key go, 9 presses one, and 10 and 11 touch.
        const int what = Any(12);
        if (what >= 10) return Touch();
        if (what < 3) return {Kind::PointerMoved, pointer_ = AnyPlace()};
        if (what < 7) {
            isPressed_ = !isPressed_;
            return {isPressed_ ? Kind::PointerPressed : Kind::PointerReleased, pointer_};
        }
        InputEvent event{what == 7 ? Kind::TextTyped : what == 8 ? Kind::KeyReleased : Kind::KeyPressed};
        event.Key = keys[Any(int(std::size(keys)))];
        event.Text = "a";
        return event;
    }

    // Puts a finger down, or lifts it there or elsewhere.
    InputEvent Touch() {
        isTouching_ = !isTouching_;
        InputEvent event{isTouching_ ? InputEvent::Kind::TouchBegan : InputEvent::Kind::TouchEnded,
                         AnyPlace()};
        event.Finger = 1;
        return event;
    }

    std::mt19937 random_;
    Vector2 pointer_;
    bool isPressed_ = false, isTouching_ = false;
};

TEST_F(BothHandsTest, MessagesCanStillBeOpenedAndClosed) {
    for (unsigned seed = 0; seed < 2; ++seed) {
        Open("Messages");
        Play(seed, 100);
        for (int i = 0; i < 3; ++i) PressKey(Key::Escape);
        Click("MessagesTab");
        Frames(10);
        Click("Tell");
        Frames(5);
        const Handle<Object> message = Find("Messages").Child("Message");
        EXPECT_TRUE(message->IsActive()) << seed;
        PressKey(Key::Return);
        EXPECT_FALSE(message->IsActive()) << seed;
        ASSERT_THAT(Errors, testing::IsEmpty()) << seed;
    }
}

TEST_F(BothHandsTest, TheKitStaysInOrder) {
    Open("Kit");
    Play(1, 100);
    EXPECT_THAT(Errors, testing::IsEmpty());
}

} // namespace
