#pragma once

#include "platform/core/scene/Handle.h"
#include "screens/social/ILeaderboardsNetController.h"
#include "screens/social/ILeaderboardsScreenView.h"

namespace quelt {

// Pages through the boards that the server names.
class LeaderboardsScreenController {
public:
    static constexpr const char* ARENA_URL = "/Profiles/ArenaLeaderboardList";
    static constexpr const char* MONTHLY_URL = "/Profiles/LeaderboardList";
    static constexpr int PageSize = 10;

    // The player's own rows are told by his id.
    void Startup(ILeaderboardsScreenView& view, ILeaderboardsNetController& net, LeaderboardType type,
                 std::string playerId);
    void SetLeaderboardRoot(const JsonLeaderboardRoot& root);

private:
    void CreateButtons(const std::vector<JsonLeaderboard>& boards);
    void SelectBoard(std::size_t index);
    void GoToPage(int page);
    void SetEntries(const JsonLeaderboardsAtUrlRoot& page);
    LeaderboardEntryModel CreateEntry(const JsonLeaderboardPlayer& row) const;
    void SetViewScreen(bool isLoading);

    platform::Handle<ILeaderboardsScreenView> view_;
    platform::Handle<ILeaderboardsNetController> net_;
    LeaderboardsContent content_;
    std::string playerId_;
    int page_ = 0;
};

} // namespace quelt
