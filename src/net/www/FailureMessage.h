#pragma once

#include "shell/popups/ButtonInfo.h"
#include "shell/popups/PopupMessage.h"

namespace quelt {

// For what cannot go on without a session, whoever has ended it.
inline constexpr const char* SignedOutText = "Your session has ended.\nPlease sign in again.";

// Leads to the screen before. Without a text it is called as the message wants it.
ButtonInfo WayBack(std::string text = {});

// What a player reads when something has failed, with the ways on from there: once more, or back? Escape is
// the way back.
//
//     message->Ask(FailureMessage(FailureText(failure), {"Try again", [this] { Fetch(); }}));
//
// Without another try it only has "OK". When the session has expired, the way on is "Sign in" instead: after
// that, the screen on top is opened anew.
PopupMessage FailureMessage(std::string text, ButtonInfo again = {}, ButtonInfo back = WayBack());

} // namespace quelt
