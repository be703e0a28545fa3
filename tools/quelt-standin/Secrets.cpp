#include "Secrets.h"

#include "foundation/AesCipher.h"
#include "foundation/Base64.h"
#include "foundation/Text.h"

#include <fmt/core.h>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <stdexcept>

namespace standin {

namespace {

constexpr std::size_t saltSize = 16, keySize = 32, tokenSize = 24;

const unsigned char* bytes(const std::string& text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

std::string keyOf(const std::string& password, const std::string& salt, int cost) {
    constexpr std::uint64_t blocks = 8, rounds = 5, mostMemory = 64 << 20;
    std::string key(keySize, '\0');
    if (EVP_PBE_scrypt(password.data(), password.size(), bytes(salt), salt.size(),
                       static_cast<std::uint64_t>(cost), blocks, rounds, mostMemory, bytes(key),
                       key.size()) != 1)
        throw std::runtime_error("Cannot make a key of a password");
    return key;
}

} // namespace

std::string ProofOf(const std::string& password, int cost) {
    const std::string salt = zub::AesCipher::RandomBytes(saltSize);
    return fmt::format("{}:{}:{}", cost, zub::ToBase64(salt), zub::ToBase64(keyOf(password, salt, cost)));
}

bool IsPassword(const std::string& password, const std::string& proof) {
    const auto parts = zub::Split(proof, ':');
    if (parts.size() != 3) return false;
    const std::string key = zub::FromBase64(parts[2]);
    const std::string other = keyOf(password, zub::FromBase64(parts[1]), zub::ParseInt(parts[0]));
    return key.size() == other.size() && CRYPTO_memcmp(key.data(), other.data(), key.size()) == 0;
}

std::string RandomToken() {
    const std::string token = zub::ToBase64(zub::AesCipher::RandomBytes(tokenSize));
    // It also travels in addresses.
    return zub::ReplaceAll(zub::ReplaceAll(token, "+", "-"), "/", "_");
}

std::string DigestOf(const std::string& token) {
    std::string digest(EVP_MAX_MD_SIZE, '\0');
    unsigned size = 0;
    if (EVP_Digest(token.data(), token.size(), bytes(digest), &size, EVP_sha256(), nullptr) != 1)
        throw std::runtime_error("Cannot make a digest");
    digest.resize(size);
    return zub::ToBase64(digest);
}

} // namespace standin
