#pragma once

#include <nlohmann/json.hpp>

namespace quelt {

// The game server's answer to the question for the player's decks.
struct JsonListDecks_Root {
    // Records for DeckBuilderData::Of.
    nlohmann::ordered_json DeckList = nlohmann::ordered_json::array();
    int MaxDeckSlots = 0;
};

} // namespace quelt
