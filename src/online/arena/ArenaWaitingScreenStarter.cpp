#include "online/arena/ArenaWaitingScreenStarter.h"

#include "online/arena/ArenaWaitingScreenView.h"
#include "shell/nav/Nav2Screen.h"

namespace quelt {

using This = ArenaWaitingScreenStarter;

namespace {

const zub::Member members[] = {platform::Required(zub::Field<&This::view>("view"))};

} // namespace

const zub::MemberTable This::Members{"ArenaWaitingScreenStarter", &Component::Members, members};

void This::Open(const std::string& joinPath, const std::string& leavePath) {
    Nav2Manager::Instance()->PushScreen("ArenaWaitingScreen", [joinPath, leavePath](Nav2Screen& screen) {
        const auto starter = screen.Owner().InChildren<This>();
        starter->view->PrepareAssets([starter, joinPath, leavePath] {
            starter->controller_.SetUp(*starter->view, joinPath, leavePath,
                                       [view = starter->view](int, bool) { view->Back(); });
        });
    });
}

} // namespace quelt
