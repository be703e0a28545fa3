#pragma once

#include "client/IQuitGuard.h"

namespace quelt {

// For whoever has just opened another screen, or leads back to one, while the player was about to leave: he
// goes on from there. Once that screen is there it is asked, as it may have something to lose, too. Nothing
// happens where no other screen is being opened.
void LeaveFromNextScreen(const IQuitGuard::Leaving& leaving);

// The answer of a screen that lies above one with something to lose: leads back to that one, and on from
// there.
bool LeaveFromScreenBelow(const IQuitGuard::Leaving& leaving);

} // namespace quelt
