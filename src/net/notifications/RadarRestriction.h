#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

// Keeps the messages of the radar away from the scene that it stands in.
class RadarRestriction : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    virtual bool AllowRadarMessage() { return false; }
};

class BattleboardRadarRestriction : public RadarRestriction {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    bool AllowRadarMessage() override;
};

// Only drafts against the clock want to be left alone.
class DraftRadarRestriction : public RadarRestriction {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    bool realtime = false;

    bool AllowRadarMessage() override { return !realtime; }
};

} // namespace quelt
