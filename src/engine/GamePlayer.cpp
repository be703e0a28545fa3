/*
 * Keeps a player's gold, identity and banished cards, and answers what the player can pay for.
 * Gold is one general amount plus one per faction; a single table links each faction to its field,
 * and all access by alignment or card goes through it. Properties and buffs are not held here but
 * read from the GameState passed in.
 */
#include "engine/GamePlayer.h"

#include "engine/GameState.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

namespace {

// Gold is a pointer to member, so one row serves any player, for reading and for writing.
struct FactionGold {
    PropertyId Faction;
    std::string_view Alignment;
    int GamePlayer::*Gold;
};

// In the order in which they are spent.
constexpr FactionGold factionGolds[] = {{PropertyId::FactionEvil, "Evil", &GamePlayer::EvilGold},
                                        {PropertyId::FactionGood, "Good", &GamePlayer::GoodGold},
                                        {PropertyId::FactionSage, "Sage", &GamePlayer::SageGold},
                                        {PropertyId::FactionWild, "Wild", &GamePlayer::WildGold}};

// An alignment that matches no row exactly, the empty text included, means the general gold.
int GamePlayer::*goldOf(std::string_view alignment) {
    const auto faction = std::ranges::find(factionGolds, alignment, &FactionGold::Alignment);
    return faction == std::end(factionGolds) ? &GamePlayer::Gold : faction->Gold;
}

// The faction gold that pays for the card, if there is any.
const FactionGold* payingFaction(const GamePlayer& player, const GameCard& card, const GameState& state) {
    // The first match in table order wins: a card both evil and good takes EvilGold while there is
    // some, then GoodGold.
    const auto faction = std::ranges::find_if(factionGolds, [&](const FactionGold& gold) {
        return player.*gold.Gold > 0 && card.Is(state, gold.Faction);
    });
    return faction == std::end(factionGolds) ? nullptr : faction;
}

} // namespace

GamePlayer::GamePlayer(Identity identity, int health)
    : Health(health), playerId_(identity.PlayerId),
      identity_(std::make_shared<const Identity>(std::move(identity))) {}

void GamePlayer::SetAvatar(std::string avatar) {
    // The identity is const and shared, so a change builds a new one; copies of this player made
    // earlier keep the old avatar.
    Identity changed = *identity_;
    changed.Avatar = std::move(avatar);
    identity_ = std::make_shared<const Identity>(std::move(changed));
}

void GamePlayer::SetPlaymat(std::string playmat) {
    Identity changed = *identity_;
    changed.Playmat = std::move(playmat);
    identity_ = std::make_shared<const Identity>(std::move(changed));
}

bool GamePlayer::HasGold() const {
    return Gold > 0 ||
           std::ranges::any_of(factionGolds, [&](const FactionGold& gold) { return this->*gold.Gold > 0; });
}

int GamePlayer::GetGold(std::string_view alignment) const {
    return this->*goldOf(alignment);
}

void GamePlayer::SetGold(int value, std::string_view alignment) {
    this->*goldOf(alignment) = value;
}

void GamePlayer::AddGold(int value, std::string_view alignment) {
    this->*goldOf(alignment) += value;
}

void GamePlayer::AddBanished(int cardId) {
    // An id already present is left alone, so the list holds no duplicates and keeps the order of
    // banishing.
    if (std::ranges::find(*banished_, cardId) == banished_->end()) banished_.Edit().push_back(cardId);
}

// A card with a cost below 1 can be played without gold, but its powers cannot: that exemption
// holds only when isPower is false.
bool GamePlayer::CanPay(const GameCard& card, const GameState& state, bool isPower) const {
    return Gold > 0 || (!isPower && card.GoldCost() < 1) || payingFaction(*this, card, state);
}

// Takes one gold per call, whatever the card's GoldCost. Matching faction gold goes before general
// gold, which could pay for anything.
void GamePlayer::PayGold(const GameCard& card, const GameState& state) {
    const FactionGold* faction = payingFaction(*this, card, state);
    --(this->*(faction ? faction->Gold : &GamePlayer::Gold));
}

bool GamePlayer::Is(const GameState& state, PropertyId property) const {
    return state.PlayerProperties.Has(PlayerId(), property);
}

// The buffs are applied to a copy, so this player keeps its base values and repeated calls do not
// add up.
GamePlayer GamePlayer::Buffed(const GameState& state) const {
    GamePlayer player = *this;
    for (const BuffBase& buff : state.PlayerBuffs.AllBuffs(PlayerId())) buff.ApplyPlayer(player);
    return player;
}

std::string GamePlayer::ToString() const {
    return fmt::format("[id:{} Name:{}]", PlayerId(), Name());
}

} // namespace QueltServerCore
