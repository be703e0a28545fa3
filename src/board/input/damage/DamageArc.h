#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

// One arc over the table, from who deals damage to who takes it.
class DamageArc : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // What it is made of; the tip points down.
    platform::Handle<platform::Object> dot, tip;

    void Draw(platform::Vector3 from, platform::Vector3 to);
};

} // namespace quelt
