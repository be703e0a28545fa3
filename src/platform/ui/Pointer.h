#pragma once

#include "platform/ui/PointerEvents.h"

#include <vector>

namespace platform {

class Scene;
class UserInterface;

// Turns the movements and buttons of mouse and finger into the events of PointerEvents.h. It alone knows what
// is pressed, dragged and carried, and sees to it that everything which begins also ends.
//
// One button counts at a time: while it is held, the others do nothing.
class Pointer {
public:
    explicit Pointer(UserInterface& ui) : ui_(ui) {}

    void Take(const InputEvent& event);
    // Once a frame: things may have moved under the pointer, or gone.
    void Refresh();

    // The press, and what the pointer is over.
    const PointerRecord& Record() const { return record_; }
    bool IsOver(const Object& object) const;
    // The press that this object has taken, as long as it is held. Else null.
    PointerRecord* PressOn(const Object& object);

    // The press goes on as if it had begun on what lies there now: for covers that open when somebody drags.
    void PressAnew();

    // The drag moves the dragged object, until it ends at the latest. Others who would move it leave it
    // alone.
    static void Carry(bool isCarrying = true);
    static bool Carries(const Object& object);

private:
    void MoveTo(Vector2 position);
    void PressDown(PointerButton button);
    void Press(PointerButton button);
    void LetGo(PointerButton button);
    void Turn(Vector2 notches);
    void Hover(Handle<Object> target);

    bool IsDragging() const { return !followers_.empty(); }
    // Far enough for a drag.
    bool IsPulled() const;
    // True when somebody new follows the drag.
    bool GatherFollowers();
    void Drag();
    void Click();
    // The last click has led to another screen, has closed its box, or has made its button disappear.
    bool HasClickedAway() const;
    // The second half of a double click whose first half did so.
    bool IsMeantForWhatWasThere() const;
    // Ends what can't go on because its object is hidden or gone.
    void DropWhatIsGone();
    void CancelPress();
    void Cancel();
    void Forget();

    UserInterface& ui_;
    PointerRecord record_;
    bool isHeld_ = false;
    // The object that would take a drag; its drag has begun when the record has it as dragged.
    Handle<Object> dragger_;
    // Those who have been told that the drag has begun.
    std::vector<DragFollowerLink> followers_;
    bool isCarrying_ = false;

    double lastClickTime_ = -1;
    Vector2 lastClickPosition_;
    Handle<Object> lastClicked_;
    Handle<Scene> lastClickedScene_;
    // The box in which it was, if any.
    Handle<Object> lastClickedBox_;
    bool wasInBox_ = false;
    // Empty when it was no button.
    std::string lastButtonsName_;
    // When input was last switched on: screens do so when they have come.
    double onSince_ = -1;
    // From the innermost to the root.
    std::vector<Handle<Object>> entered_;
    Vector2 position_{-1, -1};
    std::int64_t finger_ = -1;
    bool wasOn_ = true;
};

} // namespace platform
