#include "screens/social/LeaderboardsScreenStart.h"

#include "client/LoginInfo.h"
#include "net/login/LoginStarter.h"
#include "screens/social/LeaderboardsNetController.h"
#include "screens/social/LeaderboardsScreenView.h"
#include "shell/nav/Nav2Screen.h"

namespace quelt {

using This = LeaderboardsScreenStart;

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&This::view>("view")),
    platform::Required(zub::Field<&This::net>("net")),
    platform::Operation<&This::EditorStart>("EditorStart"),
};

} // namespace

const zub::MemberTable This::Members{"LeaderboardsScreenStart", &Component::Members, members};

void This::Open(LeaderboardType type) {
    LoginStarter::WhenSignedIn([type] {
        Nav2Manager::Instance()->PushScreen("Leaderboards", [type](Nav2Screen& screen) {
            screen.Owner().InChildren<This>()->StartScreen(type);
        });
    });
}

void This::StartScreen(LeaderboardType type) {
    const std::string playerId =
        LoginInfo::IsSignedIn() ? std::to_string(LoginInfo::Instance()->UserId()) : "";
    controller_.Startup(*view, *net, type, playerId);
}

} // namespace quelt
