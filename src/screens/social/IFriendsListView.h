#pragma once

#include "shell/popups/PopupMessage.h"

#include <functional>
#include <string>
#include <vector>

namespace quelt {

struct FriendViewModel {
    std::string Username;
    std::string Avatar;
    // Games won and lost.
    std::string Record;
    std::function<void()> OnChallengeClick, OnRemoveClick;
};

// All that the list of friends shows at one time.
struct FriendsListViewModel {
    bool IsNextButtonActive = false;
    std::function<void()> OnNextPageClick;
    bool IsPreviousButtonActive = false;
    std::function<void()> OnPreviousPageClick;
    bool IsLoading = false;
    // Of this page.
    std::vector<FriendViewModel> Friends;
    // "1 / 2"; empty for a single page.
    std::string PageNumber;
    // Stands in place of the friends.
    std::string Notice;
};

class IFriendsListView {
public:
    virtual ~IFriendsListView() = default;
    virtual void Setup(const FriendsListViewModel& data) = 0;
    // Each button closes the message, then acts. The second is only there when it has a text.
    virtual void ShowInfoPopup(PopupMessage message) = 0;
};

} // namespace quelt
