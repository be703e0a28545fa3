/*
 * Keeps one table of every card and player property and derives from it the lookups by id, by
 * name, by name order and by where a property counts. The table and what is derived from it are
 * built on first use and then stay unchanged, so the order of calls does not matter. Get makes new
 * CardProperty values only for ids that pass the check in Definition. The last part lets data hold
 * properties as names, and there an unregistered name becomes Unknown instead of failing.
 */
#include "engine/CardProperty.h"

#include "engine/GameCard.h"
#include "foundation/Errors.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <fmt/core.h>
#include <unordered_map>

namespace QueltServerCore {

namespace {

constexpr std::size_t propertyCount = static_cast<std::size_t>(PropertyId::Count);
constexpr PropertyLifeTime Everywhere = PropertyLifeTime::Everywhere, InPlay = PropertyLifeTime::InPlay;

// Every property there is, in the order of PropertyId. Tokens such as {expend} stand for icons.
const std::array<PropertyDefinition, propertyCount>& definitions() {
    using enum PropertyId;
    // A row's index must equal its id, as Definition looks rows up by index: FactionEvil is 0,
    // Airborne 4. A new property needs its row at the place it has in the enum. A missing row
    // still compiles: the later ones move down by one and the last place is filled with an empty
    // definition. The array is never deleted, so references into it hold even while other statics
    // are destroyed at exit.
    static const auto& table = *new std::array<PropertyDefinition, propertyCount>{{
        {FactionEvil, "Evil", Everywhere, true, "This card counts as a card of the Evil {evil} alignment."},
        {FactionWild, "Wild", Everywhere, true, "This card counts as a card of the Wild {wild} alignment."},
        {FactionSage, "Sage", Everywhere, true, "This card counts as a card of the Sage {sage} alignment."},
        {FactionGood, "Good", Everywhere, true, "This card counts as a card of the Good {good} alignment."},
        {Airborne, "Airborne", InPlay, true,
         "Airborne champions may only be blocked by other airborne champions."},
        {Ambush, "Ambush", Everywhere, true,
         "You may play a champion with ambush any time you are allowed to play an event, including during an "
         "opponent's turn."},
        {Blitz, "Blitz", InPlay, true, "Blitz champions may attack and use {expend} powers while deploying."},
        {Breakthrough, "Breakthrough", InPlay, true,
         "If you assign damage from breakthrough champions to each blocker equal to their {defense}, any "
         "remaining damage from breakthrough champions may be assigned to the defending player."},
        {FinalTasked, "FinalTasked", InPlay, false, ""},
        {Turned, "Turned", InPlay, false, ""},
        {BrokenThisTurn, "BrokenThisTurn", Everywhere, false, ""},
        {AttackedThisTurn, "AttackedThisTurn", Everywhere, false, ""},
        {PlayedThisTurn, "PlayedThisTurn", Everywhere, false, ""},
        {Righteous, "Righteous", InPlay, true,
         "When a righteous champion deals damage, you gain that much health."},
        {Unbreakable, "Unbreakable", InPlay, true,
         "An unbreakable champion will not be put into the discard pile from a break effect or from damage."},
        {Unblockable, "Unblockable", InPlay, true, "Unblockable champions may not be blocked."},
        {Undamageable, "Undamageable", InPlay, true, "This champion cannot be damaged."},
        {Untargetable, "Untargetable", InPlay, true,
         "While an untargetable champion is in play, it may not be the \"target\" of an event, power, or "
         "ability."},
        {Unbanishable, "Unbanishable", InPlay, true,
         "While an unbanishable champion is in play, it may not be banished."},
        {DeathTouched, "DeathTouched", InPlay, false, ""},
        {DeathTouch, "DeathTouch", Everywhere, false, ""},
        {ExplodingZombies, "ExplodingZombies", Everywhere, false, ""},
        {Blocked, "Blocked", Everywhere, false, ""},
        {Attacker, "Attacker", Everywhere, false, ""},
        {Blocker, "Blocker", Everywhere, false, ""},
        {Deploying, "Deploying", InPlay, true,
         "Your champions are deploying until you start your turn with them in play. A deploying champion "
         "can't attack or use {expend} powers, but it can block."},
        {Angel, "Angel", Everywhere, true, "This champion counts as an Angel"},
        {Ape, "Ape", Everywhere, true, "This champion counts as an Ape"},
        {Beast, "Beast", Everywhere, true, "This champion counts as a Beast"},
        {Bird, "Bird", Everywhere, true, "This champion counts as a Bird"},
        {Construct, "Construct", Everywhere, true, "This champion counts as a Construct"},
        {Dragon, "Dragon", Everywhere, true, "This champion counts as a Dragon"},
        {Devil, "Devil", Everywhere, true, "This champion counts as a Devil"},
        {Dinosaur, "Dinosaur", Everywhere, true, "This champion counts as a Dinosaur"},
        {Demon, "Demon", Everywhere, true, "This champion counts as a Demon"},
        {Djinn, "Djinn", Everywhere, true, "This champion counts as a Djinn"},
        {Elf, "Elf", Everywhere, true, "This champion counts as a Elf"},
        {Fairy, "Fairy", Everywhere, true, "This champion counts as a Fairy"},
        {Gargoyle, "Gargoyle", Everywhere, true, "This champion counts as a Gargoyle"},
        {Giant, "Giant", Everywhere, true, "This champion counts as a Giant"},
        {Griffin, "Griffin", Everywhere, true, "This champion counts as a Griffin"},
        {Hound, "Hound", Everywhere, true, "This champion counts as a Hound"},
        {Human, "Human", Everywhere, true, "This champion counts as a Human"},
        {Hydra, "Hydra", Everywhere, true, "This champion counts as a Hydra"},
        {Imp, "Imp", Everywhere, true, "This champion counts as a Imp"},
        {Knight, "Knight", Everywhere, true, "This champion counts as a Knight"},
        {Mage, "Mage", Everywhere, true, "This champion counts as a Mage"},
        {Minotaur, "Minotaur", Everywhere, true, "This champion counts as a Minotaur"},
        {Ogre, "Ogre", Everywhere, true, "This champion counts as a Ogre"},
        {Pegasus, "Pegasus", Everywhere, true, "This champion counts as a Pegasus"},
        {Plant, "Plant", Everywhere, true, "This champion counts as a Plant"},
        {Roc, "Roc", Everywhere, true, "This champion counts as a Roc"},
        {Spirit, "Spirit", Everywhere, true, "This champion counts as a Spirit"},
        {Titan, "Titan", Everywhere, true, "This champion counts as a Titan"},
        {Troll, "Troll", Everywhere, true, "This champion counts as a Troll"},
        {Tyrant, "Tyrant", Everywhere, true, "This champion counts as a Tyrant"},
        {Unicorn, "Unicorn", Everywhere, true, "This champion counts as a Unicorn"},
        {Vampire, "Vampire", Everywhere, true, "This champion counts as a Vampire"},
        {Wolf, "Wolf", Everywhere, true, "This champion counts as a Wolf"},
        {Wurm, "Wurm", Everywhere, true, "This champion counts as a Wurm"},
        {Zombie, "Zombie", Everywhere, true, "This champion counts as a Zombie"},
        {Token, "Token", Everywhere, true,
         "Token champions are treated just like normal champions, except when a token would leave play, it's "
         "removed from the game entirely. (Tokens can't go to someone's hand, deck, or discard pile.)"},
        {CannotAttack, "CannotAttack", InPlay, false, ""},
        {CantPass, "CantPass", InPlay, false, ""},
        {MustBlock, "MustBlock", InPlay, false, ""},
        {MustAttack, "MustAttack", InPlay, false, ""},
        {HumanToken, "Human Token", Everywhere, true,
         "Human token is a 1{offence}/1{defense} Good Human champion. It is removed from the game when it "
         "leaves play."},
        {DemonToken, "Demon Token", Everywhere, true,
         "Demon Token is a 4{offence}/4{defense} Evil Demon champion. It is removed from the game when it "
         "leaves play."},
        {WolfToken, "Wolf Token", Everywhere, true,
         "Wolf Token is a 2{offence}/2{defense} Wild Wolf champion. It is removed from the game when it "
         "leaves play."},
        {ZombieToken, "Zombie Token", Everywhere, true,
         "Zombie Token is a 2{offence}/2{defense} Evil Zombie champion. It is removed from the game when it "
         "leaves play."},
    }};
    return table;
}

// Letters compare without case; a blank comes before them.
bool comesBefore(const std::string& a, const std::string& b) {
    // The letters go to tolower as unsigned char because a negative value is undefined there. A
    // name that is the start of another comes first: "Human", then "Human Token", then "Hydra".
    return std::ranges::lexicographical_compare(
        a, b, {}, [](unsigned char c) { return std::tolower(c); },
        [](unsigned char c) { return std::tolower(c); });
}

// The ids in name order, sorted once so that SortedNames need not sort on each call.
const std::array<PropertyId, propertyCount>& idsByName() {
    static const auto sorted = [] {
        std::array<PropertyId, propertyCount> ids;
        for (std::size_t i = 0; i < ids.size(); ++i) ids[i] = static_cast<PropertyId>(i);
        std::ranges::stable_sort(ids, comesBefore, [](PropertyId id) -> const std::string& {
            return CardProperties::Definition(id).Name;
        });
        return ids;
    }();
    return sorted;
}

} // namespace

// The same test as in IsActive for a card out of play, worked out once for the whole table. Ambush
// is in the set, Airborne is not.
const PropertySet& CardProperties::Everywhere() {
    static const PropertySet set = [] {
        PropertySet everywhere;
        // Inside this class the plain name Everywhere means the method, which hides the constant
        // used in the table, so the lifetime is written out in full.
        for (const PropertyDefinition& definition : definitions())
            if (definition.LifeTime == PropertyLifeTime::Everywhere)
                everywhere.set(static_cast<std::size_t>(definition.Id));
        return everywhere;
    }();
    return set;
}

const PropertyDefinition& CardProperties::Definition(PropertyId id) {
    // Neither of these has a row: Unknown would turn into a huge index and Count is one past the
    // end. Other values are not checked, so an id cast from a number must already be in range.
    if (id == PropertyId::Unknown || id == PropertyId::Count)
        throw zub::KeyNotFoundError("The given key was not present in the dictionary.");
    return definitions()[static_cast<std::size_t>(id)];
}

// Letter case and blanks count: "Human Token" is found, but "HumanToken" gives Unknown although
// the enum spells it so.
PropertyId CardProperties::Find(std::string_view name) {
    static const auto byName = [] {
        // The keys are views of the registered names, not copies; the table they come from is
        // never destroyed.
        std::unordered_map<std::string_view, PropertyId> map;
        for (const PropertyDefinition& definition : definitions())
            map.emplace(definition.Name.Text(), definition.Id);
        return map;
    }();
    const auto found = byName.find(name);
    return found == byName.end() ? PropertyId::Unknown : found->second;
}

CardProperty CardProperties::Get(int ownerId, PropertyId id, bool ownedByPlayer, BuffTiming timing,
                                 const GameCard* source) {
    static const zub::InternedText internalName = "Internal", internalId = "internal";
    Definition(id); // throws for an unknown one
    // The values fill the fields of CardProperty by position, so the two orders must change
    // together. The duration comes before the owner here, unlike in the parameters. A null source
    // gives the id -1 and the internal names.
    return {id,
            timing,
            ownerId,
            ownedByPlayer,
            source ? source->Id : -1,
            source ? source->Definition->CardName : internalName,
            source ? source->Definition->StringId : internalId};
}

// A misspelt name becomes Unknown in Find, and the other overload then throws, so the mistake does
// not pass unnoticed.
CardProperty CardProperties::Get(int ownerId, std::string_view name, bool ownedByPlayer, BuffTiming timing,
                                 const GameCard* source) {
    return Get(ownerId, Find(name), ownedByPlayer, timing, source);
}

// Walks all ids in name order and keeps those in the set, which gives a sorted result without
// sorting: Wolf, Human Token and Airborne come out as Airborne, Human Token, Wolf. Hidden
// properties are listed too, since Visible is not looked at.
std::vector<std::string> CardProperties::SortedNames(const PropertySet& set) {
    std::vector<std::string> names;
    for (PropertyId id : idsByName())
        if (set[static_cast<std::size_t>(id)]) names.push_back(Definition(id).Name);
    return names;
}

// Throws for a default-made CardProperty, whose Id is Unknown; Name, IsActive and ToString go
// through here and do the same.
const PropertyDefinition& CardProperty::Definition() const {
    return CardProperties::Definition(Id);
}

const std::string& CardProperty::Name() const {
    return Definition().Name;
}

// Ambush counts in the hand, Airborne only while the card is in play. The card is not compared
// with OwnerId, so the caller must pass the one that holds the property.
bool CardProperty::IsActive(const GameCard& card) const {
    return Definition().LifeTime == PropertyLifeTime::Everywhere || card.Location == CardLocation::InPlay;
}

std::string CardProperty::ToString() const {
    return fmt::format("{} : {}", Name(), zub::ToText(Duration));
}

// Two copies of one card, say with ids 12 and 40, give equal properties when the owner, duration
// and the rest agree. CardPropertyMap::Remove relies on this: taking away the one from 40 may
// erase the one from 12, which leaves the same effect.
bool operator==(const CardProperty& a, const CardProperty& b) {
    return a.Id == b.Id && a.OwnerId == b.OwnerId && a.OwnedByPlayer == b.OwnedByPlayer &&
           a.Duration == b.Duration && a.SourceName == b.SourceName && a.SourceStringId == b.SourceStringId;
}

} // namespace QueltServerCore

