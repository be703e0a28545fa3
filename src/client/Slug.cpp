#include "client/Slug.h"

#include "foundation/Unicode.h"

namespace quelt {

std::string Slug(std::string_view text, std::string_view alsoKept) {
    std::string slug;
    for (std::size_t at = 0; at < text.size();) {
        const char32_t letter = zub::ToLower(zub::NextCodePoint(text, at));
        const bool isKept = (letter >= 'a' && letter <= 'z') || (letter >= '0' && letter <= '9') ||
                            (letter < 128 && alsoKept.find(static_cast<char>(letter)) != alsoKept.npos);
        slug += isKept ? static_cast<char>(letter) : '_';
    }
    return slug;
}

} // namespace quelt
