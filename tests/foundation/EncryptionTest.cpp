/*
 * Checks the encrypted text messages of AesUtils, the keys and Base64 coding they rest on, and the
 * separate format of ZubAesEncrypter. A message has three Base64 parts joined by '#': the IV, a
 * short HMAC and the encrypted data. One fixed message proves that foreign texts can be read,
 * round trips prove that writing and reading agree, and damaged copies of the fixed message show
 * which error each kind of damage gives.
 */
#include "foundation/AesUtils.h"
#include "foundation/Base64.h"
#include "foundation/Errors.h"
#include "foundation/ZubEncrypter.h"

#include <gtest/gtest.h>

using namespace zub;

namespace {

const Aes128Key key(1, -2, 1234, 0x12345678);
// Made with other tools.
const std::string message = "AAECAwQFBgcICQoLDA0ODw==#4W2rtA==#LZkreZhr4RukHBMD3u0akIrQF1BO4wkjLuWEWZX/XYU=";

// Turns the outcome into one text, so that a case which wrongly decodes shows up as "none: ...".
// The default needs ::key, because plain key would name the parameter itself.
std::string failureOf(const std::string& text, const Aes128Key& key = ::key) {
    try {
        return "none: " + AesUtils::DecodeAes128String(text, key);
    } catch (const Error& error) {
        return std::string(error.TypeName()) + ": " + error.Message();
    }
}

TEST(EncryptedMessages, ReadsWhatOthersWrote) {
    EXPECT_EQ(AesUtils::DecodeAes128String(message, key), "{\"move\":\"Päss\"}");
}

TEST(EncryptedMessages, WritesEveryMessageAnewWithTheSameSignature) {
    for (const std::string& text :
         {std::string(), std::string("0123456789abcdef"), std::string(100'000, 'x')}) {
        AesString first = AesUtils::EncodeAesString(key, text);
        AesString second = AesUtils::EncodeAesString(key, text);
        // Each call draws a new IV, which changes the encrypted data too; the HMAC stays equal, so
        // it can't depend on the IV.
        EXPECT_NE(first.Iv, second.Iv);
        EXPECT_NE(first.Encrypted, second.Encrypted);
        EXPECT_EQ(first.Hmac, second.Hmac);
        // Padding adds 1 to 16 bytes, a whole block when the text already fills its last one: 0
        // gives 16, 16 gives 32 and 100,000 gives 100,016.
        EXPECT_EQ(first.Encrypted.size(), text.size() / 16 * 16 + 16);
        EXPECT_EQ(AesUtils::DecodeAes128String(first.ToString(), key), text);
    }
}

TEST(EncryptedMessages, NamesWhatIsWrong) {
    struct Case {
        std::string Text;
        std::string Failure;
    };
    // Keeps the leading '#', so the cases below put only the first two parts before it.
    std::string encrypted = message.substr(message.rfind('#'));
    const Case cases[] = {
        {"", "ArgumentError: Incorrect split count"},
        {"AAAA#AAAA", "ArgumentError: Incorrect split count"},
        {message + "#", "ArgumentError: Incorrect split count"},
        {"AAECAwQFBgcICQoL#4W2rtA==" + encrypted, "ArgumentError: Incorrect length"},
        {"AAECAwQFBgcICQoLDA0ODw==#4W2r" + encrypted, "ArgumentError: Incorrect length"},
        {"AAECAwQFBgcICQoLDA0ODw==#5W2rtA==" + encrypted, "CryptographicError: verifyHmac failed"},
        {"?AECAwQFBgcICQoLDA0ODw==#4W2rtA==" + encrypted,
         "FormatError: The input is not a valid Base64 text"},
        {"AAECAwQFBgcICQoLDA0ODw==#4W2rtA==#AAAA",
         "CryptographicError: Length or padding of the encrypted data is invalid"},
        {"AAECAwQFBgcICQoLDA0ODw==#4W2rtA==#",
         "CryptographicError: Length or padding of the encrypted data is invalid"},
    };
    for (const Case& test : cases) EXPECT_EQ(failureOf(test.Text), test.Failure) << test.Text;
    // A wrong key may fail at the padding or at the HMAC, so only the type is compared:
    // "CryptographicError:" has 19 characters.
    EXPECT_EQ(failureOf(message, key.Salt(1)).substr(0, 19), "CryptographicError:");
}

TEST(EncryptedMessages, GamesHaveTheirOwnKeys) {
    // Salt applies XOR to the numbers: 1 ^ 15 = 14 and -2 ^ 15 = -15. The same salt applied twice
    // therefore gives back the key.
    Aes128Key salted = key.Salt(0x0f);
    EXPECT_EQ(salted.k1(), 14);
    EXPECT_EQ(salted.k2(), -15);
    EXPECT_EQ(salted.Salt(0x0f).Bytes(), key.Bytes());
    // Each number lies with its lowest byte first: -2 starts at byte 4 with 0xfe, 0x12345678 at
    // byte 12 with 0x78.
    EXPECT_EQ(key.Bytes()[4], 0xfe);
    EXPECT_EQ(key.Bytes()[12], 0x78);
}

TEST(Base64, ReadsOnlyWholeTexts) {
    for (const char* text : {"", "f", "fo", "foo", "foob", "\xff\xfe\x01"})
        EXPECT_EQ(FromBase64(ToBase64(text)), text);
    EXPECT_EQ(ToBase64("foob"), "Zm9vYg==");
    // Line breaks inside the text are skipped.
    EXPECT_EQ(FromBase64("Zm9v\r\nYg=="), "foob");
    for (const char* text : {"Z", "Zm9vYg", "Zm9vYg=", "=m9v", "Zm=v", "Z===", "Zm-v", "===="})
        EXPECT_THROW(FromBase64(text), FormatError) << text;
}

TEST(ZubEncrypter, GivesBackEveryText) {
    ZubAesEncrypter aes("password", "saltsalt");
    for (std::size_t length : {0, 1, 7, 8, 9, 500}) {
        std::string text(length, 'q');
        EXPECT_EQ(aes.Decrypt(aes.Encrypt(text)), text);
        EXPECT_EQ(ZubNullEncrypter().Decrypt(ZubNullEncrypter().Encrypt(text)), text);
    }
    // Here "###" stands between the first part and the data, and there is no HMAC part.
    EXPECT_EQ(aes.Decrypt("AAECAwQFBgcICQoLDA0ODw==###GANsUUfPUdwJkCfTllASzQ=="), "hello");
    EXPECT_THROW(aes.Decrypt("AAECAwQFBgcICQoLDA0ODw=="), CryptographicError);
    // Another key finds no length, or one beyond the data.
    EXPECT_THROW(ZubAesEncrypter("other", "saltsalt").Decrypt(aes.Encrypt("hello")), CryptographicError);
    ZubAesEncrypter plainKey(std::string(16, 'k'));
    EXPECT_EQ(plainKey.DecryptBytes(plainKey.EncryptBytes("abc")), "abc");
}

} // namespace
