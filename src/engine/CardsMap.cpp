#include "engine/CardsMap.h"

#include "foundation/Errors.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

namespace {

void reindex(const std::vector<GameCard>& cards, std::vector<int>& index, std::size_t first) {
    for (std::size_t i = first; i < cards.size(); ++i)
        index[static_cast<std::size_t>(cards[i].Id)] = static_cast<int>(i);
}

void claimId(const GameCard& card, std::vector<int>& index) {
    const auto id = static_cast<std::size_t>(card.Id);
    if (card.Id < 0) throw zub::ArgumentError("All cards should have id.");
    if (index.size() <= id) index.resize(id + 32, -1);
    if (index[id] != -1)
        throw zub::ArgumentError(fmt::format("A card with the id {} is there already", card.Id));
}

} // namespace

// The cards before the first one given are known to lie in decks.
void CardsMap::countInDecks(Data& data, std::size_t first) {
    while (first < data.Cards.size() && data.Cards[first].Location == CardLocation::Deck) ++first;
    data.InDecks = first;
}

void CardsMap::Add(const GameCard& card) {
    Data& data = data_.Edit();
    claimId(card, data.Index);
    data.Cards.push_back(card);
    data.Index[static_cast<std::size_t>(card.Id)] = static_cast<int>(data.Cards.size() - 1);
    if (data.InDecks + 1 == data.Cards.size()) countInDecks(data, data.InDecks);
}

void CardsMap::Prepend(const GameCard& card) {
    Data& data = data_.Edit();
    claimId(card, data.Index);
    data.Cards.insert(data.Cards.begin(), card);
    reindex(data.Cards, data.Index, 0);
    data.InDecks = card.Location == CardLocation::Deck ? data.InDecks + 1 : 0;
}

void CardsMap::Remove(int cardId) {
    const GameCard* card = Find(cardId);
    if (!card) throw zub::KeyNotFoundError(fmt::format("There is no card with the id {}", cardId));
    const auto place = static_cast<std::size_t>(card - data_->Cards.data());
    Data& data = data_.Edit();
    data.Cards.erase(data.Cards.begin() + static_cast<std::ptrdiff_t>(place));
    data.Index[static_cast<std::size_t>(cardId)] = -1;
    reindex(data.Cards, data.Index, place);
    if (place < data.InDecks)
        --data.InDecks;
    else if (place == data.InDecks)
        countInDecks(data, place);
}

void CardsMap::Replace(const GameCard& card) {
    const GameCard* old = Find(card.Id);
    if (!old) throw zub::KeyNotFoundError(fmt::format("There is no card with the id {}", card.Id));
    const auto place = static_cast<std::size_t>(old - data_->Cards.data());
    data_.Edit().Cards[place] = card;
}

const GameCard* CardsMap::Find(int cardId) const {
    const std::vector<int>& index = data_->Index;
    if (cardId < 0 || static_cast<std::size_t>(cardId) >= index.size()) return nullptr;
    const int place = index[static_cast<std::size_t>(cardId)];
    return place < 0 ? nullptr : &data_->Cards[static_cast<std::size_t>(place)];
}

CardList CardsMap::GetLocation(CardLocation location) const {
    CardList result;
    std::ranges::copy_if(AllCards(location), std::back_inserter(result),
                         [&](const GameCard& card) { return card.Location == location; });
    return result;
}

} // namespace QueltServerCore
