#pragma once

#include <string>

namespace zub {

// One encrypted message. As a text it is its three parts in Base64, joined by "#".
class AesString {
public:
    static constexpr std::size_t IvSize = 16;
    static constexpr std::size_t HmacSize = 4;

    AesString(std::string iniv, std::string inhmac, std::string incrypt)
        : Iv(std::move(iniv)), Hmac(std::move(inhmac)), Encrypted(std::move(incrypt)) {}

    // Throws an ArgumentError when the first two do not have their fixed lengths.
    static AesString Create(std::string iniv, std::string inhmac, std::string incrypt);
    static void CheckLength(const std::string& bytes, std::size_t n);

    std::string ToString() const;

    // Random for every message.
    std::string Iv;
    // The first bytes of the plain text's signature.
    std::string Hmac;
    std::string Encrypted;
};

} // namespace zub
