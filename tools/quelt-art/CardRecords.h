#pragma once

#include "platform/art/CardFace.h"

#include <string>
#include <string_view>
#include <vector>

namespace art_build {

// Reads the game's card table. Throws a zub::FormatError.
std::vector<platform::art::FaceRecord> ReadCards(std::string_view json);

} // namespace art_build
