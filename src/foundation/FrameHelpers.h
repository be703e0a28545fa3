#pragma once

#include "foundation/Routine.h"

#include <stop_token>

namespace zub {

// Waits for so many seconds of game time, or until the token is cancelled, and one frame more.
Routine CancellableWaitForSeconds(float seconds, std::stop_token cancellation);

// Calls the action in every frame after this one, until the owner's routines are stopped.
void EveryUpdate(RoutineOwner& owner, std::function<void()> tickAction);

} // namespace zub
