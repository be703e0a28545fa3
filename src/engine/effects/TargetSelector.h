#pragma once

#include "engine/effects/CardProcessRequest.h"
#include "engine/effects/EffectTarget.h"
#include "engine/GameCard.h"
#include "foundation/Members.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace QueltServerCore {

class GamePlayer;

// A test that a card must pass to be selected.
class TargetCardFilter : public zub::Bindable {
public:
    // The factory by filter name; throws "Can't find type {0} of TargetCardFilter".
    static std::shared_ptr<TargetCardFilter> GetInstance(std::string_view type);
    virtual bool IsValid(const CardProcessRequest& request) const = 0;
    std::string_view Word; // its name in definitions
    // For diagnostics, like all text forms here.
    std::string ToString() const;
};

// A test that a player must pass.
class TargetPlayerFilter : public zub::Bindable {
public:
    static std::shared_ptr<TargetPlayerFilter> GetInstance(std::string_view type);
    virtual bool IsValid(const GamePlayer& player, const GameState& state) const = 0;
    std::string_view Word;
    std::string ToString() const;
};

using CardFilters = std::vector<std::shared_ptr<const TargetCardFilter>>;

// Cards from some zones of some players that pass every filter.
struct TargetSelectorLoc : zub::Bindable {
    std::vector<TargetSelectorPlayerEnum> Player;
    std::vector<CardLocation> Loc;
    bool ExcludeUntargetablePlayer = false;
    QueltServerCore::CardFilters CardFilters;

    // Adds those that are not in the list yet. `excludeUntargetable` concerns cards in play.
    void AddTargets(CardList& targets, const CardProcessRequest& request, int queuePlayerId,
                    bool excludeUntargetable) const;
    bool IsCardFilter(const CardProcessRequest& request) const;
    std::string ToString() const;
    const zub::MemberTable& GetMembers() const override;
};

// Some players that pass every filter.
struct TargetSelectorPlayer : zub::Bindable {
    std::vector<TargetSelectorPlayerEnum> Player;
    std::vector<std::shared_ptr<const TargetPlayerFilter>> PlayerFilters;

    PlayerTargets GetPlayers(const CardProcessRequest& request, int queuePlayerId) const;
    bool IsPlayerFilter(const GamePlayer& player, const GameState& state) const;
    std::string ToString() const;
    const zub::MemberTable& GetMembers() const override;
};

// Which cards and players something in a card's definition concerns. Built once, then shared and only read;
// to change one, copy it first. `queuePlayerId` is the player whose effect is being resolved, -1 for none.
class TargetSelector : public zub::Bindable {
public:
    std::vector<std::shared_ptr<const TargetSelectorLoc>> Locs;
    std::vector<std::shared_ptr<const TargetSelectorPlayer>> TargetPlayers;
    bool ExcludeUntargetable = false; // cards in play only
    bool ExcludeSelf = false, IncludeSelf = false, OnlySelf = false;
    std::string SelectCards, SelectPlayers; // selector texts, read by the loader
    int Take = 0;                           // 0 keeps all
    bool Desc = false;
    std::string OrderBy; // "Health", "Offense", "Defense" or "Damage"

    CardList GetCardTargets(const CardProcessRequest& request, int queuePlayerId = -1) const;
    PlayerTargets GetPlayerTargets(const CardProcessRequest& request, int queuePlayerId = -1) const;
    // Cards, then players. `excludeUntargetable` concerns the players only.
    std::vector<EffectTarget> GetEffectTargets(const CardProcessRequest& request, bool excludeUntargetable,
                                               int queuePlayerId = -1) const;
    std::string ToString() const;
    const zub::MemberTable& GetMembers() const override;

    // Selects the request's card and nothing else.
    static std::shared_ptr<const TargetSelector> Self();
};

using TargetSelectorPtr = std::shared_ptr<const TargetSelector>;

} // namespace QueltServerCore
