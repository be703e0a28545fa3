#pragma once

#include <string>
#include <string_view>

namespace zub {

// Turns a text into one that others cannot read, and back.
class ZubEncrypter {
public:
    virtual ~ZubEncrypter() = default;
    virtual std::string Encrypt(std::string_view text) const = 0;
    virtual std::string Decrypt(std::string_view text) const = 0;
};

// Leaves texts as they are.
class ZubNullEncrypter : public ZubEncrypter {
public:
    std::string Encrypt(std::string_view text) const override { return std::string(text); }
    std::string Decrypt(std::string_view text) const override { return std::string(text); }
};

// Encrypts each block for itself and signs nothing, so equal blocks show and changes go unnoticed: good for
// keeping a text from curious eyes, not for secrets.
class ZubAesEncrypter : public ZubEncrypter {
public:
    // Derives the key from a password.
    ZubAesEncrypter(std::string_view pwd, std::string_view salt, int iters = 1000);
    // Takes 16 bytes.
    explicit ZubAesEncrypter(std::string key);

    std::string Encrypt(std::string_view text) const override;
    std::string Decrypt(std::string_view text) const override;

    // The encrypted bytes alone. They hold their length, so what follows the data does not matter.
    std::string EncryptBytes(std::string_view plain) const;
    std::string DecryptBytes(std::string_view encrypted) const;

private:
    std::string mKey;
};

} // namespace zub
