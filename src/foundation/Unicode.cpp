/*
 * Decodes and encodes UTF-8 one code point at a time. The loops over whole texts rely on
 * NextCodePoint to move on by at least one byte, even over damaged input.
 */
#include "foundation/Unicode.h"

namespace zub {

// The position must lie inside the text, as its byte is read without a check.
char32_t NextCodePoint(std::string_view text, std::size_t& at) {
    auto first = static_cast<unsigned char>(text[at++]);
    if (first < 0x80) return first;
    // Lead byte ranges that could only begin overlong or out-of-range sequences are refused here, the rest
    // below.
    int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    if (first < 0xC2 || first > 0xF4 || text.size() - at < static_cast<std::size_t>(more))
        return ReplacementLetter;
    // The mask keeps the payload of the lead byte: 5, 4 or 3 bits for 1, 2 or 3 bytes to follow.
    // 0xC3 0xA9 gives 3, then 3 << 6 | 0x29, which is 0xE9.
    char32_t letter = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        auto next = static_cast<unsigned char>(text[at + i]);
        if ((next & 0xC0) != 0x80) return ReplacementLetter;
        letter = letter << 6 | (next & 0x3F);
    }
    constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
    bool surrogate = letter >= 0xD800 && letter < 0xE000;
    if (letter < smallest[more] || surrogate || letter > 0x10FFFF) return ReplacementLetter;
    // Only a complete letter moves the position past the following bytes. After a refusal they are
    // looked at again, as one of them may begin a valid letter.
    at += more;
    return letter;
}

void AppendUtf8(std::string& text, char32_t letter) {
    if (letter > 0x10FFFF || (letter >= 0xD800 && letter < 0xE000)) letter = ReplacementLetter;
    if (letter < 0x80) {
        text += static_cast<char>(letter);
        return;
    }
    int more = letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
    constexpr unsigned char lead[] = {0, 0xC0, 0xE0, 0xF0};
    // The lead byte takes the topmost bits and the loop the rest, six at a time: 0xE9 becomes 0xC3
    // 0xA9.
    text += static_cast<char>(lead[more] | letter >> 6 * more);
    while (more-- > 0) text += static_cast<char>(0x80 | (letter >> 6 * more & 0x3F));
}

std::u32string ToLetters(std::string_view text) {
    std::u32string letters;
    for (std::size_t at = 0; at < text.size();) letters += NextCodePoint(text, at);
    return letters;
}

std::string FromLetters(std::u32string_view letters) {
    std::string text;
    for (char32_t letter : letters) AppendUtf8(text, letter);
    return text;
}

std::size_t Utf16Length(std::string_view text) {
    std::size_t length = 0;
    for (std::size_t at = 0; at < text.size();) length += NextCodePoint(text, at) >= 0x10000 ? 2 : 1;
    return length;
}

std::size_t Utf16Offset(std::string_view text, std::size_t units) {
    std::size_t at = 0;
    while (at < text.size()) {
        std::size_t next = at;
        std::size_t wide = NextCodePoint(text, next) >= 0x10000 ? 2 : 1;
        // A letter above 0xFFFF takes two units. If only one is left, the offset stays before that
        // letter.
        if (wide > units) break;
        units -= wide;
        at = next;
    }
    return at;
}

} // namespace zub
