#pragma once

#include "screens/social/LeaderboardRecords.h"

#include <functional>

namespace quelt {

// Asks for leaderboards until there is an answer.
class ILeaderboardsNetController {
public:
    virtual ~ILeaderboardsNetController() = default;
    virtual void FetchAllLeaderboards(const std::string& path,
                                      std::function<void(const JsonLeaderboardRoot&)> onReceived) = 0;
    // So many rows, the first one being 0.
    virtual void FetchLeaderboardsAtUrl(const std::string& path, int firstRow, int pageSize,
                                        std::function<void(const JsonLeaderboardsAtUrlRoot&)> onReceived) = 0;
};

} // namespace quelt
