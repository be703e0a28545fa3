#include "net/login/LoginStarter.h"

#include "client/LoginInfo.h"
#include "net/login/LoginNet.h"
#include "net/login/LoginV3.h"
#include "net/login/verification/FieldVerificatorsController.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/input/KeyboardController.h"
#include "shell/nav/LeaveFromNextScreen.h"
#include "shell/nav/Nav2Screen.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using This = LoginStarter;

constexpr const char* lobby = "LobbyScreen";

const zub::Member members[] = {
    Required(Field<&This::view>("view")),
    Required(Field<&This::net>("net")),
    Required(Field<&This::loginVerificator>("loginVerificator")),
    Field<&This::keyboardsController>("keyboardsController"),
    platform::Operation<&This::OpenInEditor>("OpenInEditor"),
};

// How many screens the next push leaves below its own.
void setDepth(int depth) {
    Nav2Manager& screens = *Nav2Manager::Instance();
    screens.SetupPop(screens.Depth() - depth);
}

} // namespace

const zub::MemberTable This::Members{"LoginStarter", &SsoScreenStarter::Members, members};

void This::Open(std::function<void()> onSuccess, bool hasWorkBelow) {
    Nav2Manager::Instance()->PushScreen("LoginTest3", [onSuccess, hasWorkBelow](Nav2Screen&) {
        StartScene(onSuccess);
        platform::Find<This>()->hasWorkBelow_ = hasWorkBelow;
    });
}

void This::WhenSignedIn(std::function<void()> onSuccess, bool hasWorkBelow) {
    if (LoginInfo::IsSignedIn()) return onSuccess();
    Nav2Manager& screens = *Nav2Manager::Instance();
    const bool isInLobby = screens.TopItem().Name == lobby;
    const auto goOn = [onSuccess = std::move(onSuccess), depth = screens.Depth(), isInLobby] {
        // A login also takes away the screen below it. That one asked, and the way back leads there.
        setDepth(depth);
        if (isInLobby || !LoginInfo::Instance()->HasTakenOver()) return onSuccess();
        // It counts from the top, whatever was to be taken off.
        setDepth(static_cast<int>(Nav2Manager::Instance()->Stack().size()));
        Nav2Manager::Instance()->PopUntil(lobby);
    };
    Open(goOn, hasWorkBelow);
}

void This::SignInAndReturn() {
    Nav2Manager& screens = *Nav2Manager::Instance();
    const Nav2Manager::NavItem here = screens.TopItem();
    screens.SetupPop(1);
    WhenSignedIn([here] {
        Nav2Manager::Instance()->PushImpl(here.Name, here.ScreenType == Nav2ScreenType::Level,
                                          here.StartAction);
    });
}

void This::SignInAbove(int screensToPop) {
    Nav2Manager::Instance()->SetupPop(screensToPop);
    WhenSignedIn([] { Nav2Manager::Instance()->PopScreens(0); }, true);
}

bool This::AllowsQuit(const Leaving& leaving) {
    return !hasWorkBelow_ || LeaveFromScreenBelow(leaving);
}

void This::StartScene(std::function<void()> onSuccess) {
    const platform::Handle<This> starter = platform::Find<This>();
    std::make_shared<LoginController>()->Startup(starter->view, starter->net, starter->net,
                                                 starter->GetSsoPlatform(), std::move(onSuccess),
                                                 starter->loginVerificator, starter->keyboardsController);
}

} // namespace quelt
