#pragma once

#include "Calls.h"

namespace standin {

// The house ads, with a picture.
void RegisterAds(Calls& calls, std::function<std::string()> url);

} // namespace standin
