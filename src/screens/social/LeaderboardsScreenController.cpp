/*
 * Runs a leaderboards screen of either kind. Startup asks for the boards, SetLeaderboardRoot makes
 * a button for each usable one and selects the first, and from there GoToPage and SetEntries load
 * and show one page at a time. They all change the one content_, which SetViewScreen passes on
 * whole, so whatever a step leaves alone is shown again. The buttons are marked as disabled while
 * a request runs.
 */
#include "screens/social/LeaderboardsScreenController.h"

#include "foundation/Format.h"
#include "foundation/Logging.h"
#include "screens/social/LeaderboardsScreenStart.h"
#include "shell/nav/Nav2Manager.h"

namespace quelt {

namespace {

std::string timeText(int seconds) {
    // 119 still gives "119 seconds ago" and 120 gives "2 minutes ago", so "1 minutes" never
    // appears. Minutes are cut, not rounded: 179 seconds are 2.
    constexpr int mostSeconds = 119;
    return seconds > mostSeconds ? zub::Format("Last Rank Calculation: {0} minutes ago", seconds / 60)
                                 : zub::Format("Last Rank Calculation: {0} seconds ago", seconds);
}

// Requests carry the session along, so they go to the game server and nowhere else.
bool isPath(const std::string& url) {
    // Accepts "/boards/1", but neither an empty text nor "//host/x", as two slashes begin a host
    // name. Without a leading slash the text could run on into the server's own host name.
    return url.starts_with('/') && !url.starts_with("//");
}

} // namespace

void LeaderboardsScreenController::Startup(ILeaderboardsScreenView& view, ILeaderboardsNetController& net,
                                           LeaderboardType type, std::string playerId) {
    playerId_ = std::move(playerId);
    view_ = view;
    net_ = net;
    const bool isArena = type == LeaderboardType::Arena;
    content_ = {};
    content_.Type = type;
    content_.columnNames = isArena ? std::vector<std::string>{"Name", "Wins", "Best Streak"}
                                   : std::vector<std::string>{"Name", "Level"};
    content_.OnRightBtnClick = [this] { GoToPage(page_ + 1); };
    content_.OnLeftBtnClick = [this] { GoToPage(page_ - 1); };
    content_.OnLeaderboardSwitchClick = [isArena] {
        Nav2Manager::Instance()->SetupPop(1);
        LeaderboardsScreenStart::Open(isArena ? LeaderboardType::Monthly : LeaderboardType::Arena);
    };
    SetViewScreen(true);
    net_->FetchAllLeaderboards(isArena ? ARENA_URL : MONTHLY_URL,
                               [this](const JsonLeaderboardRoot& root) { SetLeaderboardRoot(root); });
}

void LeaderboardsScreenController::SetLeaderboardRoot(const JsonLeaderboardRoot& root) {
    CreateButtons(root.Leaderboards);
    // Without a usable board ClickedBtn stays empty, and GoToPage, which reads it, must not be
    // reached.
    if (content_.Btns.empty()) return SetViewScreen(false);
    SelectBoard(0);
}

void LeaderboardsScreenController::CreateButtons(const std::vector<JsonLeaderboard>& boards) {
    content_.Btns.clear();
    for (const JsonLeaderboard& board : boards) {
        // The index is taken before the button is added, so it is the button's own place. Refused
        // boards do not count: if the second of three is refused, the third gets index 1.
        if (isPath(board.Url))
            content_.Btns.push_back(
                {board.Title, [this, index = content_.Btns.size()] { SelectBoard(index); }, board.Url});
        else
            zub::ZubLogger::LogWarning("The leaderboard {0} has an address that is none: {1}", board.Title,
                                       board.Url);
    }
}

void LeaderboardsScreenController::SelectBoard(std::size_t index) {
    content_.ClickedBtn = index;
    GoToPage(0);
}

void LeaderboardsScreenController::GoToPage(int page) {
    page_ = page;
    SetViewScreen(true);
    // Rows count from 0, so page 2 begins at row 2 * PageSize. The old entries stay in content_
    // until SetEntries replaces them.
    net_->FetchLeaderboardsAtUrl(content_.Btns.at(*content_.ClickedBtn).Url, page * PageSize, PageSize,
                                 [this](const JsonLeaderboardsAtUrlRoot& rows) { SetEntries(rows); });
}

void LeaderboardsScreenController::SetEntries(const JsonLeaderboardsAtUrlRoot& page) {
    content_.UpdateAgo = timeText(page.UpdateAgo);
    content_.Entries.clear();
    for (const JsonLeaderboardPlayer& row : page.Rows) content_.Entries.push_back(CreateEntry(row));
    content_.HasRightBtn = page.HasNext;
    content_.HasLeftBtn = page.HasPrev;
    SetViewScreen(false);
}

LeaderboardEntryModel LeaderboardsScreenController::CreateEntry(const JsonLeaderboardPlayer& row) const {
    const JsonLeaderboardStatsInformation& stats = row.Stats;
    LeaderboardEntryModel entry{{row.Rank + ". " + row.Player.Name}, row.Rank, row.Player.Name};
    if (content_.Type == LeaderboardType::Arena) {
        entry.columns.push_back(zub::Format("Wins: {0}", stats.Won));
        entry.columns.push_back(zub::Format("Best Streak: {0}", stats.BestStreak));
    } else {
        // Level 4 with a LevelPart of "2" gives "Level:4 Wins:2 / 5".
        entry.columns.push_back(
            zub::Format("Level:{0} Wins:{1} / {2}", stats.Level, stats.LevelPart, stats.Level + 1));
    }
    entry.IsMine = row.Player.Id == playerId_;
    return entry;
}

void LeaderboardsScreenController::SetViewScreen(bool isLoading) {
    content_.IsBtnsEnabled = !isLoading;
    content_.IsLoadingIndicatorActive = isLoading;
    view_->SetScreen(content_);
}

} // namespace quelt
