#pragma once

#include "foundation/Aes128Key.h"
#include "foundation/AesString.h"

#include <string>
#include <string_view>
#include <vector>

namespace zub {

// Writes and reads the encrypted messages of online games. Texts and bytes are both strings here; texts are
// UTF-8. The game server speaks the same format, so lengths, order and checks are fixed.
class AesUtils {
public:
    static AesString EncodeAesString(const Aes128Key& key, std::string_view plainText);
    static AesString EncodeAesBytes(const Aes128Key& key, std::string_view plainBytes);

    // Decrypts the text form of a message and checks its signature. Throws an ArgumentError, a FormatError or
    // a CryptographicError, depending on what is wrong with it.
    static std::string DecodeAes128String(std::string_view encText, const Aes128Key& key);
    static std::string DecodeAes128SBytes(std::string_view encText, const Aes128Key& key);

    static AesString ParseAesString(std::string_view encText);
    static std::string DecodeAes128(const Aes128Key& key, std::string_view iv, std::string_view encrypted);
    static std::string hmacHash(const Aes128Key& key, std::string_view bytes);
    static void verifyHmac(std::string_view hmac, const Aes128Key& key, std::string_view bytes);
    static std::string ParseBase64(std::string_view text);
    // Keeps empty parts; throws an ArgumentError unless there are exactly so many.
    static std::vector<std::string_view> SafeStringSplit(std::string_view text, char separator,
                                                         std::size_t count);
};

} // namespace zub
