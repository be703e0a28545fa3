#pragma once

#include "foundation/DateTime.h"

#include <string>
#include <string_view>

namespace zub {

// A date in any order of its parts: "yyyy", "MM", "dd", "HH" (0 to 23), "mm", "ss", and "dddd" for "Monday".
// All other letters stay: "yyyy-MM-dd_HH-mm-ss". English on every machine.
std::string FormatDate(DateTime time, std::string_view format);

} // namespace zub
