#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class Label;
class Panel;
} // namespace platform

namespace quelt {

struct LeaderboardEntryModel;

class LeaderboardsEntryView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Panel> ground;
    platform::Handle<platform::Label> rank;
    // Behind the rank, the first place's first.
    std::vector<platform::Handle<platform::Object>> medals;
    // The first one has the name.
    std::vector<platform::Handle<platform::Label>> CollumnsTxt;

    void Show(const LeaderboardEntryModel& entry);
};

} // namespace quelt
