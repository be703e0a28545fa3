#pragma once

#include <array>
#include <cstdint>

namespace zub {

// The key of encrypted messages, made of four words. The same bytes encrypt a message and sign it.
class Aes128Key {
public:
    Aes128Key(std::int32_t k1, std::int32_t k2, std::int32_t k3, std::int32_t k4) : words_{k1, k2, k3, k4} {}

    std::int32_t k1() const { return words_[0]; }
    std::int32_t k2() const { return words_[1]; }
    std::int32_t k3() const { return words_[2]; }
    std::int32_t k4() const { return words_[3]; }

    // The key of one online game: this one mixed with the game's id. Salting twice gives the old key back.
    Aes128Key Salt(std::int32_t salt) const;

    // The words in order, each with its lowest byte first.
    std::array<unsigned char, 16> Bytes() const;

private:
    std::array<std::int32_t, 4> words_;
};

} // namespace zub
