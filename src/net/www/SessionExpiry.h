#pragma once

#include "platform/core/WebForm.h"

#include <cstdint>
#include <string>

namespace quelt {

// Ends the session when an answer says that the game server knows it no longer. Every call to a server that
// has failed comes by here before anybody is told, so whoever tells the player finds nobody signed in
// (LoginInfo::HasExpired). Other servers have no say, and neither has a late answer to an older session.
void EndForgottenSession(std::int64_t status, const std::string& url, const platform::WebPairs& headers);

} // namespace quelt
