#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

// Shows the version on a label.
class ZubVersionNumberDisplay : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Any component with a member "text".
    platform::Handle<platform::Component> text;

protected:
    void OnStart() override;
};

} // namespace quelt
