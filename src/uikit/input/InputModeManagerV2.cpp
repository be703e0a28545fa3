#include "uikit/input/InputModeManagerV2.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "uikit/anim/Animations.h"

namespace quelt {

using zub::ZubLogger;

AnimPtr InputModeManagerV2::Log(std::string desc) const {
    return Animations::Action([this, desc] { LogStack(desc); });
}

InputModePtr InputModeManagerV2::Take() {
    if (stack_.empty()) throw zub::InvalidOperationError("There is no input mode to leave");
    InputModePtr top = std::move(stack_.back());
    stack_.pop_back();
    return top;
}

AnimPtr InputModeManagerV2::Push(InputModePtr newtop) {
    LogStack("Pushing");
    return Animations::Defer([this, newtop] {
        const InputModePtr before = TopInputMode();
        stack_.push_back(newtop);
        return Animations::Sequential({before ? before->Deactivate() : Animations::Empty(), newtop->OnEnter(),
                                       newtop->Activate(), Log("Pushed")});
    });
}

AnimPtr InputModeManagerV2::Pop() {
    LogStack("Popping");
    const AnimPtr pop = Animations::Defer([this] {
        const InputModePtr left = Take(), top = TopInputMode();
        return Animations::Sequential(
            {left->Deactivate(), left->OnExit(), top ? top->Activate() : Animations::Empty(), Log("Popped")});
    });
    return Animations::DebugLog(pop, "InputManagerPop");
}

AnimPtr InputModeManagerV2::ReplaceTop(InputModePtr newtop) {
    return Animations::Defer([this, newtop] {
        const InputModePtr before = Take();
        stack_.push_back(newtop);
        return Animations::Sequential({before->Deactivate(), newtop->Activate()});
    });
}

AnimPtr InputModeManagerV2::Reset(InputModePtr newtop) {
    LogStack("Reset");
    return Animations::Defer([this, newtop] {
        std::vector<AnimPtr> steps;
        while (!stack_.empty()) {
            const InputModePtr left = Take();
            steps.push_back(left->Deactivate());
            steps.push_back(left->OnExit());
        }
        steps.push_back(Push(newtop));
        steps.push_back(Log("Resetted"));
        return Animations::Sequential(std::move(steps));
    });
}

void InputModeManagerV2::LogStack(std::string_view desc) const {
    std::string names;
    for (auto mode = stack_.rbegin(); mode != stack_.rend(); ++mode)
        names += (names.empty() ? "" : ",") + (*mode)->Name();
    ZubLogger::Log(zub::Format("{0} [{1}]", desc, names));
}

} // namespace quelt
