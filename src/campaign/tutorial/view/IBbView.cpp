/*
 * Holds the names of card places and of the transitions between them, and returns the table that
 * fits the enum type of the argument. The argument's value plays no part.
 */
#include "campaign/tutorial/view/IBbView.h"

namespace quelt {

namespace {

// The numbers follow the order of BbScroller; inserting a place in the enum shifts all later ones
// here.
constexpr zub::EnumName scrollerNames[] = {
    {"Null", 0},        {"LocalHand", 1},     {"LocalDeck", 2},   {"LocalDiscard", 3},
    {"LocalInPlay", 4}, {"LocalAttack", 5},   {"OppHand", 6},     {"OppDeck", 7},
    {"OppDiscard", 8},  {"OppInPlay", 9},     {"OppAttack", 10},  {"LocalCast", 11},
    {"OppCast", 12},    {"DestroyToken", 13}, {"StartToken", 14}, {"LoyaltyCast", 15}};
// These must keep step with CardMoveTransition in the same way.
constexpr zub::EnumName transitionNames[] = {
    {"OppBanishTransition", 0}, {"LocalBanishTransition", 1},  {"BreakChampionTransition", 2},
    {"DieTokenTransition", 3},  {"PlayChampionTransition", 4}, {"CastTransition", 5},
    {"DrawTransition", 6},      {"AddTokenTransition", 7},     {"AttackTransition", 8},
    {"BlockTransition", 9},     {"DiscardTransition", 10}};

} // namespace

zub::EnumNames NamesOf(BbScroller) {
    return scrollerNames;
}
zub::EnumNames NamesOf(CardMoveTransition) {
    return transitionNames;
}

} // namespace quelt
