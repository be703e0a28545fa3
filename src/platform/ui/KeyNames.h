#pragma once

#include "foundation/ValueTypes.h"
#include "platform/drawing/InputEvent.h"

#include <string>

namespace platform {

// "Return", "F5", "a": what log lines call a key, and what scene files write for it.
std::string KeyName(Key key);
// Throws a FormatError for a name that no key has.
Key ParseKey(std::string_view name);

const zub::ValueType& ValueTypeOf(Key*);

} // namespace platform
