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

struct OnlineGameTypeHelper {
    // The type that a list of games names, in any letter case. Only types that are listed have such a name;
    // for any other text it throws an ArgumentError with that text.
    static OnlineGameType Parse(std::string_view text);
};

} // namespace quelt
