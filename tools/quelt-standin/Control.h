#pragma once

#include "Matches.h"

namespace standin {

// Calls below this path are for people who try things: they never fail by a rule and are not listed.
constexpr const char* controlPath = "/standin/";

// `player` finds one by name.
void RegisterControl(Calls& calls, Failures& failures, Channels& channels, Matches& matches, Drafts& drafts,
                     std::function<Account&(const std::string&)> player);

} // namespace standin
