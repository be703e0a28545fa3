#pragma once

#include "uikit/anim/IZubAnim.h"

#include <string>

namespace quelt {

// What the player may do at a time: which objects answer, which panels are seen. Screens keep their modes on
// a stack. Each step is an animation that performs it when its turn comes.
class IZubInputMode {
public:
    virtual ~IZubInputMode() = default;
    virtual const std::string& Name() const = 0;
    // Once, when the mode comes onto the stack.
    virtual AnimPtr OnEnter() = 0;
    // Each time it becomes the top of the stack, and each time it is no longer.
    virtual AnimPtr Activate() = 0;
    virtual AnimPtr Deactivate() = 0;
    // Once, when it leaves the stack.
    virtual AnimPtr OnExit() = 0;
};
using InputModePtr = std::shared_ptr<IZubInputMode>;

// A mode of given steps. It hands out the same animations each time.
class SimpleInputMode : public IZubInputMode {
public:
    struct Steps {
        AnimPtr OnActivate, OnDeactivate, OnEnter, OnExit;
    };
    SimpleInputMode(std::string name, Steps steps) : name_(std::move(name)), steps_(std::move(steps)) {}

    const std::string& Name() const override { return name_; }
    AnimPtr OnEnter() override { return steps_.OnEnter; }
    AnimPtr Activate() override { return steps_.OnActivate; }
    AnimPtr Deactivate() override { return steps_.OnDeactivate; }
    AnimPtr OnExit() override { return steps_.OnExit; }

private:
    std::string name_;
    Steps steps_;
};

} // namespace quelt
