/*
 * Opens the screen with the list of tournaments and sets its controller going. Open pushes the
 * scene; once the screen is there, its starter is looked up among the children and StartScreen
 * joins view, net and timer in a controller.
 */
#include "online/tournaments/TournamentSelectionStarter.h"

#include "online/tournaments/TournamentSelectionNet.h"
#include "online/tournaments/TournamentSelectionView.h"
#include "platform/core/scene/Object.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/widgets/Timer.h"

namespace quelt {

using This = TournamentSelectionStarter;
using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&This::view>("view")),
    Required(Field<&This::net>("net")),
    Required(Field<&This::timer>("timer")),
    platform::Operation<&This::StartScreen>("StartScreen"),
};

} // namespace

const zub::MemberTable This::Members{"TournamentSelectionStarter", &Component::Members, members};

void This::Open() {
    Nav2Manager::Instance()->PushScreen(
        "TournamentSelection", [](Nav2Screen& screen) { screen.Owner().InChildren<This>()->StartScreen(); });
}

// The handles must be filled before this runs. A second call replaces the controller and loads the
// list anew.
void This::StartScreen() {
    controller_.emplace(*view, *net, timer);
    controller_->UpdateScreen();
}

} // namespace quelt
