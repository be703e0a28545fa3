#pragma once

#include "engine/Enums.h"
#include "foundation/InternedText.h"
#include "foundation/Shared.h"

#include <concepts>
#include <vector>

namespace QueltServerCore {

struct GameCard;
class GamePlayer;

enum class BuffKind : int { ChampionStatsBuff, ControllerBuff, DamageBuff, PlayerDamageBuff, PlayerHealBuff };
zub::EnumNames NamesOf(BuffKind);

// A change to a card's or player's values, or the record of one, for a stated time. Card buffs are never
// written into the card: they are applied whenever its current values are read. Champion damage is a buff
// that ends with the turn. A small value; the functions below make each kind.
struct BuffBase {
    BuffKind Kind = BuffKind::ChampionStatsBuff;
    BuffTiming Duration = BuffTiming::Permanent;
    int OwnerId = -1; // a card, or a player when OwnedByPlayer
    bool OwnedByPlayer = false;
    int SourceId = -1;
    zub::InternedText SourceName;     // "Internal" when no card caused it
    zub::InternedText SourceStringId; // "internal" when no card caused it

    int Offense = 0, Defense = 0;     // ChampionStatsBuff
    int Modifier = 0;                 // damage and health kinds
    int ControllerId = 0;             // ControllerBuff
    zub::InternedText ControllerName; // ControllerBuff

    std::string Name() const;
    // The text by which card views show it, such as "+2 {offence} / -1 {defense}".
    std::string ToString() const;
    // Changes a copy of the card as this buff says. Throws an InvalidOperationError when the card cannot have
    // it.
    void Apply(GameCard& card) const;
    void ApplyPlayer(GamePlayer& player) const;

    // Equal for the purpose of removing one: the values do not matter.
    friend bool operator==(const BuffBase& a, const BuffBase& b);
};

// `source` may be null in all of these.
BuffBase ChampionStatsBuff(int offense, int defense, int ownerId, const GameCard* source, BuffTiming timing);
BuffBase ControllerBuff(int playerId, zub::InternedText playerName, int ownerId, const GameCard* source,
                        BuffTiming timing);
BuffBase DamageBuff(int modifier, int ownerId, const GameCard* source, BuffTiming timing);
BuffBase PlayerDamageBuff(int modifier, int playerId, const GameCard* source, BuffTiming timing);
BuffBase PlayerHealBuff(int modifier, int playerId, const GameCard* source, BuffTiming timing);

// All buffs of the cards, or of the players, of one state, in the order added.
class BuffMap {
public:
    void Add(const BuffBase& buff);
    // Removes the first one that equals it; nothing happens when there is none.
    void Remove(const BuffBase& buff);
    // Those of the timing with owners that pass.
    template <std::predicate<int> Predicate>
    void RemoveAll(BuffTiming timing, const Predicate& ofOwner) {
        removeIf([&](const BuffBase& buff) { return buff.Duration == timing && ofOwner(buff.OwnerId); });
    }
    void RemoveAll(int ownerId) {
        removeIf([&](const BuffBase& buff) { return buff.OwnerId == ownerId; });
    }

    bool HasAny(BuffTiming timing) const;
    // Whether any buff hands a card to another player. Who controls a card is asked for all the time.
    bool HasController() const { return hasController_; }
    std::vector<BuffBase> AllBuffs(int ownerId) const;
    std::vector<BuffBase> AllBuffs(BuffTiming timing) const;
    // Every buff in the order added, without copying.
    const std::vector<BuffBase>& All() const { return buffs_; }

private:
    std::vector<BuffBase> buffs_;
    bool hasController_ = false;

    void noteRemoved();
    void removeIf(const auto& isGone) {
        if (std::erase_if(buffs_, isGone) > 0) noteRemoved();
    }
};

// A token of a named kind on a card in play. Its buffs count for the card as long as it stays.
struct Counter {
    zub::InternedText Id;
    int OwnerId = -1;
    std::vector<BuffBase> Buffs;

    std::string ToString() const;
};

using CounterPtr = std::shared_ptr<const Counter>;

// The counters on the cards of one state.
class CountersMap {
public:
    void Add(CounterPtr counter);
    // Removes this very counter.
    void Remove(const CounterPtr& counter);
    void RemoveAll(int cardId);

    bool HasAny(int cardId) const;
    // Whether no card has ever had one: most games go without.
    bool IsEmpty() const { return entries_->empty(); }
    std::vector<CounterPtr> AllCounters(int cardId) const;
    // The ids of all cards that have or had counters, ascending: snapshots list them all.
    std::vector<int> CardIds() const;

private:
    struct Entry {
        int CardId;
        std::vector<CounterPtr> Counters;
    };
    zub::Shared<std::vector<Entry>> entries_;
};

} // namespace QueltServerCore
