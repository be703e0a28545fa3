#pragma once

#include "engine/effects/CardProcessRequest.h"
#include "engine/effects/TargetSelector.h"
#include "foundation/Members.h"

#include <memory>
#include <string_view>
#include <vector>

namespace QueltServerCore {

class Condition;
using ConditionPtr = std::shared_ptr<const Condition>;

// A yes-or-no test on the game, for a card or none. Here: met when every nested condition is.
class Condition : public zub::Bindable {
public:
    // The factory by condition name; throws "Can't find type {0} of Condition".
    static std::shared_ptr<Condition> GetInstance(std::string_view type);

    TargetSelectorPtr TargetSelector; // what a counting condition looks at
    std::vector<ConditionPtr> Conditions;

    virtual bool IsMet(const CardProcessRequest& request) const;
    // A copy as abilities and effects take when they are copied. Mostly the condition itself, since nothing
    // changes it.
    virtual ConditionPtr Clone(const ConditionPtr& self) const { return self; }

    const zub::MemberTable& GetMembers() const override;
};

bool AllMet(const std::vector<ConditionPtr>& conditions, const CardProcessRequest& request);

} // namespace QueltServerCore
