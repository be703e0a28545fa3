#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace platform {
class ScrollBar;
class ScrollView;
} // namespace platform

namespace quelt {

// Stands on a scroll view and puts it back to its upper right end each time it appears.
class ScrollBarReseter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

protected:
    void OnWake() override;
    void OnEnabled() override { StartRoutine(Reset()); }

private:
    zub::Routine Reset();

    platform::Handle<platform::ScrollView> scrollRect;
    std::vector<platform::Handle<platform::ScrollBar>> scrollbars;
};

} // namespace quelt
