#pragma once

#include <string_view>

namespace zub {

// The order in which players see names: punctuation before digits before letters; accents and then letter
// case (small letters first) count only between names that are otherwise the same. Below 0, 0 or above 0.
int CompareNames(std::string_view a, std::string_view b);

// For sorting: `std::stable_sort(names.begin(), names.end(), NameOrder())`.
struct NameOrder {
    bool operator()(std::string_view a, std::string_view b) const { return CompareNames(a, b) < 0; }
};

} // namespace zub
