#include "foundation/AesCipher.h"

#include "foundation/Errors.h"

#include <memory>
#include <openssl/evp.h>
#include <openssl/rand.h>

namespace zub {

namespace {

constexpr std::size_t blockSize = 16;

enum class Direction { Decrypt = 0, Encrypt = 1 };

struct FreeContext {
    void operator()(EVP_CIPHER_CTX* context) const { EVP_CIPHER_CTX_free(context); }
};

const unsigned char* bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

// An empty iv stands for the mode that has none and pads nothing.
std::string run(Direction direction, std::string_view key, std::string_view iv, std::string_view input) {
    bool isEcb = iv.empty();
    if (key.size() != blockSize || (!isEcb && iv.size() != blockSize))
        throw CryptographicError("Specified key or vector has a wrong size");
    std::unique_ptr<EVP_CIPHER_CTX, FreeContext> context(EVP_CIPHER_CTX_new());
    std::string output(input.size() + blockSize, '\0');
    auto* start = reinterpret_cast<unsigned char*>(output.data());
    int length = 0;
    int rest = 0;
    bool isDone =
        context &&
        EVP_CipherInit_ex(context.get(), isEcb ? EVP_aes_128_ecb() : EVP_aes_128_cbc(), nullptr, bytes(key),
                          isEcb ? nullptr : bytes(iv), static_cast<int>(direction)) == 1 &&
        EVP_CIPHER_CTX_set_padding(context.get(), isEcb ? 0 : 1) == 1 &&
        EVP_CipherUpdate(context.get(), start, &length, bytes(input), static_cast<int>(input.size())) == 1 &&
        EVP_CipherFinal_ex(context.get(), start + length, &rest) == 1;
    if (!isDone) throw CryptographicError("Length or padding of the encrypted data is invalid");
    output.resize(length + rest);
    return output;
}

} // namespace

std::string AesCipher::EncryptCbc(std::string_view key, std::string_view iv, std::string_view plain) {
    return run(Direction::Encrypt, key, iv, plain);
}

std::string AesCipher::DecryptCbc(std::string_view key, std::string_view iv, std::string_view encrypted) {
    return run(Direction::Decrypt, key, iv, encrypted);
}

std::string AesCipher::EncryptEcb(std::string_view key, std::string_view plain) {
    return run(Direction::Encrypt, key, {}, plain);
}

std::string AesCipher::DecryptEcb(std::string_view key, std::string_view encrypted) {
    return run(Direction::Decrypt, key, {}, encrypted);
}

std::string AesCipher::RandomBytes(std::size_t count) {
    std::string random(count, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(random.data()), static_cast<int>(count)) != 1)
        throw CryptographicError("No random bytes");
    return random;
}

} // namespace zub
