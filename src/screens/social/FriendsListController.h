#pragma once

#include "platform/core/scene/Handle.h"
#include "screens/social/IFriendsListNet.h"
#include "screens/social/IFriendsListView.h"

namespace quelt {

// Shows the player's friends page by page, to be challenged or removed.
class FriendsListController {
public:
    static constexpr int COUNT_ENTRIES_PER_PAGE = 7;

    void Startup(IFriendsListView& view, IFriendsListNet& net);
    void UpdatePage();
    void SetAllFriends(const JsonFriendsList_AllFriends& data);
    // From 0. Throws when there is no such page; the first one is always there.
    void OpenPage(int pageNumber);

private:
    FriendViewModel CreateFriend(const JsonFriendsList_Friend& data);

    platform::Handle<IFriendsListView> view_;
    platform::Handle<IFriendsListNet> net_;
    FriendsListViewModel viewModel_;
    int currentPage_ = 0;
    std::vector<FriendViewModel> allFriends_;
};

} // namespace quelt
