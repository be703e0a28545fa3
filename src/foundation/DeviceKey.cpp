#include "foundation/DeviceKey.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"

#include <fcntl.h>
#include <memory>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <sys/stat.h>
#include <unistd.h>

namespace zub {

namespace {

// Sealed bytes: nonce, AES-256-GCM ciphertext, tag.
constexpr int nonceSize = 12;
constexpr int tagSize = 16;

struct FreeContext {
    void operator()(EVP_CIPHER_CTX* context) const { EVP_CIPHER_CTX_free(context); }
};
using Context = std::unique_ptr<EVP_CIPHER_CTX, FreeContext>;

const unsigned char* bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

void check(bool isDone, const char* message) {
    if (!isDone) throw CryptographicError(message);
}

template <std::size_t Size>
bool readKey(const std::filesystem::path& path, std::array<unsigned char, Size>& key) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return false;
    fchmod(file, 0600);
    bool isWhole = read(file, key.data(), Size) == static_cast<ssize_t>(Size);
    close(file);
    return isWhole;
}

// Under another name first, so that a crash leaves no half key behind.
template <std::size_t Size>
bool writeKey(const std::filesystem::path& path, const std::array<unsigned char, Size>& key) {
    std::error_code ignored;
    std::filesystem::create_directories(path.parent_path(), ignored);
    std::string temporary = path.string() + ".new";
    unlink(temporary.c_str());
    int file = open(temporary.c_str(), O_CREAT | O_EXCL | O_WRONLY | O_CLOEXEC, 0600);
    if (file < 0) return false;
    bool isWritten = write(file, key.data(), Size) == static_cast<ssize_t>(Size) && fsync(file) == 0;
    close(file);
    return isWritten && rename(temporary.c_str(), path.c_str()) == 0;
}

} // namespace

DeviceKey::DeviceKey(const std::filesystem::path& file) {
    if (readKey(file, key_)) return;
    check(RAND_bytes(key_.data(), static_cast<int>(key_.size())) == 1, "No random bytes");
    // A whole key that cannot be read today stays: only it opens what it has sealed.
    std::error_code ignored;
    const bool isWhole = std::filesystem::file_size(file, ignored) == key_.size();
    if (isWhole || !writeKey(file, key_))
        ZubLogger::LogError("Cannot use " + file.string() + ": secure settings will be lost at the end");
}

std::string DeviceKey::Seal(std::string_view name, std::string_view secret) const {
    std::string sealed(nonceSize + secret.size() + tagSize, '\0');
    unsigned char* nonce = bytes(sealed);
    unsigned char* encrypted = nonce + nonceSize;
    unsigned char* tag = encrypted + secret.size();
    Context context(EVP_CIPHER_CTX_new());
    int length = 0;
    check(context && RAND_bytes(nonce, nonceSize) == 1 &&
              EVP_EncryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, key_.data(), nonce) == 1 &&
              EVP_EncryptUpdate(context.get(), nullptr, &length, bytes(name),
                                static_cast<int>(name.size())) == 1 &&
              EVP_EncryptUpdate(context.get(), encrypted, &length, bytes(secret),
                                static_cast<int>(secret.size())) == 1 &&
              EVP_EncryptFinal_ex(context.get(), tag, &length) == 1 &&
              EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, tagSize, tag) == 1,
          "Cannot encrypt a setting");
    return sealed;
}

std::optional<std::string> DeviceKey::Open(std::string_view name, std::string_view sealed) const {
    if (sealed.size() < nonceSize + tagSize) return std::nullopt;
    std::string_view encrypted = sealed.substr(nonceSize, sealed.size() - nonceSize - tagSize);
    std::string tag(sealed.substr(sealed.size() - tagSize));
    std::string secret(encrypted.size(), '\0');
    Context context(EVP_CIPHER_CTX_new());
    int length = 0;
    bool isOpen =
        context &&
        EVP_DecryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, key_.data(), bytes(sealed)) == 1 &&
        EVP_DecryptUpdate(context.get(), nullptr, &length, bytes(name), static_cast<int>(name.size())) == 1 &&
        EVP_DecryptUpdate(context.get(), bytes(secret), &length, bytes(encrypted),
                          static_cast<int>(encrypted.size())) == 1 &&
        EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, tagSize, tag.data()) == 1 &&
        EVP_DecryptFinal_ex(context.get(), bytes(tag), &length) == 1;
    return isOpen ? std::optional(std::move(secret)) : std::nullopt;
}

} // namespace zub
