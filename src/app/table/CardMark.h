#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"

namespace quelt {

// Shows on cards what role they have.
class CardMark : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Color Halo = platform::Transparent;
    // Of the whole card.
    platform::Color Tint = platform::White;

    void Mark(platform::Handle<platform::Object> card);
};

} // namespace quelt
