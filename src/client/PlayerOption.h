#pragma once

#include "foundation/DateTime.h"

#include <cstdint>
#include <optional>
#include <string>

namespace quelt {

// One user option in the plain settings. Every write is saved.
template <class T>
class PlayerOption {
public:
    constexpr PlayerOption(const char* key, T defaultValue)
        : Key(key), defaultValue_(std::move(defaultValue)) {}

    T Value() const;
    void SetValue(T value) const;

    // As it is stored: letter case counts.
    const char* const Key;

private:
    T defaultValue_;
};

// A text that may be missing; setting no text deletes the entry.
using OptionalText = std::optional<std::string>;

template <>
bool PlayerOption<bool>::Value() const;
template <>
void PlayerOption<bool>::SetValue(bool value) const;
template <>
std::int32_t PlayerOption<std::int32_t>::Value() const;
template <>
void PlayerOption<std::int32_t>::SetValue(std::int32_t value) const;
template <>
float PlayerOption<float>::Value() const;
template <>
void PlayerOption<float>::SetValue(float value) const;
template <>
OptionalText PlayerOption<OptionalText>::Value() const;
template <>
void PlayerOption<OptionalText>::SetValue(OptionalText value) const;

// A moment, kept to the second. While none is stored it is one day ago.
template <>
class PlayerOption<zub::DateTime> {
public:
    explicit constexpr PlayerOption(const char* key) : Key(key) {}

    zub::DateTime Value() const;
    void SetValue(zub::DateTime value) const;

    const char* const Key;
};

} // namespace quelt
