#pragma once

#include "CardFace.h"

#include <string>
#include <string_view>
#include <vector>

namespace art_build {

// Reads the game's card table. Throws a zub::FormatError.
std::vector<FaceRecord> ReadCards(std::string_view json);

} // namespace art_build
