#pragma once

#include "platform/core/WebForm.h"

#include <string>

namespace QueltServerCore {
class Deck;
}

namespace quelt {

// What the game server wants to know of a deck: its cards, each as three fields in a row, and of one that goes
// into a slot also that.
platform::WebPairs DeckForm(const QueltServerCore::Deck& deck);
platform::WebPairs DeckForm(int slotNumber, const std::string& deckName, const QueltServerCore::Deck& deck);

} // namespace quelt
