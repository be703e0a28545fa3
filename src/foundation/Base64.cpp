/*
 * Converts bytes to Base64 and back with OpenSSL's block functions, which work on groups of three
 * bytes and four letters. Decoding drops blanks, checks length, padding and letters itself, and at
 * the end cuts off the bytes that stand for padding.
 */
#include "foundation/Base64.h"

#include "foundation/Errors.h"

#include <openssl/evp.h>

namespace zub {

namespace {

constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

[[noreturn]] void fail() {
    throw FormatError("The input is not a valid Base64 text");
}

std::string withoutBlanks(std::string_view text) {
    std::string letters;
    letters.reserve(text.size());
    for (char c : text)
        if (c != ' ' && c != '\t' && c != '\r' && c != '\n') letters += c;
    return letters;
}

} // namespace

std::string ToBase64(std::string_view bytes) {
    // Each begun group of three bytes takes four letters, and EVP_EncodeBlock adds a closing zero:
    // 4 bytes need 9 places, of which resize keeps 8.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    int length =
        EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                        reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()));
    text.resize(length);
    return text;
}

std::string FromBase64(std::string_view text) {
    std::string letters = withoutBlanks(text);
    if (letters.size() % 4 != 0) fail();
    std::size_t padding = 0;
    while (padding < 2 && padding < letters.size() && letters[letters.size() - 1 - padding] == '=') ++padding;
    std::size_t count = letters.size() - padding;
    // The padding starts at `count`, and npos is larger than any index, so only a wrong letter
    // before the padding fails.
    if (letters.find_first_not_of(alphabet) < count) fail();

    std::string bytes(letters.size() / 4 * 3, '\0');
    EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                    reinterpret_cast<const unsigned char*>(letters.data()), static_cast<int>(letters.size()));
    // Eight letters with two '=' have a count of 6, so 4 of the 6 decoded bytes stay.
    bytes.erase(count * 3 / 4);
    return bytes;
}

} // namespace zub
