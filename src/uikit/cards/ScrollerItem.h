#pragma once

#include "platform/core/scene/Component.h"

#include <map>
#include <string>

namespace quelt {

// On a card: remembers its index in each zone, and tells when it comes into view or leaves it.
class ScrollerItem : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Raised at every SetVisible, also when nothing changes.
    platform::Event<> onVisible;
    platform::Event<> onInvisible;

    bool IsVisible() const { return isVisible_; }
    void SetVisible(bool inView);
    void SetPosition(const std::string& scrollerName, int index) { _positionsHistory[scrollerName] = index; }
    // -1 when it was never there.
    int GetIndexForScroller(const std::string& scrollerName) const;

private:
    std::map<std::string, int> _positionsHistory;
    bool isVisible_ = false;
};

} // namespace quelt
