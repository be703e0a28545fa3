#pragma once

#include "platform/ui/PointerEvents.h"

#include <array>
#include <vector>

namespace platform {

class UserInterface;

// Turns the movements and buttons of mouse and finger into the events of PointerEvents.h.
class Pointer {
public:
    explicit Pointer(UserInterface& ui) : ui_(ui) {}

    void Take(const InputEvent& event);
    // Once a frame: things may have moved under the pointer.
    void Refresh();

    // The state of the left button and of what the pointer is over.
    const PointerRecord& Record() const { return presses_[0].Record; }
    bool IsOver(const Object& object) const;

private:
    struct Press {
        PointerRecord Record;
        bool IsHeld = false;
        // The object that would take a drag; its drag has begun when the record has it as dragged.
        Handle<Object> Dragger;
        double LastClickTime = -1;
        Handle<Object> LastClicked;
    };

    Press& PressOf(PointerButton button) { return presses_[std::size_t(button)]; }
    void MoveTo(Vector2 position);
    void PressDown(PointerButton button);
    void LetGo(PointerButton button);
    void Turn(Vector2 notches);
    void Drag(Press& press);
    void BeginDrag(Press& press);
    void Click(Press& press);
    void Hover(Handle<Object> target);
    void CancelAll();

    UserInterface& ui_;
    // One for each button.
    std::array<Press, 3> presses_{};
    // From the innermost to the root.
    std::vector<Handle<Object>> entered_;
    Vector2 position_{-1, -1};
    std::int64_t finger_ = -1;
    bool wasOn_ = true;
};

} // namespace platform
