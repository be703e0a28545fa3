#include "screens/profile/ProfileScreenStarter.h"

#include "client/LoginInfo.h"
#include "net/www/FailureMessage.h"
#include "screens/profile/ProfileScreenNet.h"
#include "screens/profile/ProfileScreenView.h"
#include "shell/nav/Nav2Screen.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&ProfileScreenStarter::view>("view")),
    platform::Required(zub::Field<&ProfileScreenStarter::profileNet>("profileNet")),
    platform::Operation<&ProfileScreenStarter::EditorStart>("EditorStart"),
};

} // namespace

const zub::MemberTable ProfileScreenStarter::Members{"ProfileScreenStarter", &Component::Members, members};

void ProfileScreenStarter::Open() {
    Nav2Manager::Instance()->PushScreen("ProfileScreen", [](Nav2Screen& screen) {
        screen.Owner().InChildren<ProfileScreenStarter>()->StartScreen();
    });
}

void ProfileScreenStarter::EditorStart() {
    if (LoginInfo::IsSignedIn()) return StartScreen();
    view->SetupProfileInfo({.ShouldHideView = true});
    view->ShowScreenPopup(FailureMessage("You should login first"));
}

void ProfileScreenStarter::StartScreen() {
    controller_.Startup(*view, *profileNet);
}

} // namespace quelt
