#pragma once

#include "campaign/tutorial/TutorialScript.h"

#include <memory>

namespace quelt {

// Goal, cards, champions, blocks, turns.
class Tutorial1Script : public TutorialScript {
public:
    std::vector<StepAction> GetSteps(IBbView& view) override;
    InitBattleboard Init(IBbView& view) override;
};

// Events during an attack.
class Tutorial2Script : public TutorialScript {
public:
    std::vector<StepAction> GetSteps(IBbView& view) override;
    InitBattleboard Init(IBbView& view) override;
};

// Targets, plays in the opponent's turn, choices, victory.
class Tutorial3Script : public TutorialScript {
public:
    std::vector<StepAction> GetSteps(IBbView& view) override;
    InitBattleboard Init(IBbView& view) override;
};

// Loyalty, and how champions are removed.
class Tutorial4Script : public TutorialScript {
public:
    std::vector<StepAction> GetSteps(IBbView& view) override;
    InitBattleboard Init(IBbView& view) override;
};

// Several blockers against one attacker.
class Tutorial5Script : public TutorialScript {
public:
    std::vector<StepAction> GetSteps(IBbView& view) override;
    InitBattleboard Init(IBbView& view) override;
};

namespace TutorialUtils {

constexpr int TUTORIALS_COUNT = 5;

// From 1 on. Throws for any other number.
std::unique_ptr<TutorialScript> GetTutorialScriptByNumber(int number);

} // namespace TutorialUtils

} // namespace quelt
