#pragma once

#include "uikit/input/IZubInputMode.h"

#include <functional>
#include <string_view>
#include <vector>

namespace quelt {

// A stack of input modes. Each change is an animation: nothing happens until it has been queued and its turn
// has come, so that a change takes effect only after everything that was queued before it. When the manager
// has gone by then, nothing happens at all.
class InputModeManagerV2 {
public:
    InputModeManagerV2() = default;
    InputModeManagerV2(const InputModeManagerV2&) = delete;
    InputModeManagerV2& operator=(const InputModeManagerV2&) = delete;

    // Null when the stack is empty.
    InputModePtr TopInputMode() const { return stack_.empty() ? nullptr : stack_.back(); }

    AnimPtr Push(InputModePtr newtop);
    // Fails in its turn when the stack is empty; so does ReplaceTop.
    AnimPtr Pop();
    // The old mode is not left and the new one not entered: they only change places.
    AnimPtr ReplaceTop(InputModePtr newtop);
    // Leaves only this mode.
    AnimPtr Reset(InputModePtr newtop);
    // The names from the top down, after a word that says why.
    void LogStack(std::string_view desc) const;

private:
    InputModePtr Take();
    AnimPtr InTurn(std::function<AnimPtr(InputModeManagerV2&)> change);
    AnimPtr Log(std::string desc);

    std::vector<InputModePtr> stack_;
    // Known to the changes that wait.
    std::shared_ptr<InputModeManagerV2*> self_ = std::make_shared<InputModeManagerV2*>(this);
};

} // namespace quelt
