/*
 * Turns the stream of input events into a state that can be asked at any time: what is held, what
 * went down in this frame, and where pointer and touches are. BeginFrame has to run before the
 * events of a frame are taken, as it clears what counts for one frame only. Objects behind an open
 * box are given an Input that stays silent.
 */
#include "platform/ui/Input.h"

#include "platform/ui/Focus.h"
#include "platform/ui/UserInterface.h"

#include <algorithm>

namespace platform {

const Input& Input::Current() {
    return UserInterface::Current().Keys();
}

const Input& Input::KeysFor(const Object& object) {
    // Shared by all callers and never fed an event, so no key is ever held or down in it.
    static const Input silent;
    return UserInterface::Current().Focus().Reaches(object) ? Current() : silent;
}

void Input::UseUp() {
    const auto isModifier = [](Key key) {
        return key == Key::LeftShift || key == Key::RightShift || key == Key::LeftControl ||
               key == Key::RightControl || key == Key::LeftAlt || key == Key::RightAlt;
    };
    // Modifiers stay held, so Shift still counts for a Tab that follows. The other keys count
    // again only after a new press, because Take ignores repeats.
    std::erase_if(held_, [&](Key key) { return !isModifier(key); });
    down_.clear();
}

float Input::HorizontalAxis() const {
    bool isLeft = IsHeld(Key::Left) || IsHeld(Key('a')), isRight = IsHeld(Key::Right) || IsHeld(Key('d'));
    // Both directions together cancel out to 0; an arrow and its letter together count once.
    return float(isRight) - float(isLeft);
}

void Input::BeginFrame() {
    down_.clear();
    buttonsDown_.clear();
    wheel_ = {};
    // Ended touches have been visible for a frame and go now. This must come before the next step,
    // which would otherwise turn them into resting ones that stay.
    std::erase_if(touches_, [](const Touch& touch) { return touch.State == Touch::Phase::Ended; });
    for (Touch& touch : touches_) touch.State = Touch::Phase::Resting;
}

void Input::Take(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    switch (event.What) {
    case Kind::KeyPressed:
        if (event.IsRepeated) break;
        held_.insert(event.Key);
        down_.insert(event.Key);
        break;
    case Kind::KeyReleased:
        // The key stays in down_, so a press and release within one frame is still noticed.
        held_.erase(event.Key);
        break;
    case Kind::PointerMoved:
        pointer_ = event.Position;
        break;
    case Kind::PointerPressed:
        pointer_ = event.Position;
        buttons_.insert(event.Button);
        buttonsDown_.insert(event.Button);
        break;
    case Kind::PointerReleased:
        pointer_ = event.Position;
        buttons_.erase(event.Button);
        break;
    case Kind::Wheel:
        // Added up, as several wheel events can come in one frame.
        wheel_ += event.Wheel;
        break;
    case Kind::TouchBegan:
    case Kind::TouchMoved:
    case Kind::TouchEnded:
        TakeTouch(event);
        break;
    case Kind::FocusGained:
        hasFocus_ = true;
        break;
    case Kind::FocusLost:
        // Their releases go to another window.
        hasFocus_ = false;
        held_.clear();
        break;
    default:
        break;
    }
}

Touch* Input::Find(std::int64_t finger) {
    auto found = std::find_if(touches_.begin(), touches_.end(),
                              [finger](const Touch& touch) { return touch.Finger == finger; });
    return found == touches_.end() ? nullptr : &*found;
}

void Input::TakeTouch(const InputEvent& event) {
    Touch* touch = Find(event.Finger);
    if (!touch) {
        // A finger becomes known only by its beginning. Without HasMultiTouch a second one is
        // ignored, also while an ended touch still waits for BeginFrame.
        if (event.What != InputEvent::Kind::TouchBegan || (!HasMultiTouch && !touches_.empty())) return;
        touches_.push_back({event.Finger, Touch::Phase::Began, event.Position});
        return;
    }
    touch->Position = event.Position;
    if (event.What == InputEvent::Kind::TouchEnded) touch->State = Touch::Phase::Ended;
    // A touch that moves in its first frame stays Began with the new position, so its start is not
    // missed.
    if (event.What == InputEvent::Kind::TouchMoved && touch->State != Touch::Phase::Began)
        touch->State = Touch::Phase::Moved;
}

} // namespace platform
