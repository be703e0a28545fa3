#pragma once

#include "campaign/tutorial/TutorialScript.h"

#include <deque>
#include <memory>

namespace quelt {

// Plays a script on a board, step by step. Make it with make_shared: what waits on the board keeps it.
class TutorialController : public std::enable_shared_from_this<TutorialController> {
public:
    void Start(IBbView& view, TutorialScript& script, std::function<void()> onFinish);
    void AddStep(TutorialScript::StepAction step) { steps_.push_back(std::move(step)); }
    void NextStep();

private:
    IBbView* view_ = nullptr;
    std::function<void()> onTutorialFinish_;
    std::deque<TutorialScript::StepAction> steps_;
};

} // namespace quelt
