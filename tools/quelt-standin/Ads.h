#pragma once

#include "Calls.h"

namespace standin {

// The house ads: those for players tell what this server is, the others have a picture.
void RegisterAds(Calls& calls, std::function<std::string()> url, bool isForPlayers);

} // namespace standin
