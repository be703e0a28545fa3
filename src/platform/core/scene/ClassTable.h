#pragma once

#include "platform/core/scene/Component.h"

#include <cstddef>
#include <limits>
#include <string>
#include <typeinfo>
#include <vector>

namespace platform::detail {

// Looking up components by class happens all the time, a dynamic_cast each time would be felt. Components of
// one C++ class have one number, and each class or interface that is ever asked for remembers where it lies
// in the components of each number.

int ClassNumberOf(const std::type_info& type);
// The class's name without its namespace.
std::string ClassText(const std::type_info& type);
[[noreturn]] void ThrowNoComponent(const Object& object, const std::type_info& type);

constexpr std::ptrdiff_t NotAsked = std::numeric_limits<std::ptrdiff_t>::min();
constexpr std::ptrdiff_t NotA = NotAsked + 1;

template <class T>
std::ptrdiff_t OffsetIn(Component& component) {
    static std::vector<std::ptrdiff_t> offsets;
    auto number = static_cast<std::size_t>(component.ClassNumber());
    if (number >= offsets.size()) offsets.resize(number + 16, NotAsked);
    std::ptrdiff_t& offset = offsets[number];
    if (offset == NotAsked) {
        T* found = dynamic_cast<T*>(&component);
        offset = found ? reinterpret_cast<char*>(found) - reinterpret_cast<char*>(&component) : NotA;
    }
    return offset;
}

// The component as a T, null when it is none.
template <class T>
T* CastTo(Component& component) {
    std::ptrdiff_t offset = OffsetIn<T>(component);
    return offset == NotA ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(&component) + offset);
}

} // namespace platform::detail
