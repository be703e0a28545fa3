#pragma once

#include "foundation/ValueTypes.h"
#include "platform/core/scene/Geometry.h"

#include <cstdint>
#include <string>

namespace platform {

// Keys by what is printed on them in the player's keyboard layout: letters, digits and signs have their own
// (lower-case) character as value, `Key('a')`; the others are named here. Where a layout has no Latin
// letters, each of them stands for the key that has it on most others.
enum class Key : std::int32_t {
    None = 0,
    Backspace = 8,
    Tab = 9,
    Return = 13,
    Escape = 27,
    Space = 32,
    Delete = 127,
    F1 = 0x4000003A,
    F2,
    F3,
    F4,
    F5,
    F6,
    F7,
    F8,
    F9,
    F10,
    F11,
    F12,
    Home = 0x4000004A,
    PageUp,
    End = 0x4000004D,
    PageDown,
    Right = 0x4000004F,
    Left,
    Down,
    Up,
    KeypadEnter = 0x40000058,
    LeftControl = 0x400000E0,
    LeftShift,
    LeftAlt,
    RightControl = 0x400000E4,
    RightShift,
    RightAlt,
};

// In scene files: "Escape", "F1", "a", "7".
zub::EnumNames NamesOf(Key);

enum class PointerButton : std::uint8_t { Left, Right, Middle };

// One thing that the player or the desktop did to the window.
struct InputEvent {
    enum class Kind : std::uint8_t {
        PointerMoved,
        PointerPressed,
        PointerReleased,
        Wheel,
        KeyPressed,
        KeyReleased,
        TextTyped,
        TouchBegan,
        TouchMoved,
        TouchEnded,
        FocusGained,
        FocusLost,
        Minimised,
        Restored,
        Resized,
        QuitRequested,
    };

    Kind What;
    // Of the pointer or finger: pixels from the lower left corner of the window.
    Vector2 Position;
    PointerButton Button = PointerButton::Left;
    // Notches of the wheel: x to the right, y away from the player.
    Vector2 Wheel;
    platform::Key Key = platform::Key::None;
    // The key is held down and repeats itself.
    bool IsRepeated = false;
    std::int64_t Finger = 0;
    // What was typed, as UTF-8.
    std::string Text;
};

} // namespace platform
