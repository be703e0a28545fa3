#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

// Shows an object or switches a component on while a stored flag is set, or while it is not.
class PrefEnabler : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string pref;
    bool enableIfPrefSet = true;
    // Either may be missing.
    platform::Handle<platform::Object> target;
    platform::Handle<platform::Component> targetBehavior;

protected:
    void OnStart() override;
};

} // namespace quelt
