#pragma once

#include "foundation/Text.h"
#include "foundation/ValueTypes.h"

namespace QueltServerCore {

// The value of an enumeration by its exact name or its decimal number, as card texts give it. Throws a
// FormatError.
template <class Enum>
Enum ParseEnumWord(std::string_view text) {
    const std::string_view word = zub::Trim(text);
    const std::string_view digits = word.starts_with('-') ? word.substr(1) : word;
    const bool isNumber = !digits.empty() && digits.find_first_not_of("0123456789") == digits.npos;
    return static_cast<Enum>(isNumber ? zub::ParseInt(word) : zub::ParseEnum(NamesOf(Enum{}), word));
}

} // namespace QueltServerCore
