#pragma once

#include "engine/Enums.h"
#include "foundation/InternedText.h"

#include <bitset>
#include <string_view>
#include <vector>

namespace QueltServerCore {

struct GameCard;

// The marks that cards and players can hold: factions, keywords, creature types, combat marks, restrictions.
// The rules name them by these values; data names them by text.
enum class PropertyId : int {
    Unknown = -1, // a name that is not registered: nothing ever holds it
    FactionEvil,
    FactionWild,
    FactionSage,
    FactionGood,
    Airborne,
    Ambush,
    Blitz,
    Breakthrough,
    FinalTasked,
    Turned,
    BrokenThisTurn,
    AttackedThisTurn,
    PlayedThisTurn,
    Righteous,
    Unbreakable,
    Unblockable,
    Undamageable,
    Untargetable,
    Unbanishable,
    DeathTouched,
    DeathTouch,
    ExplodingZombies,
    Blocked,
    Attacker,
    Blocker,
    Deploying,
    Angel,
    Ape,
    Beast,
    Bird,
    Construct,
    Dragon,
    Devil,
    Dinosaur,
    Demon,
    Djinn,
    Elf,
    Fairy,
    Gargoyle,
    Giant,
    Griffin,
    Hound,
    Human,
    Hydra,
    Imp,
    Knight,
    Mage,
    Minotaur,
    Ogre,
    Pegasus,
    Plant,
    Roc,
    Spirit,
    Titan,
    Troll,
    Tyrant,
    Unicorn,
    Vampire,
    Wolf,
    Wurm,
    Zombie,
    Token,
    CannotAttack,
    CantPass,
    MustBlock,
    MustAttack,
    HumanToken,
    DemonToken,
    WolfToken,
    ZombieToken,
    Count
};

// A set of properties, without who gave them or for how long.
using PropertySet = std::bitset<static_cast<std::size_t>(PropertyId::Count)>;

// What is registered about a property, the same for every card that holds it.
struct PropertyDefinition {
    PropertyId Id;
    zub::InternedText Name;
    PropertyLifeTime LifeTime = PropertyLifeTime::Everywhere;
    bool Visible = false;
    std::string Description;
};

// One property held by one card or player, for a time, given by a card or by the rules. A small value.
struct CardProperty {
    PropertyId Id = PropertyId::Unknown;
    BuffTiming Duration = BuffTiming::Permanent;
    int OwnerId = -1; // a card, or a player when OwnedByPlayer
    bool OwnedByPlayer = false;
    int SourceId = -1;
    zub::InternedText SourceName;     // "Internal" when no card gave it
    zub::InternedText SourceStringId; // "internal" when no card gave it

    const PropertyDefinition& Definition() const;
    const std::string& Name() const;
    // Whether it counts for this card now: some properties do so only in play.
    bool IsActive(const GameCard& card) const;
    std::string ToString() const;

    // Equal for the purpose of removing one: the source's id does not matter.
    friend bool operator==(const CardProperty& a, const CardProperty& b);
};

// The registry of all properties.
class CardProperties {
public:
    // A new instance of the registered property. `source` may be null. Throws a KeyNotFoundError for an
    // unknown name.
    static CardProperty Get(int ownerId, PropertyId id, bool ownedByPlayer, BuffTiming timing,
                            const GameCard* source);
    static CardProperty Get(int ownerId, std::string_view name, bool ownedByPlayer, BuffTiming timing,
                            const GameCard* source);
    static const PropertyDefinition& Definition(PropertyId id);
    // Those that count in every zone.
    static const PropertySet& Everywhere();
    // The property of exactly this name, or Unknown.
    static PropertyId Find(std::string_view name);
    // The names of a set in the order in which card views list them.
    static std::vector<std::string> SortedNames(const PropertySet& set);
};

} // namespace QueltServerCore

// Property names in card definitions: an unregistered one is read as Unknown.
template <>
const zub::ValueType& zub::TypeOf<QueltServerCore::PropertyId>();
template <>
const zub::ValueType& zub::TypeOf<std::vector<QueltServerCore::PropertyId>>();
