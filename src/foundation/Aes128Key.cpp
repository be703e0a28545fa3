#include "foundation/Aes128Key.h"

namespace zub {

Aes128Key Aes128Key::Salt(std::int32_t salt) const {
    return {k1() ^ salt, k2() ^ salt, k3() ^ salt, k4() ^ salt};
}

std::array<unsigned char, 16> Aes128Key::Bytes() const {
    std::array<unsigned char, 16> bytes;
    for (std::size_t i = 0; i < bytes.size(); ++i)
        bytes[i] = static_cast<unsigned char>(static_cast<std::uint32_t>(words_[i / 4]) >> (i % 4 * 8));
    return bytes;
}

} // namespace zub
