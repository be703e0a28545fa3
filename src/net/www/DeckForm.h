#pragma once

#include "platform/core/WebForm.h"

#include <string>

namespace QueltServerCore {
class Deck;
}

namespace quelt {

// What the game server wants to know of a deck that goes into a slot.
platform::WebPairs DeckForm(int slotNumber, const std::string& deckName, const QueltServerCore::Deck& deck);

} // namespace quelt
