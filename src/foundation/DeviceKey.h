#pragma once

#include <array>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace zub {

// A random key that this device made for itself at the first run; it lies in a file that only its owner can
// read. What it has sealed can be opened on this device alone.
class DeviceKey {
public:
    explicit DeviceKey(const std::filesystem::path& file);

    // The name says what the secret is for: sealed bytes open only under the name they were sealed with.
    std::string Seal(std::string_view name, std::string_view secret) const;
    // None when the bytes are damaged or were sealed with another key or name.
    std::optional<std::string> Open(std::string_view name, std::string_view sealed) const;

private:
    std::array<unsigned char, 32> key_{};
};

} // namespace zub
