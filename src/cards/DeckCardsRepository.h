#pragma once

#include "cards/CardDatabaseV2.h"

#include <functional>
#include <map>

namespace QueltServerCore {

class Deck;

// Alignments, such as "good", with so many cards of each.
using AlignmentCounts = std::vector<std::pair<std::string, int>>;

// The cards that decks may be built from, in the order of the card database.
class DeckCardsRepository {
public:
    // The deck builder's filter.
    using Filter = std::function<bool(const DbCard& card, const ICardDatabaseV2& cardDb)>;

    // The pool text is a deck's JSON; cards that it doesn't name are left out. An empty text or deck keeps
    // all. Throws when the text is no deck, or two cards have one id.
    DeckCardsRepository(std::shared_ptr<const ICardDatabaseV2> cardDb, std::string_view pool,
                        bool includeCampaign);
    // With the campaign's cards. Logs a failure and gives nothing.
    static std::optional<DeckCardsRepository> Of(std::string_view pool, IXmlLoader& loader);

    const std::vector<DbCard>& AllCards() const { return cards_; }
    // Null, with a warning in the log, when there is no such card.
    const DbCard* GetCardById(std::string_view stringId) const;
    // What the cards of a deck are, in the order in which it names them. Cards that are not here don't count.
    AlignmentCounts CountAlignments(const Deck& deck) const;
    // The alignment of most of its cards, of equal ones the first in the deck; empty for an empty deck.
    std::string MainAlignment(const Deck& deck) const;
    std::vector<DbCard> FilterCards(const Filter& filter) const;
    // Different cards of these sets, by id, in an order that nobody can repeat. Fewer when there are not
    // enough.
    std::vector<std::string> GetRandomCards(int quantity,
                                            const std::vector<Expansions>& sets = RegularSets) const;

    // All but those of the campaign and of players' own making.
    static const std::vector<Expansions> RegularSets;

private:
    void add(const DbCard& card);

    std::shared_ptr<const ICardDatabaseV2> cardDb_;
    std::vector<DbCard> cards_;
    std::map<std::string, std::size_t, std::less<>> places_;
};

} // namespace QueltServerCore
