#include "campaign/tutorial/view/IBbView.h"

#include "foundation/Errors.h"

namespace quelt {

namespace {

constexpr zub::EnumName scrollerNames[] = {
    {"Null", 0},        {"LocalHand", 1},     {"LocalDeck", 2},   {"LocalDiscard", 3},
    {"LocalInPlay", 4}, {"LocalAttack", 5},   {"OppHand", 6},     {"OppDeck", 7},
    {"OppDiscard", 8},  {"OppInPlay", 9},     {"OppAttack", 10},  {"LocalCast", 11},
    {"OppCast", 12},    {"DestroyToken", 13}, {"StartToken", 14}, {"LoyaltyCast", 15}};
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

namespace BbViewExtensions {

BbCardRef GetCard(const IBbView& view, BbScroller scroller, std::string_view stringId) {
    for (const BbCardRef& card : view.GetCards(scroller))
        if (card->StringId() == stringId) return card;
    throw zub::KeyNotFoundError("There is no card " + std::string(stringId) + " in this place");
}

BbCards GetCards(const IBbView& view, BbScroller scroller,
                 const std::function<bool(const IBbCard&)>& predicate) {
    BbCards cards = view.GetCards(scroller);
    std::erase_if(cards, [&predicate](const BbCardRef& card) { return !predicate(*card); });
    return cards;
}

} // namespace BbViewExtensions

} // namespace quelt
