#pragma once

#include "foundation/ZubRandom.h"

#include <utility>

namespace zub {

// Shuffles in place and returns the list. The draws are part of what the game server relies on: from the end
// of the list, one for every element but the first.
template <class List>
List& ShuffleList(List& list, ZubRandom& random) {
    using std::swap;
    for (int n = static_cast<int>(list.size()); n > 1; --n) swap(list[random.Range(n)], list[n - 1]);
    return list;
}

} // namespace zub
