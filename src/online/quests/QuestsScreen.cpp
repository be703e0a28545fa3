/*
 * Puts the quests screen on the navigation stack once the player is signed in, and leads from
 * there to the deck list with editing allowed.
 */
#include "online/quests/QuestsScreen.h"

#include "client/LoginInfo.h"
#include "net/login/LoginStarter.h"
#include "net/www/FailureMessage.h"
#include "screens/decklists/ListDecksStarter.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/popups/InfoPopupV2.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&QuestsScreen::infoPopup>("infoPopup")),
    platform::Operation<&QuestsScreen::EditorStart>("EditorStart"),
    platform::Operation<&QuestsScreen::OpenDeckbuilder>("OpenDeckbuilder"),
};

} // namespace

const zub::MemberTable QuestsScreen::Members{"QuestsScreen", &Component::Members, members};

void QuestsScreen::Open() {
    LoginStarter::WhenSignedIn(
        [] { Nav2Manager::Instance()->PushScreen("QuestsScreen", [](Nav2Screen&) {}); });
}

void QuestsScreen::EditorStart() {
    // Open already waits for the sign-in, so the popup matters when the scene was started without
    // it and nobody is signed in.
    if (LoginInfo::IsSignedIn()) return;
    infoPopup->Ask(FailureMessage("You should login first"));
}

void QuestsScreen::OpenDeckbuilder() {
    ListDecksDetails details;
    details.AllowEdit = true;
    ListDecksStarter::Open(details);
}

} // namespace quelt
