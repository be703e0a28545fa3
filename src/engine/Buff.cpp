/*
 * Builds timed changes to cards and players, applies them, and keeps them in per-state
 * collections. The maker functions fill a common value whose kind decides which fields count.
 * Apply and ApplyPlayer then turn it into changed numbers on the object they are given. BuffMap
 * keeps a flat list in the order added, while CountersMap sorts its entries by card id so that it
 * can search them by halves.
 */
#include "engine/Buff.h"

#include "engine/GameCard.h"
#include "engine/GamePlayer.h"
#include "foundation/Errors.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

zub::EnumNames NamesOf(BuffKind) {
    using enum BuffKind;
    static constexpr zub::EnumName names[] = {{"ChampionStatsBuff", int(ChampionStatsBuff)},
                                              {"ControllerBuff", int(ControllerBuff)},
                                              {"DamageBuff", int(DamageBuff)},
                                              {"PlayerDamageBuff", int(PlayerDamageBuff)},
                                              {"PlayerHealBuff", int(PlayerHealBuff)}};
    return names;
}

namespace {

// Fills the fields that all kinds share. A null source gives the id -1 and the two internal texts,
// so readers need no special case for effects without a card.
BuffBase makeBuff(BuffKind kind, int ownerId, bool ownedByPlayer, const GameCard* source, BuffTiming timing) {
    static const zub::InternedText internalName = "Internal", internalId = "internal";
    BuffBase buff;
    buff.Kind = kind;
    buff.Duration = timing;
    buff.OwnerId = ownerId;
    buff.OwnedByPlayer = ownedByPlayer;
    buff.SourceId = source ? source->Id : -1;
    buff.SourceName = source ? source->Definition->CardName : internalName;
    buff.SourceStringId = source ? source->Definition->StringId : internalId;
    return buff;
}

// Zero gives an empty text, which lets the caller leave that half out. A plus is added by hand,
// while negative numbers bring their own sign: 2 becomes "+2 {offence}". The icon is passed as an
// argument, so its braces are copied as they are.
std::string signedPart(int value, std::string_view icon) {
    return value == 0 ? std::string() : fmt::format("{}{} {}", value > 0 ? "+" : "", value, icon);
}

void requireChampion(const GameCard& card) {
    if (!card.IsChampion())
        throw zub::InvalidOperationError("Only champions have offense, defense and damage");
}

} // namespace

BuffBase ChampionStatsBuff(int offense, int defense, int ownerId, const GameCard* source, BuffTiming timing) {
    BuffBase buff = makeBuff(BuffKind::ChampionStatsBuff, ownerId, false, source, timing);
    buff.Offense = offense;
    buff.Defense = defense;
    return buff;
}

BuffBase ControllerBuff(int playerId, zub::InternedText playerName, int ownerId, const GameCard* source,
                        BuffTiming timing) {
    BuffBase buff = makeBuff(BuffKind::ControllerBuff, ownerId, false, source, timing);
    buff.ControllerId = playerId;
    buff.ControllerName = playerName;
    return buff;
}

BuffBase DamageBuff(int modifier, int ownerId, const GameCard* source, BuffTiming timing) {
    BuffBase buff = makeBuff(BuffKind::DamageBuff, ownerId, false, source, timing);
    buff.Modifier = modifier;
    return buff;
}

// The owner here is the player, marked by the true passed to makeBuff; the card kinds pass false.
BuffBase PlayerDamageBuff(int modifier, int playerId, const GameCard* source, BuffTiming timing) {
    BuffBase buff = makeBuff(BuffKind::PlayerDamageBuff, playerId, true, source, timing);
    buff.Modifier = modifier;
    return buff;
}

BuffBase PlayerHealBuff(int modifier, int playerId, const GameCard* source, BuffTiming timing) {
    BuffBase buff = makeBuff(BuffKind::PlayerHealBuff, playerId, true, source, timing);
    buff.Modifier = modifier;
    return buff;
}

std::string BuffBase::Name() const {
    switch (Kind) {
    case BuffKind::ChampionStatsBuff:
        return "Offense/Defense modifier";
    case BuffKind::ControllerBuff:
        return "Controller changed to " + ControllerName.Text();
    case BuffKind::PlayerHealBuff:
        return "Health modifier";
    // Covers both DamageBuff and PlayerDamageBuff, which therefore share a name.
    default:
        return "Damage modifier";
    }
}

std::string BuffBase::ToString() const {
    if (Kind != BuffKind::ChampionStatsBuff) return Name();
    const std::string offense = signedPart(Offense, "{offence}"), defense = signedPart(Defense, "{defense}");
    // The separator appears only between two halves: 2 and -1 give "+2 {offence} / -1 {defense}",
    // 2 and 0 give "+2 {offence}", and two zeros give an empty text.
    return offense + (offense.empty() || defense.empty() ? "" : " / ") + defense;
}

// Numbers are added, so several buffs add up in whatever order they come, but a controller is
// overwritten and the last one applied wins. The champion test comes before any change, so a throw
// leaves the card as it was. Player kinds do nothing here.
void BuffBase::Apply(GameCard& card) const {
    switch (Kind) {
    case BuffKind::ChampionStatsBuff:
        requireChampion(card);
        card.OriginalDefense += Defense;
        card.OriginalOffense += Offense;
        break;
    case BuffKind::DamageBuff:
        requireChampion(card);
        card.MarkedDamage += Modifier;
        break;
    case BuffKind::ControllerBuff:
        card.BaseControllerId = ControllerId;
        break;
    default:
        break;
    }
}

