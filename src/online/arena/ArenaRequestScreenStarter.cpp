#include "online/arena/ArenaRequestScreenStarter.h"

#include "online/arena/ArenaRequestNav.h"
#include "online/arena/ArenaRequestNetwork.h"
#include "online/arena/ArenaRequestScreenView.h"
#include "shell/nav/Nav2Screen.h"

namespace quelt {

using This = ArenaRequestScreenStarter;

namespace {

const zub::Member members[] = {platform::Required(zub::Field<&This::view>("view")),
                               platform::Operation<&This::EditorStart>("EditorStart")};

} // namespace

const zub::MemberTable This::Members{"ArenaRequestScreenStarter", &Component::Members, members};

void This::Open(int screensToPop) {
    // The action runs as a copy of its own each time the player comes back.
    const auto opened = std::make_shared<std::string>();
    Nav2Manager::Instance()->PopAndPushScreen("ArenaRequest", screensToPop, [opened](Nav2Screen& screen) {
        screen.Owner().InChildren<This>()->StartScreen(opened);
    });
}

void This::EditorStart() {
    StartScreen(std::make_shared<std::string>());
}

void This::StartScreen(ArenaRequestScreenController::Memory opened) {
    view->LoadAvatar([this, opened = std::move(opened)] {
        controller_.SetUp(*view, std::make_shared<ArenaRequestNav>(),
                          std::make_shared<ArenaRequestNetwork>(*this), opened);
    });
}

} // namespace quelt
