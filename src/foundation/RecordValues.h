#pragma once

#include "foundation/DateTime.h"
#include "foundation/ValueTypes.h"

#include <optional>
#include <string>
#include <string_view>

namespace zub {

// The form that dates have in records, 2024-12-31T23:05:00, with or without fractions of a second. A time
// zone at the end turns it into UTC. Throws a FormatError.
DateTime ParseIsoDate(std::string_view text);
std::string IsoText(DateTime time);

// What records of a server hold beside plain values. Missing numbers are null.
const ValueType& ValueTypeOf(DateTime*);
template <>
const ValueType& TypeOf<std::optional<std::int32_t>>();

} // namespace zub
