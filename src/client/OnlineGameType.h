#pragma once

#include "foundation/ValueTypes.h"

namespace quelt {

// The kinds of games that players play against each other. The game server knows them by these numbers and
// names.
enum class OnlineGameType : int {
    none,
    Beginner,
    Constructed,
    Sealed,
    GloamDraft,
    Random30,
    ExtendedConstructed,
    QuickMatch,
    Thistle
};
zub::EnumNames NamesOf(OnlineGameType);

} // namespace quelt
