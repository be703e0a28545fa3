#pragma once

#include <string>
#include <string_view>

namespace quelt {

// A text as a file name: small letters; "_" stands for all but English letters, digits and what is named
// here.
std::string Slug(std::string_view text, std::string_view alsoKept);
// Keeps letters beyond the English ones, too.
std::string SlugOfAllLetters(std::string_view text, std::string_view alsoKept);

} // namespace quelt
