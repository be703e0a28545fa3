#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/LayoutSource.h"

namespace platform {

// Tells the layout what its object should measure, instead of what the content says. Negative sizes say
// nothing.
class LayoutElement : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float MinWidth = -1;
    float MinHeight = -1;
    float PreferredWidth = -1;
    float PreferredHeight = -1;
    // Content that wants more gets no more.
    float MaxHeight = -1;
    float FlexibleWidth = -1;
    float FlexibleHeight = -1;
    // The object keeps its own place in the group.
    bool IsIgnored = false;

    LayoutSize Override(LayoutSize size, LayoutAxis axis) const;

protected:
    bool NeedsBox() const override { return true; }
};

} // namespace platform
