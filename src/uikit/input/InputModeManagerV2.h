#pragma once

#include "uikit/input/IZubInputMode.h"

#include <string_view>
#include <vector>

namespace quelt {

// A stack of input modes. Each change is an animation: nothing happens until it has been queued and its turn
// has come, so that a change takes effect only after everything that was queued before it.
//
// The manager must outlive the changes that it hands out.
class InputModeManagerV2 {
public:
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
    AnimPtr Log(std::string desc) const;

    std::vector<InputModePtr> stack_;
};

} // namespace quelt
