#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace quelt {

// Two kinds of boards, each on a screen of its own.
enum class LeaderboardType { Arena, Monthly };

struct LeaderboardBtnModel {
    std::string Title;
    std::function<void()> ClickHandle;
    std::string Url;

    bool operator==(const LeaderboardBtnModel& other) const { return Title == other.Title; }
};

struct LeaderboardEntryModel {
    // The first one is the rank with the name: "1. Ysolde".
    std::vector<std::string> columns;
    // The same apart.
    std::string Rank;
    std::string Name;
    // The player's own.
    bool IsMine = false;

    bool operator==(const LeaderboardEntryModel& other) const { return columns == other.columns; }
};

// All that a screen of leaderboards shows at one time.
struct LeaderboardsContent {
    std::vector<LeaderboardEntryModel> Entries;
    std::vector<LeaderboardBtnModel> Btns;
    bool HasRightBtn = false, HasLeftBtn = false;
    std::function<void()> OnRightBtnClick, OnLeftBtnClick, OnLeaderboardSwitchClick;
    LeaderboardType Type = LeaderboardType::Monthly;
    std::vector<std::string> columnNames;
    std::string UpdateAgo;
    // None without boards.
    std::optional<std::size_t> ClickedBtn;
    bool IsBtnsEnabled = false;
    bool IsLoadingIndicatorActive = false;
};

class ILeaderboardsScreenView {
public:
    virtual ~ILeaderboardsScreenView() = default;
    virtual void SetScreen(const LeaderboardsContent& content) = 0;
};

} // namespace quelt
