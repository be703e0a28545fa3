/*
 * Builds file names one code point at a time, lowering each before deciding whether to keep it.
 */
#include "client/Slug.h"

#include "foundation/Unicode.h"

namespace quelt {

namespace {

std::string slug(std::string_view text, std::string_view alsoKept, bool keepsAllLetters) {
    std::string slug;
    for (std::size_t at = 0; at < text.size();) {
        const char32_t letter = zub::ToLower(zub::NextCodePoint(text, at));
        // Letters are already small here, so a capital in alsoKept matches nothing.
        const bool isKept = letter < 128
                                ? (letter >= 'a' && letter <= 'z') || (letter >= '0' && letter <= '9') ||
                                      alsoKept.find(static_cast<char>(letter)) != alsoKept.npos
                                : keepsAllLetters;
        // Each dropped code point leaves its own "_": with nothing else kept, "A - b" becomes
        // "a___b".
        zub::AppendUtf8(slug, isKept ? letter : U'_');
    }
    return slug;
}

} // namespace

std::string Slug(std::string_view text, std::string_view alsoKept) {
    return slug(text, alsoKept, false);
}

std::string SlugOfAllLetters(std::string_view text, std::string_view alsoKept) {
    return slug(text, alsoKept, true);
}

} // namespace quelt
