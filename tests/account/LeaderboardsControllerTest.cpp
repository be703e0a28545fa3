/*
 * Checks the leaderboards screen with a net that answers inside the call and logs the paths it was
 * asked for, and a view that keeps the latest content. The boards and rows are filled in before
 * Startup, because the controller asks for them at once. Later clicks fetch again and so pick up
 * changes made to the net's page in between.
 */
#include "screens/social/LeaderboardsScreenController.h"

using namespace quelt;
using testing::ElementsAre;

namespace {

struct View : ILeaderboardsScreenView, platform::HandleTarget {
    LeaderboardsContent Content;
    void SetScreen(const LeaderboardsContent& content) override { Content = content; }
};

struct Net : ILeaderboardsNetController, platform::HandleTarget {
    JsonLeaderboardRoot Boards;
    JsonLeaderboardsAtUrlRoot Page;
    std::vector<std::string> Asked;

    void FetchAllLeaderboards(const std::string& path,
                              std::function<void(const JsonLeaderboardRoot&)> onReceived) override {
        Asked.push_back(path);
        onReceived(Boards);
    }
    void FetchLeaderboardsAtUrl(const std::string& path, int firstRow, int pageSize,
                                std::function<void(const JsonLeaderboardsAtUrlRoot&)> onReceived) override {
        // Checked on each fetch: pages have ten rows, hence the first rows 0, 10 and 20 in the
        // log.
        EXPECT_EQ(pageSize, 10);
        Asked.push_back(path + " " + std::to_string(firstRow));
        onReceived(Page);
    }
};

class Leaderboards : public testing::Test {
protected:
    void AddBoard(const char* title, const char* url) {
        JsonLeaderboard& board = Server.Boards.Leaderboards.emplace_back();
        board.Title = title;
        board.Url = url;
    }
    // The action is taken by value, since the answer arrives during the click and SetScreen then
    // replaces the content that held the original.
    void Click(std::function<void()> action) { action(); }

    View Shown;
    Net Server;
    LeaderboardsScreenController Controller;
};

TEST_F(Leaderboards, PageThroughTheBoardsOfTheGameServer) {
    // Two slashes at the start name another host, although the text begins with a slash like a
    // path. Such a board is dropped along with the one that has a full address, so two of the four
    // get a button.
    AddBoard("Elsewhere", "//example.com/steal");
    AddBoard("Draft", "/draft");
    AddBoard("Outside", "https://example.com");
    AddBoard("Random", "/random");
    Controller.Startup(Shown, Server, LeaderboardType::Monthly, "7");
    ASSERT_EQ(Shown.Content.Btns.size(), 2u);
    Click(Shown.Content.OnRightBtnClick);
    Click(Shown.Content.OnRightBtnClick);
    Click(Shown.Content.OnLeftBtnClick);
    Click(Shown.Content.Btns[1].ClickHandle);
    EXPECT_EQ(Shown.Content.ClickedBtn, 1u);
    // The right button moves on by ten rows, the left one back by ten, and a change of board
    // starts again at row 0.
    EXPECT_THAT(Server.Asked, ElementsAre("/Profiles/LeaderboardList", "/draft 0", "/draft 10", "/draft 20",
                                          "/draft 10", "/random 0"));
}

TEST_F(Leaderboards, SayWhatThePlayersHaveWon) {
    AddBoard("Any", "/any");
    JsonLeaderboardPlayer& row = Server.Page.Rows.emplace_back();
    row.Rank = "3";
    row.Player.Name = "Ysolde";
    row.Player.Id = "7";
    row.Stats.Level = 4;
    // The monthly board prints this part beside the level, while the arena board prints Won in a
    // column of its own.
    row.Stats.LevelPart = "2";
    row.Stats.Won = 9;
    row.Stats.BestStreak = 5;
    Controller.Startup(Shown, Server, LeaderboardType::Monthly, "7");
    EXPECT_THAT(Shown.Content.Entries.at(0).columns, ElementsAre("3. Ysolde", "Level:4 Wins:2 / 5"));
    // The id of the row equals the one given to Startup.
    EXPECT_TRUE(Shown.Content.Entries[0].IsMine);
    Controller.Startup(Shown, Server, LeaderboardType::Arena, "7");
    EXPECT_THAT(Shown.Content.Entries.at(0).columns, ElementsAre("3. Ysolde", "Wins: 9", "Best Streak: 5"));

    // Minutes begin at 120 seconds and only whole ones count: 179 is still 2 minutes.
    for (const auto& [seconds, text] :
         {std::pair(119, "119 seconds"), {120, "2 minutes"}, {179, "2 minutes"}, {180, "3 minutes"}}) {
        Server.Page.UpdateAgo = seconds;
        Click(Shown.Content.OnRightBtnClick);
        EXPECT_EQ(Shown.Content.UpdateAgo, "Last Rank Calculation: " + std::string(text) + " ago");
    }
}

TEST_F(Leaderboards, AreAnEmptyTableWithoutBoards) {
    // With an empty list no page is asked for, yet the loading indicator has to go out.
    Controller.Startup(Shown, Server, LeaderboardType::Arena, "7");
    EXPECT_FALSE(Shown.Content.IsLoadingIndicatorActive);
    EXPECT_THAT(Server.Asked, ElementsAre("/Profiles/ArenaLeaderboardList"));
}

} // namespace
