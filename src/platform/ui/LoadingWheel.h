#pragma once

#include "platform/ui/Graphic.h"

namespace platform {

// A sun whose brightest ray moves round while something is on its way.
class LoadingWheel : public Graphic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void Draw(const DrawContext& context) override;
};

} // namespace platform
