#pragma once

#include "foundation/ValueTypes.h"

namespace quelt {

// How an online draft stands.
enum class DraftStatus : int {
    InProgress,
    P1Timeout,
    P2Timeout,
    BothTimeout,
    P1Concede,
    P2Concede,
    Finished
};
zub::EnumNames NamesOf(DraftStatus);

} // namespace quelt
