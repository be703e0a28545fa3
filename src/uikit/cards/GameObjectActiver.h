#pragma once

#include "platform/core/scene/Component.h"

#include <optional>
#include <string>
#include <vector>

namespace quelt {

// Objects that are shown only under a condition.
class ConditionalActiverItem : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string condition;
    // Else they are shown under any other condition.
    bool isTrue = true;
    // When its last object is shown, further items stay as they are.
    bool stopOnActivate = false;
    std::vector<platform::Handle<platform::Object>> objects;

    bool ConditionResult(const std::optional<std::string>& current) const;
};

// Switches a set of objects and components on and off together.
class GameObjectActiver : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<platform::Handle<platform::Object>> list;
    std::vector<platform::Handle<platform::Component>> behaviours;
    // All is switched off as the scene starts.
    bool DeactivateOnWake = true;
    std::optional<std::string> condition;
    std::vector<ConditionalActiverItem> conditionalItems;

    void SetListActive(bool on);
    // The condition holds from then on.
    void ActivateCondition(std::optional<std::string> current, bool on);
    // Any of the objects is, whatever their parents are.
    bool IsListActive() const;
    void Toggle() { SetListActive(!IsListActive()); }

protected:
    void OnStart() override;
};

} // namespace quelt
