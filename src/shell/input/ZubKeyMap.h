#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/KeyNames.h"

#include <vector>

namespace quelt {

struct KeyMapItem : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Key key = platform::Key::None;
    platform::Event<> action;
};

// Single keys that do something on a screen; one in a frame.
class ZubKeyMap : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<KeyMapItem> inputKeyItems;

protected:
    void OnFrame() override;
};

} // namespace quelt
