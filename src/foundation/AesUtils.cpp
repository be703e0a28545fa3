/*
 * Turns plain bytes into a message of three parts (IV, signature and encrypted bytes) and back.
 * Encoding draws a new IV, encrypts in CBC mode and signs the plain bytes, not the encrypted ones;
 * decoding therefore has to split, decrypt and only then check the signature. One key serves both
 * the cipher and the HMAC. Failures leave as exceptions, so a caller gets the whole plain text or
 * nothing.
 */
#include "foundation/AesUtils.h"

#include "foundation/AesCipher.h"
#include "foundation/Base64.h"
#include "foundation/Errors.h"
#include "foundation/Text.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

namespace zub {

namespace {

std::string keyBytes(const Aes128Key& key) {
    auto bytes = key.Bytes();
    return {bytes.begin(), bytes.end()};
}

} // namespace

AesString AesUtils::EncodeAesString(const Aes128Key& key, std::string_view plainText) {
    return EncodeAesBytes(key, plainText);
}

AesString AesUtils::EncodeAesBytes(const Aes128Key& key, std::string_view plainBytes) {
    std::string iv = AesCipher::RandomBytes(AesString::IvSize);
    std::string encrypted = AesCipher::EncryptCbc(keyBytes(key), iv, plainBytes);
    // SHA-256 gives 32 bytes, of which HmacSize are kept. verifyHmac cuts its own hash in the same
    // way, so the two places have to change together.
    std::string hmac = hmacHash(key, plainBytes).substr(0, AesString::HmacSize);
    return AesString::Create(std::move(iv), std::move(hmac), std::move(encrypted));
}

std::string AesUtils::DecodeAes128String(std::string_view encText, const Aes128Key& key) {
    return DecodeAes128SBytes(encText, key);
}

std::string AesUtils::DecodeAes128SBytes(std::string_view encText, const Aes128Key& key) {
    AesString message = ParseAesString(encText);
    std::string plain = DecodeAes128(key, message.Iv, message.Encrypted);
    verifyHmac(message.Hmac, key, plain);
    return plain;
}

AesString AesUtils::ParseAesString(std::string_view encText) {
    // '#' is no Base64 letter, so the split cannot cut through a part. Any number of parts but
    // three throws here, before parts[2] is touched.
    auto parts = SafeStringSplit(encText, '#', 3);
    std::string iv = ParseBase64(parts[0]);
    std::string hmac = ParseBase64(parts[1]);
    return AesString::Create(std::move(iv), std::move(hmac), ParseBase64(parts[2]));
}

std::string AesUtils::DecodeAes128(const Aes128Key& key, std::string_view iv, std::string_view encrypted) {
    return AesCipher::DecryptCbc(keyBytes(key), iv, encrypted);
}

std::string AesUtils::hmacHash(const Aes128Key& key, std::string_view bytes) {
    std::string secret = keyBytes(key);
    std::string hash(32, '\0');
    unsigned int length = 0;
    if (!HMAC(EVP_sha256(), secret.data(), static_cast<int>(secret.size()),
              reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(),
              reinterpret_cast<unsigned char*>(hash.data()), &length))
        throw CryptographicError("Cannot sign a message");
    return hash;
}

void AesUtils::verifyHmac(std::string_view hmac, const Aes128Key& key, std::string_view bytes) {
    std::string expected = hmacHash(key, bytes).substr(0, AesString::HmacSize);
    // The sizes come first because CRYPTO_memcmp reads expected.size() bytes from both sides. Its
    // running time does not tell where the bytes differ.
    if (hmac.size() != expected.size() || CRYPTO_memcmp(hmac.data(), expected.data(), expected.size()) != 0)
        throw CryptographicError("verifyHmac failed");
}

std::string AesUtils::ParseBase64(std::string_view text) {
    return FromBase64(text);
}

std::vector<std::string_view> AesUtils::SafeStringSplit(std::string_view text, char separator,
                                                        std::size_t count) {
    std::vector<std::string_view> parts = Split(text, separator);
    if (parts.size() != count) throw ArgumentError("Incorrect split count");
    return parts;
}

} // namespace zub
