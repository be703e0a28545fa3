/*
 * Keeps a stack of input modes and wraps each change to it in a deferred animation. When its turn
 * comes, the change alters the stack first and then returns the steps of the modes concerned as a
 * sequence. So what a change finds on top is decided in its turn, not when it was asked for.
 */
#include "uikit/input/InputModeManagerV2.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "uikit/anim/Animations.h"

namespace quelt {

using zub::ZubLogger;
using This = InputModeManagerV2;

AnimPtr InputModeManagerV2::InTurn(std::function<AnimPtr(InputModeManagerV2&)> change) {
    // Holds the manager weakly through self_, which dies with it. The lock then fails, and the
    // change becomes an empty animation.
    return Animations::Defer([weak = std::weak_ptr(self_), change = std::move(change)] {
        const auto self = weak.lock();
        return self ? change(**self) : Animations::Empty();
    });
}

AnimPtr InputModeManagerV2::Log(std::string desc) {
    return InTurn([desc](This& self) {
        self.LogStack(desc);
        return Animations::Empty();
    });
}

InputModePtr InputModeManagerV2::Take() {
    if (stack_.empty()) throw zub::InvalidOperationError("There is no input mode to leave");
    InputModePtr top = std::move(stack_.back());
    stack_.pop_back();
    return top;
}

AnimPtr InputModeManagerV2::Push(InputModePtr newtop) {
    // Logs the stack as it is at the call; the "Pushed" entry follows in turn, after the steps.
    LogStack("Pushing");
    return InTurn([newtop](This& self) {
        const InputModePtr before = self.TopInputMode();
        self.stack_.push_back(newtop);
        return Animations::Sequential({before ? before->Deactivate() : Animations::Empty(), newtop->OnEnter(),
                                       newtop->Activate(), self.Log("Pushed")});
    });
}

AnimPtr InputModeManagerV2::Pop() {
    LogStack("Popping");
    const AnimPtr pop = InTurn([](This& self) {
        // The order matters: after Take the top is the mode beneath. With A below B, B is
        // deactivated and left, then A is activated.
        const InputModePtr left = self.Take(), top = self.TopInputMode();
        return Animations::Sequential({left->Deactivate(), left->OnExit(),
                                       top ? top->Activate() : Animations::Empty(), self.Log("Popped")});
    });
    return Animations::DebugLog(pop, "InputManagerPop");
}

AnimPtr InputModeManagerV2::ReplaceTop(InputModePtr newtop) {
    return InTurn([newtop](This& self) {
        const InputModePtr before = self.Take();
        self.stack_.push_back(newtop);
        return Animations::Sequential({before->Deactivate(), newtop->Activate()});
    });
}

AnimPtr InputModeManagerV2::Reset(InputModePtr newtop) {
    LogStack("Reset");
    return InTurn([newtop](This& self) {
        std::vector<AnimPtr> steps;
        // Empties the stack from the top down before any of the collected steps plays. Each mode
        // gets both steps, also those that were not on top.
        while (!self.stack_.empty()) {
            const InputModePtr left = self.Take();
            steps.push_back(left->Deactivate());
            steps.push_back(left->OnExit());
        }
        // Push defers again and finds the stack empty in its turn, so no mode is deactivated twice
        // by it. With A below B, a reset to C leaves B, then A, then enters and activates C.
        steps.push_back(self.Push(newtop));
        steps.push_back(self.Log("Resetted"));
        return Animations::Sequential(std::move(steps));
    });
}

void InputModeManagerV2::LogStack(std::string_view desc) const {
    std::string names;
    // With A below B, the word "Pushed" gives "Pushed [B,A]".
    for (auto mode = stack_.rbegin(); mode != stack_.rend(); ++mode)
        names += (names.empty() ? "" : ",") + (*mode)->Name();
    ZubLogger::Log(zub::Format("{0} [{1}]", desc, names));
}

} // namespace quelt
