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
    // Called once, when all members are read.
    virtual void Complete() {}
    // What a copy of the ability or effect that holds it gets. Nothing changes a condition, so mostly this is
    // the same object.
    static ConditionPtr Clone(const ConditionPtr& condition);

    const zub::MemberTable& GetMembers() const override;

protected:
    // A copy where it may differ from the condition, itself or in what is nested; null for all others.
    virtual std::shared_ptr<Condition> Copy() const { return nullptr; }
};

// Card filters as a condition on the card itself. The loader fills the filters from their text.
class CardFilterCondition : public Condition {
public:
    CardFilters Filters;

    bool IsMet(const CardProcessRequest& request) const override;
};

bool AllMet(const std::vector<ConditionPtr>& conditions, const CardProcessRequest& request);

} // namespace QueltServerCore
