#pragma once

#include "platform/core/scene/Object.h"

namespace quelt {

// Gives its object a place among its siblings: later ones are drawn on top.
class SiblingIndex : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int index = 0;

protected:
    void OnWake() override { Owner().SetSiblingIndex(index); }
};

} // namespace quelt