namespace zub {

using QueltServerCore::CardProperties;
using QueltServerCore::PropertyId;

namespace {

// Definition throws for Unknown, so that id is handled first and written as an empty name. A name
// that was misspelt in the data is therefore lost when written back.
std::string nameOf(PropertyId id) {
    return id == PropertyId::Unknown ? std::string() : CardProperties::Definition(id).Name.Text();
}

} // namespace

// The four functions parse text, print text, read JSON and write JSON. They get the value as a
// bare pointer and cast it, so it must point to a real PropertyId.
template <>
const ValueType& TypeOf<PropertyId>() {
    static const ValueType type{
        "property",
        [](void* value, std::string_view text) {
            *static_cast<PropertyId*>(value) = CardProperties::Find(text);
        },
        [](const void* value) { return nameOf(*static_cast<const PropertyId*>(value)); },
        [](void* value, const nlohmann::ordered_json& json) {
            std::string name;
            // The string type does the JSON work, so what it accepts and how it fails hold here
            // too. Should it throw, the id keeps its old value.
            TypeOf<std::string>().FromJson(&name, json);
            *static_cast<PropertyId*>(value) = CardProperties::Find(name);
        },
        [](const void* value, nlohmann::ordered_json& json) {
            const std::string name = nameOf(*static_cast<const PropertyId*>(value));
            TypeOf<std::string>().ToJson(&name, json);
        }};
    return type;
}

// Goes by way of a list of strings: the string list type sets the text and JSON form, and only the
// step between names and ids is done here.
template <>
const ValueType& TypeOf<std::vector<PropertyId>>() {
    using Names = std::vector<std::string>;
    // Being static, this and read can be called from the handlers below without a capture.
    static constexpr auto store = [](void* value, const Names& names) {
        auto& ids = *static_cast<std::vector<PropertyId>*>(value);
        ids.clear();
        // Unregistered names keep their place as Unknown: "Wolf", "Wlof", "Elf" gives three ids
        // with Unknown in the middle.
        for (const std::string& name : names) ids.push_back(CardProperties::Find(name));
    };
    static constexpr auto read = [](const void* value) {
        Names names;
        for (PropertyId id : *static_cast<const std::vector<PropertyId>*>(value)) names.push_back(nameOf(id));
        return names;
    };
    static const ValueType type{"property list",
                                [](void* value, std::string_view text) {
                                    // The names go into a local list first, so the stored ids stay
                                    // as they were if the parsing throws.
                                    Names names;
                                    TypeOf<Names>().Parse(&names, text);
                                    store(value, names);
                                },
                                [](const void* value) {
                                    const Names names = read(value);
                                    return TypeOf<Names>().Print(&names);
                                },
                                [](void* value, const nlohmann::ordered_json& json) {
                                    Names names;
                                    TypeOf<Names>().FromJson(&names, json);
                                    store(value, names);
                                },
                                [](const void* value, nlohmann::ordered_json& json) {
                                    const Names names = read(value);
                                    TypeOf<Names>().ToJson(&names, json);
                                }};
    return type;
}

} // namespace zub
