#pragma once

#include "cards/ValidationResults.h"

#include <functional>
#include <string_view>

namespace QueltServerCore {

class Deck;

// The rules of Constructed games.
struct DeckValidator {
    // `data` is the text of the card table, the resource "CardsDB". Throws a FormatError when it is none.
    static ValidationResults Validate(const Deck& deckCards, std::string_view data);
    // The same for many decks: the table is read only once, which takes far longer than to check a deck.
    static std::function<ValidationResults(const Deck&)> ForTable(std::string_view data);
    // A deck from its JSON text, or from the older form, an object of counts by card id. Throws a
    // FormatError.
    static Deck DeckFromString(std::string_view deckJsonString);
};

} // namespace QueltServerCore