// The modifier is an amount, and the kind gives its direction: 3 takes three health as damage and
// gives three as healing. Card kinds do nothing.
void BuffBase::ApplyPlayer(GamePlayer& player) const {
    if (Kind == BuffKind::PlayerDamageBuff) player.AddHealth(-Modifier);
    if (Kind == BuffKind::PlayerHealBuff) player.AddHealth(Modifier);
}

// Compares names and not kinds, so the controller's name counts for a ControllerBuff. Offense,
// Defense and Modifier are left out: +1 and +3 from the same source, with the same owner and
// timing, are equal.
bool operator==(const BuffBase& a, const BuffBase& b) {
    const bool sameName = a.Name() == b.Name();
    return sameName && a.SourceId == b.SourceId && a.OwnerId == b.OwnerId &&
           a.OwnedByPlayer == b.OwnedByPlayer && a.Duration == b.Duration && a.SourceName == b.SourceName &&
           a.SourceStringId == b.SourceStringId;
}

void BuffMap::Add(const BuffBase& buff) {
    buffs_.push_back(buff);
    // Keeps the cached flag true as soon as one such buff is present, so that HasController need
    // not search.
    if (buff.Kind == BuffKind::ControllerBuff) hasController_ = true;
}

void BuffMap::noteRemoved() {
    // Removing can only turn the flag off, so the list is searched only when it was on. Every
    // removal has to end up here, or the flag would outlive the last ControllerBuff.
    if (hasController_)
        hasController_ = std::ranges::find(buffs_, BuffKind::ControllerBuff, &BuffBase::Kind) != buffs_.end();
}

void BuffMap::Remove(const BuffBase& buff) {
    const auto found = std::ranges::find(buffs_, buff);
    if (found == buffs_.end()) return;
    // Only the first match goes, and the rest keep their order. Of two equal buffs the later one
    // stays.
    buffs_.erase(found);
    noteRemoved();
}

bool BuffMap::HasAny(BuffTiming timing) const {
    return std::ranges::any_of(buffs_, [&](const BuffBase& b) { return b.Duration == timing; });
}

std::vector<BuffBase> BuffMap::AllBuffs(int ownerId) const {
    std::vector<BuffBase> result;
    // Matches the number alone and does not look at OwnedByPlayer, so cards and players with the
    // same id are not told apart within one map.
    std::ranges::copy_if(buffs_, std::back_inserter(result),
                         [&](const BuffBase& b) { return b.OwnerId == ownerId; });
    return result;
}

std::vector<BuffBase> BuffMap::AllBuffs(BuffTiming timing) const {
    std::vector<BuffBase> result;
    std::ranges::copy_if(buffs_, std::back_inserter(result),
                         [&](const BuffBase& b) { return b.Duration == timing; });
    return result;
}

std::string Counter::ToString() const {
    std::string text;
    // A slash goes before each buff but the first, even when the first one's text is empty. Buffs
    // of +1/+1 and +2/0 read "+1 {offence} / +1 {defense}/+2 {offence}".
    for (const BuffBase& buff : Buffs)
        text += (text.empty() && &buff == &Buffs.front() ? "" : "/") + buff.ToString();
    return text;
}

// Entries stay sorted by card id with one entry for each card, which the searches below rely on.
// With cards 3 and 9 present, a counter for 5 is inserted between them. The counter must not be
// null, as its owner is read at once.
void CountersMap::Add(CounterPtr counter) {
    auto& entries = entries_.Edit();
    const auto place = std::ranges::lower_bound(entries, counter->OwnerId, {}, &Entry::CardId);
    if (place != entries.end() && place->CardId == counter->OwnerId)
        place->Counters.push_back(std::move(counter));
    else
        entries.insert(place, {counter->OwnerId, {counter}});
}

void CountersMap::Remove(const CounterPtr& counter) {
    // Once this has passed, the search below is sure to land on the card's entry, so its result is
    // used without a test. It also avoids asking for an editable list when there is nothing to
    // remove.
    if (!HasAny(counter->OwnerId)) return;
    auto& counters =
        std::ranges::lower_bound(entries_.Edit(), counter->OwnerId, {}, &Entry::CardId)->Counters;
    // Compares pointers, so another counter with the same content is not taken. The entry stays
    // even when its last counter goes, which is why CardIds still lists the card.
    const auto found = std::ranges::find(counters, counter);
    if (found != counters.end()) counters.erase(found);
}

void CountersMap::RemoveAll(int cardId) {
    // Empties the card's list but keeps its entry, as Remove does.
    if (HasAny(cardId))
        std::ranges::lower_bound(entries_.Edit(), cardId, {}, &Entry::CardId)->Counters.clear();
}

bool CountersMap::HasAny(int cardId) const {
    const auto entry = std::ranges::lower_bound(*entries_, cardId, {}, &Entry::CardId);
    // The search returns the first id that is not smaller, which may belong to another card, so
    // the id is compared too. An entry left empty counts as none.
    return entry != entries_->end() && entry->CardId == cardId && !entry->Counters.empty();
}

std::vector<CounterPtr> CountersMap::AllCounters(int cardId) const {
    const auto entry = std::ranges::lower_bound(*entries_, cardId, {}, &Entry::CardId);
    // The list is copied but the counters in it are shared, so the caller may go on using it while
    // counters are removed here.
    return entry != entries_->end() && entry->CardId == cardId ? entry->Counters : std::vector<CounterPtr>{};
}

std::vector<int> CountersMap::CardIds() const {
    std::vector<int> ids;
    for (const Entry& entry : *entries_) ids.push_back(entry.CardId);
    return ids;
}

} // namespace QueltServerCore
