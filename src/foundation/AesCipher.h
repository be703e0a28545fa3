#pragma once

#include <string>
#include <string_view>

namespace zub {

// The plain AES-128 operations that the message formats are made of. They throw a CryptographicError when a
// key, a length or a padding is wrong.
class AesCipher {
public:
    static std::string EncryptCbc(std::string_view key, std::string_view iv, std::string_view plain);
    static std::string DecryptCbc(std::string_view key, std::string_view iv, std::string_view encrypted);
    // Without padding: whole blocks of 16 bytes.
    static std::string EncryptEcb(std::string_view key, std::string_view plain);
    static std::string DecryptEcb(std::string_view key, std::string_view encrypted);

    static std::string RandomBytes(std::size_t count);
};

} // namespace zub
