/*
 * Declares the component behind ILeaderboardsNetController, so that boards and pages can be asked
 * for without knowing how the requests are sent. It has no data fields of its own, so requests
 * share no state here.
 */
#pragma once

#include "platform/core/scene/Component.h"
#include "screens/social/ILeaderboardsNetController.h"

namespace quelt {

// Stands where no view hides it: hidden components get no answers.
class LeaderboardsNetController : public platform::Component, public ILeaderboardsNetController {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void FetchAllLeaderboards(const std::string& path,
                              std::function<void(const JsonLeaderboardRoot&)> onReceived) override;
    void FetchLeaderboardsAtUrl(const std::string& path, int firstRow, int pageSize,
                                std::function<void(const JsonLeaderboardsAtUrlRoot&)> onReceived) override;
};

} // namespace quelt
