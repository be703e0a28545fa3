#pragma once

#include "Calls.h"
#include "Failures.h"

namespace standin {

// Calls below this path are for people who try things: they never fail by a rule and are not listed.
constexpr const char* controlPath = "/standin/";

void RegisterControl(Calls& calls, Failures& failures);

} // namespace standin
