/*
 * Brings up the deck list screen and connects its view, its net and its controller. Open goes
 * through the sign-in first and then pushes the screen, whose starter is initialized with the
 * caller's details. DefaultStart covers a scene that is already there: it initializes this very
 * starter if the player is signed in, and otherwise pushes a new screen after the login.
 */
#include "screens/decklists/ListDecksStarter.h"

#include "cards/XmlLoaders.h"
#include "client/LoginInfo.h"
#include "net/login/LoginStarter.h"
#include "screens/decklists/ListDecksNet.h"
#include "screens/decklists/ListDecksView.h"
#include "shell/nav/Nav2Screen.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&ListDecksStarter::view>("view")),
    platform::Operation<&ListDecksStarter::DefaultStart>("DefaultStart"),
};

} // namespace

const zub::MemberTable ListDecksStarter::Members{"ListDecksStarter", &Component::Members, members};

void ListDecksStarter::Open(ListDecksDetails details) {
    LoginStarter::WhenSignedIn([details = std::move(details)] { PushThis(details); });
}

void ListDecksStarter::PushThis(ListDecksDetails details) {
    Nav2Manager::Instance()->PushScreen("ListDecksMVC", [details = std::move(details)](Nav2Screen& screen) {
        screen.Owner().InChildren<ListDecksStarter>()->InitializeScreen(details);
    });
}

void ListDecksStarter::DefaultStart() {
    if (LoginInfo::IsSignedIn()) return InitializeScreen({});
    LoginStarter::Open([] { PushThis({}); }); // in place of this screen
}

void ListDecksStarter::InitializeScreen(ListDecksDetails details) {
    // Lives for this call only, so the controller must not hold on to it after Startup.
    QueltServerCore::OrvelXmlLoader loader;
    controller_.Startup(*view, std::make_shared<ListDecksNet>(*this), loader, std::move(details));
}

} // namespace quelt
