/*
 * Gives the texts for three enums of the game protocol; the numbers are written by hand and must
 * follow the enumerators, as 2 does for Draw.
 */
#include "net/rtnet/NetworkTypes.h"

namespace quelt {

zub::EnumNames NamesOf(NetworkEncryptedResultEnum) {
    static constexpr zub::EnumName names[] = {{"ok", 0}, {"err", 1}};
    return names;
}

zub::EnumNames NamesOf(QueltNetworkGameResult) {
    static constexpr zub::EnumName names[] = {{"P1Win", 0}, {"P2Win", 1}, {"Draw", 2}};
    return names;
}

zub::EnumNames NamesOf(QueltNetworkGameEndReason) {
    static constexpr zub::EnumName names[] = {{"inProgress", 0}, {"win", 1}, {"timeout", 2}, {"concede", 3}};
    return names;
}

} // namespace quelt
