#pragma once

#include <string>
#include <string_view>

namespace platform {

// The colours and sizes that all screens share, as scene files use them: the value "$gilt" stands for that
// colour of the text resource "look/theme", "$gilt 0.5" for the same at half opacity, "$gap" for that size.
class ThemeValues {
public:
    // Replaces such names, also within a list with commas. Throws a KeyNotFoundError when there is no such
    // entry.
    static std::string Resolve(std::string_view value);
};

} // namespace platform
