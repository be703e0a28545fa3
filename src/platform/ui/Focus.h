#pragma once

#include "platform/core/scene/Handle.h"
#include "platform/drawing/InputEvent.h"

#include <string>

namespace platform {

class Object;
class Selectable;

// A component that wants to know when its object gets or loses the focus.
class SelectHandler {
public:
    virtual ~SelectHandler() = default;
    virtual void OnSelect() {}
    virtual void OnDeselect() {}
};

// A component that takes keys while its object has the focus.
class KeyHandler {
public:
    virtual ~KeyHandler() = default;
    // False when the key means nothing to it: then arrow keys move the focus.
    virtual bool OnKey(const InputEvent& key) = 0;
    virtual void OnTyped(const std::string&) {}
};

enum class FocusWay { Up, Down, Left, Right };

// Which control has the focus and so gets the keys. Arrow keys move it and the blank bar clicks; Tab and
// Enter are left to the screens.
class Focus {
public:
    // Missing when there is none.
    Handle<Object> Selected() const { return selected_; }
    // An empty handle clears it.
    void Select(Handle<Object> object);
    // The nearest control that can be used in that direction from this one; missing when there is none.
    static Handle<Selectable> Next(const Selectable& from, FocusWay way);

    // Whether the player moves it by keys, so that it should be seen.
    bool IsShown() const { return isShown_; }

    void Take(const InputEvent& event);
    void PointerPressed(Handle<Object> target);

private:
    void PressKey(const InputEvent& key);

    Handle<Object> selected_;
    bool isShown_ = false;
};

} // namespace platform
