#pragma once

#include "foundation/Option.h"

namespace zub::Lazy {

// The value, or what the function makes when it is still null: `field = Lazy::Init(field, make)`.
template <class T, class Function>
T Init(T value, Function&& make) {
    return IsNull(value) ? T(make()) : value;
}

} // namespace zub::Lazy
