#pragma once

#include "campaign/tutorial/view/IBbView.h"

#include <functional>
#include <vector>

namespace quelt {

class TutorialStep;

// A tutorial: a board to begin with, and steps of which each ends when the player has done what it asks for.
class TutorialScript {
public:
    using StepAction = std::function<void(TutorialStep&)>;

    virtual ~TutorialScript() = default;

    virtual std::vector<StepAction> GetSteps(IBbView& view) = 0;
    // Makes the cards of the beginning, too.
    virtual InitBattleboard Init(IBbView& view) = 0;
};

} // namespace quelt
