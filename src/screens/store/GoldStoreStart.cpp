/*
 * Brings the player into the store in stages: sign-in, then the pushed screen, then a waiting view
 * while the images load, and then the controller. Each stage runs in the callback of the one
 * before, so the chosen page is captured by value along the way.
 */
#include "screens/store/GoldStoreStart.h"

#include "client/LoginInfo.h"
#include "client/QueltPlayerPrefs.h"
#include "foundation/Clock.h"
#include "net/login/LoginStarter.h"
#include "net/www/FailureMessage.h"
#include "screens/store/GoldStoreNetController.h"
#include "screens/store/GoldStoreView.h"
#include "shell/nav/Nav2Screen.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&GoldStoreStart::view>("view")),
    platform::Required(zub::Field<&GoldStoreStart::net>("net")),
    platform::Operation<&GoldStoreStart::EditorStart>("EditorStart"),
};

} // namespace

const zub::MemberTable GoldStoreStart::Members{"GoldStoreStart", &Component::Members, members};

void GoldStoreStart::Open(PageType firstPage) {
    LoginStarter::WhenSignedIn([firstPage] {
        Nav2Manager::Instance()->PushScreen("GoldStore", [firstPage](Nav2Screen& screen) {
            screen.Owner().InChildren<GoldStoreStart>()->StartScreen(firstPage);
        });
    });
}

void GoldStoreStart::StartScreen(PageType firstPage) {
    // EditorStart comes here without passing through Open, so the sign-in is checked again.
    if (!LoginInfo::IsSignedIn()) {
        view->Setup({});
        return view->ShowInfoPopup(FailureMessage("You should login first"));
    }
    GoldStoreScreenViewModel loading{.IsLoading = true};
    loading.SetPage(firstPage, nullptr);
    view->Setup(loading);
    QueltPlayerPrefs::StoreVisitedAt.SetValue(zub::Clock::Current().UtcNow());
    // The view calls back even when no image cache could be made, so the controller starts either
    // way.
    view->PrepareAssets([this, firstPage] { controller_.Startup(*view, *net, firstPage); });
}

} // namespace quelt
