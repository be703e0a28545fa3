#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

class ZubBaseScroller;
class ZubCardSystem;

// Where clicks, keys and drops lead cards: to one zone of the table.
class CardRoute : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Only for Draw.
    platform::Handle<ZubBaseScroller> From;
    platform::Handle<ZubBaseScroller> To;

    // A card that lies there already stays.
    void Send(platform::Handle<platform::Object> card);
    // The last card of the zone where this begins.
    void Draw();

private:
    void Queue(std::function<platform::Handle<platform::Object>()> choose);
};

} // namespace quelt
