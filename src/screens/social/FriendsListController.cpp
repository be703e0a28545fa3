/*
 * Loads all of the player's friends in one request and cuts them into pages on this side, so
 * turning a page needs no network. UpdatePage shows a loading state and fetches, SetAllFriends
 * turns the reply into models, and OpenPage copies one page of them into viewModel_ and gives it
 * to the view. Startup must come first, since the other steps use the view and net it stores.
 */
#include "screens/social/FriendsListController.h"

#include "client/QueltPlayerPrefs.h"
#include "foundation/Errors.h"
#include "net/www/FailureMessage.h"
#include "net/www/FailureText.h"
#include "platform/drawing/RichText.h"
#include "shell/nav/Nav2Manager.h"

#include <algorithm>
#include <fmt/core.h>

namespace quelt {

void FriendsListController::Startup(IFriendsListView& view, IFriendsListNet& net) {
    view_ = view;
    net_ = net;
    UpdatePage();
}

void FriendsListController::UpdatePage() {
    viewModel_ = {};
    viewModel_.IsLoading = true;
    // Both handlers read currentPage_ at the click, so they need not be made anew for each page.
    viewModel_.OnNextPageClick = [this] { OpenPage(currentPage_ + 1); };
    viewModel_.OnPreviousPageClick = [this] { OpenPage(currentPage_ - 1); };
    view_->Setup(viewModel_);
    net_->FetchAllFriends([this](const JsonFriendsList_AllFriends& data) { SetAllFriends(data); },
                          [this](const HttpStatusException& failure) {
                              viewModel_.IsLoading = false;
                              view_->Setup(viewModel_);
                              view_->ShowInfoPopup(FailureMessage(FailureText(failure)));
                          });
}

void FriendsListController::SetAllFriends(const JsonFriendsList_AllFriends& data) {
    viewModel_.IsLoading = false;
    viewModel_.Notice = data.Friends.empty() ? "Nobody here yet" : "";
    allFriends_.clear();
    for (const JsonFriendsList_Friend& one : data.Friends) allFriends_.push_back(CreateFriend(one));
    OpenPage(0);
}

FriendViewModel FriendsListController::CreateFriend(const JsonFriendsList_Friend& data) {
    FriendViewModel shown{data.Username, data.Avatar, fmt::format("{}/{}", data.Wins, data.Losses)};
    // Name and id are captured by value in both handlers, because data belongs to the reply and
    // may be gone at the click.
    shown.OnChallengeClick = [name = data.Username] {
        QueltPlayerPrefs::ChallengeOppName.SetValue(name);
        Nav2Manager::Instance()->PopScreen();
    };
    shown.OnRemoveClick = [this, name = data.Username, id = data.Id] {
        // "No" has no action and just closes the message; only "Yes" sends the request.
        view_->ShowInfoPopup(
            {.text = "Are you sure you want to remove " + platform::RichText::Escape(name) + " from friends?",
             .button1Text = "No",
             .button2Text = "Yes",
             .button2Click = [this, id] { net_->RemoveFriend(id); }});
    };
    return shown;
}

void FriendsListController::OpenPage(int pageNumber) {
    const int count = static_cast<int>(allFriends_.size()), first = pageNumber * COUNT_ENTRIES_PER_PAGE;
    // Tested before any state changes, so a refused page leaves the old one standing. Page 0
    // passes even with no friends; with 14 friends page 2 would start at 14 and throws.
    if (pageNumber < 0 || (pageNumber > 0 && first >= count))
        throw zub::Error("Incorrect number of the page");
    currentPage_ = pageNumber;
    const int end = std::min(count, first + COUNT_ENTRIES_PER_PAGE);
    viewModel_.Friends.assign(allFriends_.begin() + first, allFriends_.begin() + end);
    viewModel_.IsNextButtonActive = end < count;
    viewModel_.IsPreviousButtonActive = pageNumber > 0;
    // Rounds up: 15 friends give (15 + 6) / 7 = 3 pages, the last with one friend.
    const int pages = (count + COUNT_ENTRIES_PER_PAGE - 1) / COUNT_ENTRIES_PER_PAGE;
    viewModel_.PageNumber = pages > 1 ? fmt::format("{} / {}", pageNumber + 1, pages) : "";
    view_->Setup(viewModel_);
}

} // namespace quelt
