#include "campaign/tutorial/TutorialController.h"

#include "campaign/tutorial/TutorialStep.h"

namespace quelt {

void TutorialController::Start(IBbView& view, TutorialScript& script, std::function<void()> onFinish) {
    view_ = &view;
    onTutorialFinish_ = std::move(onFinish);
    view.Init(script.Init(view));
    for (TutorialScript::StepAction& step : script.GetSteps(view)) AddStep(std::move(step));
    view.WaitForAnimation([self = shared_from_this()] { self->NextStep(); });
}

void TutorialController::NextStep() {
    if (steps_.empty()) return onTutorialFinish_();
    const TutorialScript::StepAction action = std::move(steps_.front());
    steps_.pop_front();
    TutorialStep([self = shared_from_this()] { self->NextStep(); }, *view_).Run(action);
}

} // namespace quelt
