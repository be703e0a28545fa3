/*
 * Opens the friends screen and starts its controller. Open pushes the screen by name and, in the
 * callback, finds this component among the screen's children and calls StartScreen, which is also
 * registered as an operation under its name.
 */
#include "screens/social/FriendsListStart.h"

#include "client/LoginInfo.h"
#include "net/www/FailureMessage.h"
#include "screens/social/FriendsListNet.h"
#include "screens/social/FriendsListView.h"
#include "shell/nav/Nav2Screen.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&FriendsListStart::view>("view")),
    platform::Required(zub::Field<&FriendsListStart::net>("net")),
    platform::Operation<&FriendsListStart::StartScreen>("StartScreen"),
};

} // namespace

const zub::MemberTable FriendsListStart::Members{"FriendsListStart", &Component::Members, members};

void FriendsListStart::Open() {
    Nav2Manager::Instance()->PushScreen("FriendsList", [](Nav2Screen& screen) {
        screen.Owner().InChildren<FriendsListStart>()->StartScreen();
    });
}

void FriendsListStart::StartScreen() {
    if (LoginInfo::IsSignedIn()) return controller_.Startup(*view, *net);
    // The controller is not started here, so the view gets an empty model: no friends, no page
    // buttons, no spinner.
    view->Setup({});
    view->ShowInfoPopup(FailureMessage("You should login first"));
}

} // namespace quelt
