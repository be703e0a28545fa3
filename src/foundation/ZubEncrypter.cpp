/*
 * Encrypts through AesCipher in ECB mode and wraps the result as text. Encrypt joins two Base64
 * parts with the separator, a random block and the output of EncryptBytes; Decrypt splits them and
 * gives the second to DecryptBytes. The byte functions store the length in front of the data,
 * which lets the padding be cut off again.
 */
#include "foundation/ZubEncrypter.h"

#include "foundation/AesCipher.h"
#include "foundation/Base64.h"
#include "foundation/Errors.h"

#include <charconv>
#include <fmt/format.h>
#include <openssl/evp.h>

namespace zub {

namespace {

constexpr std::size_t blockSize = 16;
// The length before the data, in hexadecimal digits.
constexpr std::size_t lengthSize = 8;
// Base64 does not use this character, so the first match in Decrypt is the real border.
constexpr std::string_view separator = "###";

} // namespace

// The key gets its 16 bytes before the derivation, which takes its output length from mKey.size()
// and writes into that buffer.
ZubAesEncrypter::ZubAesEncrypter(std::string_view pwd, std::string_view salt, int iters)
    : mKey(blockSize, '\0') {
    if (PKCS5_PBKDF2_HMAC_SHA1(pwd.data(), static_cast<int>(pwd.size()),
                               reinterpret_cast<const unsigned char*>(salt.data()),
                               static_cast<int>(salt.size()), iters, static_cast<int>(mKey.size()),
                               reinterpret_cast<unsigned char*>(mKey.data())) != 1)
        throw CryptographicError("Cannot derive a key");
}

ZubAesEncrypter::ZubAesEncrypter(std::string key) : mKey(std::move(key)) {}

std::string ZubAesEncrypter::Encrypt(std::string_view text) const {
    return ToBase64(AesCipher::RandomBytes(blockSize)) + std::string(separator) +
           ToBase64(EncryptBytes(text));
}

std::string ZubAesEncrypter::Decrypt(std::string_view text) const {
    std::size_t position = text.find(separator);
    if (position == std::string_view::npos) throw CryptographicError("Unable to parse");
    // The vector before the separator has no effect on the data, but must be one.
    FromBase64(text.substr(0, position));
    return DecryptBytes(FromBase64(text.substr(position + separator.size())));
}

std::string ZubAesEncrypter::EncryptBytes(std::string_view plain) const {
    std::string stream = fmt::format("{:08X}", plain.size());
    stream += plain;
    // Rounds up to whole blocks, filling with zero bytes. With 5 bytes of data, 13 becomes 16;
    // with 9, 17 becomes 32.
    stream.resize((stream.size() + blockSize - 1) / blockSize * blockSize);
    return AesCipher::EncryptEcb(mKey, stream);
}

std::string ZubAesEncrypter::DecryptBytes(std::string_view encrypted) const {
    std::string stream = AesCipher::DecryptEcb(mKey, encrypted);
    std::size_t length = 0;
    const char* digits = stream.data();
    // The size test must come first: it keeps the digits inside the stream and the later
    // subtraction from wrapping. All eight characters must be hexadecimal digits.
    if (stream.size() < lengthSize ||
        std::from_chars(digits, digits + lengthSize, length, 16).ptr != digits + lengthSize ||
        length > stream.size() - lengthSize)
        throw CryptographicError("Unable to parse");
    return stream.substr(lengthSize, length);
}

} // namespace zub
