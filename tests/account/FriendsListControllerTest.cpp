/*
 * Drives the friends list controller through a view that keeps the last screen it was handed and a
 * net that answers a fetch inside the call. Startup therefore returns with the page already shown.
 * The tests then run the actions stored in that screen and compare what the view and the net hold
 * afterwards.
 */
#include "screens/social/FriendsListController.h"

using namespace quelt;
using testing::ElementsAre;

namespace {

struct View : IFriendsListView, platform::HandleTarget {
    FriendsListViewModel Screen;
    std::string Question;
    PopupMessage::Action No, Yes;

    void Setup(const FriendsListViewModel& data) override { Screen = data; }
    void ShowInfoPopup(PopupMessage message) override {
        Question = message.text;
        No = message.button1Click;
        Yes = message.button2Click;
    }
    // The names of the page, with the arrows that it has.
    std::string Text() const {
        std::string text = Screen.IsPreviousButtonActive ? "<" : "";
        for (const FriendViewModel& one : Screen.Friends) text += one.Username;
        return text + (Screen.IsNextButtonActive ? ">" : "");
    }
};

struct Net : IFriendsListNet, platform::HandleTarget {
    JsonFriendsList_AllFriends Friends;
    std::string Removed;

    void FetchAllFriends(std::function<void(const JsonFriendsList_AllFriends&)> onSuccess,
                         std::function<void(const HttpStatusException&)>) override {
        onSuccess(Friends);
    }
    void RemoveFriend(const std::string& friendId) override { Removed = friendId; }
};

TEST(FriendsList, HasPagesOfSeven) {
    const struct {
        int Friends;
        // The expected text of the pages in order: 8 friends give a first page with an arrow
        // forward and a second with an arrow back.
        std::vector<std::string> Pages;
    } cases[] = {{0, {""}}, {7, {"abcdefg"}}, {8, {"abcdefg>", "<h"}}, {15, {"abcdefg>", "<hijklmn>", "<o"}}};
    for (const auto& [count, pages] : cases) {
        View view;
        Net net;
        for (int i = 0; i < count; ++i)
            net.Friends.Friends.emplace_back().Username = std::string(1, static_cast<char>('a' + i));
        FriendsListController controller;
        controller.Startup(view, net);
        std::vector<std::string> shown{view.Text()};
        while (view.Screen.IsNextButtonActive) {
            // The action is copied before it runs, because Setup replaces Screen and with it the
            // function that would still be executing.
            const auto next = view.Screen.OnNextPageClick;
            next();
            shown.push_back(view.Text());
        }
        EXPECT_EQ(shown, pages);
        EXPECT_EQ(view.Screen.Notice.empty(), count > 0);
        // Both neighbours of the valid range must throw: with 8 friends there are two pages, so
        // these are -1 and 2. An empty list still has page 0.
        for (int page : {-1, static_cast<int>(pages.size())}) EXPECT_ANY_THROW(controller.OpenPage(page));
    }
}

TEST(FriendsList, AsksBeforeAFriendIsRemoved) {
    View view;
    Net net;
    JsonFriendsList_Friend& one = net.Friends.Friends.emplace_back();
    one.Username = "Hobb";
    one.Id = "17";
    one.Wins = 12;
    one.Losses = 3;
    FriendsListController controller;
    controller.Startup(view, net);
    EXPECT_EQ(view.Screen.Friends.at(0).Record, "12/3");
    view.Screen.Friends.at(0).OnRemoveClick();
    EXPECT_EQ(view.Question, "Are you sure you want to remove Hobb from friends?");
    // The first button has no action behind it; the removal hangs on the second alone.
    EXPECT_FALSE(view.No);
    EXPECT_EQ(net.Removed, "");
    view.Yes();
    EXPECT_EQ(net.Removed, "17");
}

} // namespace
