#pragma once

#include "engine/CardProperty.h"
#include "engine/Enums.h"
#include "foundation/InternedText.h"
#include "foundation/Members.h"
#include "foundation/ShortList.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace QueltServerCore {

class Ability;
class ChoiceEffect;
class ContinuousAbility;
class Effect;
class GameState;
class Power;
class TriggeredAbility;
struct CardData;
struct CardEval;

using AbilityPtr = std::shared_ptr<const Ability>;
using EffectPtr = std::shared_ptr<const Effect>;

// Everything about a card that is the same for all its copies: what its definition file says. Read once, then
// shared by every card and state of the games that use its repository.
struct CardDefinition : zub::Bindable {
    CardType Type = CardType::Event;
    std::string Name;
    std::string Variant = "regular";
    int GoldCost = 0;
    bool CanCancel = true;
    int OriginalOffense = 0, OriginalDefense = 0; // champions only
    std::vector<PropertyId> Properties;           // given to every copy for good
    std::vector<AbilityPtr> Abilities;
    EffectPtr MainEffect; // event cards only; may be missing
    std::vector<std::shared_ptr<const CardEval>> Evals;

    // Set once by Complete, after the fields above are filled.
    zub::InternedText CardName, StringId, CardVariant;
    std::vector<const Power*> Powers;   // the abilities that are powers, in order
    std::vector<const Effect*> Effects; // the effects found in the abilities, ability by ability
    std::vector<const TriggeredAbility*> TriggeredAbilities;
    std::vector<const ContinuousAbility*> ContinuousAbilities;
    bool HasContinuousAbility = false;
    bool ActsFromDiscard = false;             // a trigger or power works in a discard pile
    const ChoiceEffect* MainChoice = nullptr; // the main effect, when it is a choice

    void Complete();
    // Quick: most cards react to nothing.
    bool ReactsTo(TriggerTime time) const { return triggerTimes_ >> int(time) & 1; }
    const zub::MemberTable& GetMembers() const override;

    // The definition of a card that has a name and nothing else, such as the source card of a mulligan. Kept
    // for the life of the program.
    static const CardDefinition& Named(zub::InternedText name, int goldCost = 0);

private:
    std::uint32_t triggerTimes_ = 0; // one bit for each moment at which an ability acts
};

// The power of one card in a game. Its id is unique among all cards and powers of the game.
struct CardPower {
    const Power* Definition;
    int Id;
    int Card;
};

// A card in a game: a champion, which stays in play, attacks and blocks, or an event card, which acts once. A
// small value: copies are snapshots that do not follow the game. The state holds the only current version, so
// look a card up again after anything has happened.
struct GameCard {
    static constexpr PropertyId FACTIONS[] = {PropertyId::FactionEvil, PropertyId::FactionGood,
                                              PropertyId::FactionSage, PropertyId::FactionWild};

    GameCard() = default;
    explicit GameCard(const CardDefinition& definition);
    // An event card with a name and nothing else.
    static GameCard EventCard(zub::InternedText name, int id = -1, int ownerId = 0);

    int Id = -1;
    CardLocation Location = CardLocation::Hand;
    CardPosition Position = CardPosition::Prepared; // champions only
    int OwnerId = 0;
    // The controller before buffs; the rules ask ControllerId.
    int BaseControllerId = 0;
    // The printed values; buffs reach them only on the copy that GetBuffedCard returns.
    int OriginalOffense = 0, OriginalDefense = 0;
    int MarkedDamage = 0;
    // The ids of its powers are this one and the following.
    int FirstPowerId = 0;
    // Its number in the order of all cards of a state, which gives it.
    int Order = 0;
    zub::InternedText Variant; // "regular", "foil" or "art"
    // Never null. Lives as long as the card repository that the state holds.
    const CardDefinition* Definition = &CardDefinition::Named({});

    const std::string& Name() const { return Definition->CardName; }
    const std::string& StringId() const { return Definition->StringId; }
    int GoldCost() const { return Definition->GoldCost; }
    bool IsChampion() const { return Definition->Type == CardType::Champion; }
    bool VisibleToOpponent() const {
        return Location == CardLocation::Discard || Location == CardLocation::InPlay;
    }

    // The card with all its buffs and counters applied.
    GameCard GetBuffedCard(const GameState& state) const;
    // Who controls the card now. Quick: mostly nobody has taken over anything.
    int ControllerId(const GameState& state) const;
    // Whether the card has the property and it counts where the card is.
    bool Is(const GameState& state, PropertyId property) const;
    // All properties that count where the card is.
    PropertySet Properties(const GameState& state) const;
    bool IsAny(const GameState& state, std::span<const PropertyId> properties) const;
    std::vector<PropertyId> Factions(const GameState& state) const;
    bool IsCombatant(const GameState& state) const;
    bool CanBeBlockedBy(const GameState& state, const GameCard& blocker) const;
    std::vector<TriggerTime> GetAllyTriggers(const GameState& state) const;
    std::vector<CardPower> Powers() const;
    std::vector<CardPower> GetAvailablePowers(const GameState& state) const;
    bool HasAvailablePower(const GameState& state) const;
    // Whether the card can use this power of its own now.
    bool IsAvailable(const Power& power, const GameState& state) const;
    bool ChampionControllerChanged(const GameState& state) const;

    // Champions only: throws a CastError for an event card.
    int Offense(const GameState& state, bool forceZero = false) const;
    int Defense(const GameState& state) const;
    int Damage(const GameState& state) const;
    int Health(const GameState& state) const;
    bool IsBroken(const GameState& state) const;
    std::vector<DamageType> GetDamageType(const GameState& state) const;
    bool CanAttack(const GameState& state) const;

    // What the board and the computer players see of the card.
    QueltServerCore::CardData CardData(const GameState& state) const;
    // The same without what only people read: who gave it which property, and its counters.
    QueltServerCore::CardData BareCardData(const GameState& state) const;
    std::string ToString() const;

    // The same card, whatever has happened to it in between.
    friend bool operator==(const GameCard& a, const GameCard& b) {
        return a.Id == b.Id && a.Definition->CardName == b.Definition->CardName;
    }

private:
    int buffedControllerId(const GameState& state) const;
};

using CardList = zub::ShortList<GameCard, 8>;

// What the allies of a card with these properties react to when it is played.
std::vector<TriggerTime> AllyTriggersOf(std::span<const PropertyId> properties);

} // namespace QueltServerCore
