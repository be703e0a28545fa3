#pragma once

#include "platform/core/scene/Handle.h"
#include "platform/drawing/InputEvent.h"

#include <string>
#include <vector>

namespace platform {

class FocusScope;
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

// Which control has the focus and so gets the keys. Arrow keys move it and the blank bar clicks; what no
// control takes goes to the FocusScope that lies on top.
class Focus {
public:
    // Missing when there is none.
    Handle<Object> Selected() const { return selected_; }
    // An empty handle clears it. What lies behind an open box gets the focus when the box has gone.
    void Select(Handle<Object> object);
    // Whether keys can mean anything to an object: not while a box is open that it is no part of.
    bool Reaches(const Object& object) const;
    // Whether keys may lead to this control: it can be used, and lies in the window or can be scrolled there.
    static bool CanHave(const Selectable& control);
    // The nearest control that can be used in that direction from this one; missing when there is none.
    static Handle<Selectable> Next(const Selectable& from, FocusWay way);

    // Whether the player moves it by keys, so that it should be seen.
    bool IsShown() const { return isShown_; }

    void Take(const InputEvent& event);
    void PointerPressed(Handle<Object> target);

    // For scopes that come and go.
    void Enter(FocusScope& scope);
    void Leave(FocusScope& scope);

private:
    struct OpenScope {
        Handle<FocusScope> Scope;
        // What gets the focus when it goes.
        Handle<Object> Before;
    };

    void PressKey(const InputEvent& key);
    void MoveTo(Handle<Object> object);
    // The box right above an object that keeps all keys from it; null when there is none.
    OpenScope* FindHolder(const Object& object);

    Handle<Object> selected_;
    // The topmost last.
    std::vector<OpenScope> scopes_;
    bool isShown_ = false;
};

} // namespace platform
