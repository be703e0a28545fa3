#pragma once

#include "platform/drawing/InputEvent.h"

#include <set>
#include <vector>

namespace platform {

class Object;

// A finger on the screen. A mouse is none.
struct Touch {
    enum class Phase { Began, Moved, Resting, Ended };

    std::int64_t Finger = 0;
    Phase State = Phase::Began;
    // Pixels from the lower left corner.
    Vector2 Position;
};

// Keys, mouse and fingers as they are in this frame, for those who ask instead of waiting for events. It does
// not care which widget has the focus.
class Input {
public:
    static const Input& Current();
    // The same for what an object does by keys: none is held or goes down while an open box has them all.
    static const Input& KeysFor(const Object& object);

    // Return and the Enter key of the number block are two keys.
    bool IsHeld(Key key) const { return held_.contains(key); }
    bool WentDown(Key key) const { return down_.contains(key); }
    // Also when it was let go again within this frame, as programs that type for the player do.
    bool WasHeld(Key key) const { return IsHeld(key) || WentDown(key); }
    // In this frame.
    bool AnyKeyWentDown() const { return !down_.empty(); }
    bool IsControlHeld() const { return IsHeld(Key::LeftControl) || IsHeld(Key::RightControl); }
    bool IsShiftHeld() const { return IsHeld(Key::LeftShift) || IsHeld(Key::RightShift); }
    bool IsAltHeld() const { return IsHeld(Key::LeftAlt) || IsHeld(Key::RightAlt); }
    // Letters are commands now, such as Ctrl+V, and no text. Ctrl with Alt is how some machines send AltGr,
    // with which letters are typed.
    bool IsCommandHeld() const { return IsControlHeld() && !IsAltHeld(); }
    // -1 for the left arrow or A, 1 for the right arrow or D, else 0.
    float HorizontalAxis() const;

    Vector2 PointerPosition() const { return pointer_; }
    bool IsHeld(PointerButton button) const { return buttons_.contains(button); }
    bool WentDown(PointerButton button) const { return buttonsDown_.contains(button); }
    Vector2 Wheel() const { return wheel_; }

    int TouchCount() const { return int(touches_.size()); }
    // In the order in which the fingers came.
    const std::vector<Touch>& Touches() const { return touches_; }
    // Without it only the first finger counts.
    bool HasMultiTouch = true;

    // Whether the player's desktop sends keys to this window.
    bool HasFocus() const { return hasFocus_; }

    // For the one who brings the events.
    void BeginFrame();
    void Take(const InputEvent& event);
    // Keys that are held count again when they are pressed anew.
    void UseUp();

private:
    Touch* Find(std::int64_t finger);
    void TakeTouch(const InputEvent& event);

    std::set<Key> held_;
    std::set<Key> down_;
    std::set<PointerButton> buttons_;
    std::set<PointerButton> buttonsDown_;
    Vector2 pointer_;
    Vector2 wheel_;
    std::vector<Touch> touches_;
    bool hasFocus_ = true;
};

} // namespace platform
