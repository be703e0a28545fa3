#pragma once

#include <string>
#include <string_view>

namespace zub {

// Standard Base64 with padding.
std::string ToBase64(std::string_view bytes);
// Blanks and line breaks between the letters are allowed, anything else throws a FormatError.
std::string FromBase64(std::string_view text);

} // namespace zub
