#pragma once

#include <string>
#include <string_view>

namespace zub::StringUtils {

// The string id of a card name: "Zara, the Wise" is "zara__the_wise". The full stop stays.
std::string NameToStringId(std::string_view name);
// In English: 105 is "one hundred and five". Round hundreds and thousands end with a blank, which callers
// trim.
std::string NumberToWords(int number);

} // namespace zub::StringUtils
