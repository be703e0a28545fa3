#pragma once

#include "foundation/ValueTypes.h"

#include <algorithm>
#include <string_view>
#include <vector>

namespace zub::EnumHelper {

// All values of an enumeration, in ascending order.
template <class Enum>
std::vector<Enum> GetValues() {
    std::vector<Enum> values;
    for (const EnumName& name : NamesOf(Enum{})) values.push_back(static_cast<Enum>(name.Value));
    std::stable_sort(values.begin(), values.end());
    return values;
}

// The value of exactly this name. Throws a FormatError.
template <class Enum>
Enum Parse(std::string_view name) {
    return static_cast<Enum>(ParseEnum(NamesOf(Enum{}), name));
}

} // namespace zub::EnumHelper
