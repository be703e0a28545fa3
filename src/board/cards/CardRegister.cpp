#include "board/cards/CardRegister.h"

#include "board/ViewCard.h"

#include <algorithm>

namespace quelt {

using platform::Handle;

template <class Condition>
const CardRegister::Entry* CardRegister::Find(Condition condition) const {
    const auto found = std::ranges::find_if(entries_, condition);
    return found == entries_.end() ? nullptr : &*found;
}

void CardRegister::Add(const CardData& card, Handle<ViewCard> view) {
    Remove(card.Id);
    entries_.push_back({card, view, card.ControllerId});
}

void CardRegister::Remove(int id) {
    std::erase_if(entries_, [id](const Entry& entry) { return entry.Card.Id == id; });
}

void CardRegister::SetController(int id, int playerId) {
    for (Entry& entry : entries_)
        if (entry.Card.Id == id) entry.ControllerId = playerId;
}

int CardRegister::ControllerOf(int id) const {
    const Entry* entry = Find([id](const Entry& entry) { return entry.Card.Id == id; });
    return entry ? entry->ControllerId : -1;
}

Handle<ViewCard> CardRegister::View(int id) const {
    const Entry* entry = Find([id](const Entry& entry) { return entry.Card.Id == id; });
    return entry ? entry->View : nullptr;
}

Handle<ViewCard> CardRegister::View(const std::string& stringId) const {
    const Entry* entry = Find([&](const Entry& entry) { return entry.Card.StringId == stringId; });
    return entry ? entry->View : nullptr;
}

const CardRegister::CardData* CardRegister::Card(int id) const {
    const Entry* entry = Find([id](const Entry& entry) { return entry.Card.Id == id; });
    return entry ? &entry->Card : nullptr;
}

const CardRegister::CardData* CardRegister::Card(const std::string& stringId) const {
    const Entry* entry = Find([&](const Entry& entry) { return entry.Card.StringId == stringId; });
    return entry ? &entry->Card : nullptr;
}

std::vector<CardRegister::CardData>
CardRegister::CardsIn(int ownerId, const std::vector<QueltServerCore::CardLocation>& locations) const {
    std::vector<CardData> cards;
    for (const Entry& entry : entries_) {
        const CardData* card = entry.View ? entry.View->Card() : nullptr;
        if (card && card->OwnerId == ownerId && std::ranges::count(locations, card->Location))
            cards.push_back(*card);
    }
    return cards;
}

} // namespace quelt
