/*
 * Turns a selector's settings into the cards and players it covers in a given game state. For
 * cards, each entry of Locs adds what it finds in its players' zones, then the source card is
 * taken out or put in, and at last the list is sorted and cut; that order decides which cards
 * survive the cut. Players come from entries of their own and are neither sorted nor cut.
 * GetEffectTargets joins both results.
 */
#include "engine/effects/TargetSelector.h"

#include "engine/GameState.h"
#include "foundation/Errors.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

namespace {

// An unknown name gives 0 for every card, and as the sort is stable, the list then stays as it
// was. Health is what Damage leaves of Defense: 5 with Damage 2 gives 3.
int orderValue(std::string_view orderBy, const GameCard& card, const GameState& state) {
    if (orderBy == "Health") return card.Defense(state) - card.Damage(state);
    if (orderBy == "Offense") return card.Offense(state, true);
    if (orderBy == "Defense") return card.Defense(state);
    if (orderBy == "Damage") return card.Damage(state);
    return 0;
}

template <class Enum>
std::string namesOf(const std::vector<Enum>& words) {
    std::string names;
    for (Enum word : words) names += zub::ToText(word);
    return names;
}

} // namespace

const GameCard& CardProcessRequest::RequiredCard() const {
    if (Card) return *Card;
    throw zub::InvalidOperationError("There is no card that this could be about");
}

// With no filters every card passes. The request must already carry the card to be tested, which
// AddTargets sees to with WithCard.
bool TargetSelectorLoc::IsCardFilter(const CardProcessRequest& request) const {
    return std::ranges::all_of(CardFilters, [&](const auto& filter) { return filter->IsValid(request); });
}

void TargetSelectorLoc::AddTargets(CardList& targets, const CardProcessRequest& request, int queuePlayerId,
                                   bool excludeUntargetable) const {
    const GameState& state = request.State;
    for (TargetSelectorPlayerEnum word : Player) {
        const GamePlayer& player =
            GameState_TargetSelectorPlayer::GetPlayerFor(state, word, request.Card, queuePlayerId);
        if (ExcludeUntargetablePlayer && player.Is(state, PropertyId::Untargetable)) continue;
        for (CardLocation location : Loc) {
            // Only cards found before this zone are compared. Duplicates come from there: two
            // words in Player may stand for one player, or an earlier entry may have covered the
            // same zone.
            const auto before = std::ssize(targets); // a zone holds no card twice
            const auto isNew = [&](const GameCard& card) {
                // Built anew for each card, as push_back can invalidate an iterator kept from
                // before.
                const auto end = targets.begin() + before;
                return std::find(targets.begin(), end, card) == end;
            };
            // Untargetable cards outside play stay selectable even when the caller excludes them.
            const bool mayExclude = excludeUntargetable && location == CardLocation::InPlay;
            for (const GameCard& card : state.AllCards(location))
                if (card.ControllerId(state) == player.PlayerId() && IsCardFilter(request.WithCard(card)) &&
                    !(mayExclude && card.Is(state, PropertyId::Untargetable)) && isNew(card))
                    targets.push_back(card);
        }
    }
}

std::string TargetSelectorLoc::ToString() const {
    std::string text = "QueltServerCore.TargetSelectorLoc" + namesOf(Player) + namesOf(Loc);
    for (const auto& filter : CardFilters) text += filter->ToString();
    return text;
}

const zub::MemberTable& TargetSelectorLoc::GetMembers() const {
    using zub::Field;
    static const zub::Member members[] = {
        Field<&TargetSelectorLoc::Loc>("Loc"),
        Field<&TargetSelectorLoc::ExcludeUntargetablePlayer>("ExcludeUntargetablePlayer"),
        Field<&TargetSelectorLoc::Player>("Player")};
    static const zub::MemberTable table{"TargetSelectorLoc", nullptr, members};
    return table;
}

bool TargetSelectorPlayer::IsPlayerFilter(const GamePlayer& player, const GameState& state) const {
    return std::ranges::all_of(PlayerFilters,
                               [&](const auto& filter) { return filter->IsValid(player, state); });
}

// The pointers refer to the players that GetPlayerFor hands out, so the result must not outlive
// them.
PlayerTargets TargetSelectorPlayer::GetPlayers(const CardProcessRequest& request, int queuePlayerId) const {
    PlayerTargets players;
    for (TargetSelectorPlayerEnum word : Player) {
        const GamePlayer& player =
            GameState_TargetSelectorPlayer::GetPlayerFor(request.State, word, request.Card, queuePlayerId);
        if (IsPlayerFilter(player, request.State)) players.push_back(&player);
    }
    return players;
}

std::string TargetSelectorPlayer::ToString() const {
    return "QueltServerCore.TargetSelectorPlayer" + namesOf(Player);
}

const zub::MemberTable& TargetSelectorPlayer::GetMembers() const {
    static const zub::Member members[] = {zub::Field<&TargetSelectorPlayer::Player>("Player")};
    static const zub::MemberTable table{"TargetSelectorPlayer", nullptr, members};
    return table;
}

CardList TargetSelector::GetCardTargets(const CardProcessRequest& request, int queuePlayerId) const {
    // Returns before all other steps, so entries, order and Take have no effect here. A request
    // without a card throws.
    if (OnlySelf) return {request.RequiredCard()};

    CardList cards;
    for (const auto& entry : Locs) entry->AddTargets(cards, request, queuePlayerId, ExcludeUntargetable);
    // A source that is excluded and included keeps the place at which it was found.
    if (ExcludeSelf && !IncludeSelf)
        erase_if(cards, [&](const GameCard& card) { return card.Id == request.RequiredCard().Id; });
    // Added before the sort and the cut, so the source card is ranked like the others and Take can
    // still remove it. With IncludeSelf a request without a card throws, even when nothing else
    // was found.
    if (IncludeSelf && std::ranges::find(cards, request.RequiredCard()) == cards.end())
        cards.push_back(request.RequiredCard());

    if (!OrderBy.empty()) {
        const auto value = [&](const GameCard& card) {
            const int key = orderValue(OrderBy, card, request.State);
            // Negating the key, instead of reversing the list, keeps equal cards in the order
            // found. Values 3, 5, 3 become -3, -5, -3, so the 5 goes first and the two 3s follow
            // in their old order.
            return Desc ? -key : key;
        };
        std::ranges::stable_sort(cards, {}, value);
    }
    // Take 2 on five cards erases the last three, and a negative Take clears the list. The cast
    // keeps the comparison signed; against an unsigned size, -1 would count as a huge number and
    // nothing would be cut.
    if (Take != 0 && static_cast<int>(cards.size()) > Take)
        cards.erase(cards.begin() + std::max(Take, 0), cards.end());
    return cards;
}

PlayerTargets TargetSelector::GetPlayerTargets(const CardProcessRequest& request, int queuePlayerId) const {
    PlayerTargets players;
    for (const auto& entry : TargetPlayers)
        for (const GamePlayer* player : entry->GetPlayers(request, queuePlayerId)) players.push_back(player);
    return players;
}

std::vector<EffectTarget> TargetSelector::GetEffectTargets(const CardProcessRequest& request,
                                                           bool excludeUntargetable,
                                                           int queuePlayerId) const {
    const CardList cards = GetCardTargets(request, queuePlayerId);
    const PlayerTargets players = GetPlayerTargets(request, queuePlayerId);
    std::vector<EffectTarget> targets;
    targets.reserve(cards.size() + players.size());
    for (const GameCard& card : cards) targets.emplace_back(card, request.State);
    for (const GamePlayer* player : players)
        if (!excludeUntargetable || !player->Is(request.State, PropertyId::Untargetable))
            targets.emplace_back(*player);
    return targets;
}

// Order and Take do not show in this text, so selectors that differ only there look the same in
// it.
std::string TargetSelector::ToString() const {
    std::string text = "QueltServerCore.TargetSelector";
    for (const auto& entry : TargetPlayers) text += entry->ToString();
    text += "|";
    for (const auto& entry : Locs) text += entry->ToString();
    const auto flag = [](bool value) { return value ? "True" : "False"; };
    return text + fmt::format("|ExcludeUntargetable{}|ExcludeSelf{}|IncludeSelf{}|OnlySelf{}",
                              flag(ExcludeUntargetable), flag(ExcludeSelf), flag(IncludeSelf),
                              flag(OnlySelf));
}

const zub::MemberTable& TargetSelector::GetMembers() const {
    using zub::Field;
    static const zub::Member members[] = {Field<&TargetSelector::Desc>("Desc"),
                                          Field<&TargetSelector::ExcludeSelf>("ExcludeSelf"),
                                          Field<&TargetSelector::ExcludeUntargetable>("ExcludeUntargetable"),
                                          Field<&TargetSelector::IncludeSelf>("IncludeSelf"),
                                          Field<&TargetSelector::OnlySelf>("OnlySelf"),
                                          Field<&TargetSelector::OrderBy>("OrderBy"),
                                          Field<&TargetSelector::SelectCards>("SelectCards"),
                                          Field<&TargetSelector::SelectPlayers>("SelectPlayers"),
                                          Field<&TargetSelector::Take>("Take")};
    static const zub::MemberTable table{"TargetSelector", nullptr, members};
    return table;
}

std::shared_ptr<const TargetSelector> TargetSelector::Self() {
    // Built on the first call and then shared by all callers, which get it as const. The lambda
    // sets OnlySelf before the pointer is stored.
    static const auto self = [] {
        auto selector = std::make_shared<TargetSelector>();
        selector->OnlySelf = true;
        return selector;
    }();
    return self;
}

} // namespace QueltServerCore
