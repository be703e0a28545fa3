#pragma once

#include "cards/DeckCardsRepository.h"
#include "gamecontrol/saves/LocalGame.h"

#include <functional>
#include <string>
#include <vector>

namespace quelt {

// Both decks of a game against the computer. Cards of which the player owns a foil are foils in his deck.
struct AiDecks {
    using Ids = std::vector<std::string>;
    using FoilTest = std::function<bool(const std::string& cardId)>;

    LocalGame::DeckPtr Player, Computer;

    // For each side one copy of all cards for beginners in two alignments that chance picks.
    static AiDecks Beginner(const QueltServerCore::ICardDatabaseV2& cards, const FoilTest& hasFoil);
    // So many random cards for each side, all different.
    static AiDecks Random(const QueltServerCore::DeckCardsRepository& cards, int size,
                          const FoilTest& hasFoil,
                          const std::vector<QueltServerCore::Expansions>& sets =
                              QueltServerCore::DeckCardsRepository::RegularSets);
    // A copy for each id.
    static AiDecks Of(const Ids& player, const Ids& computer, const FoilTest& hasFoil);
};

} // namespace quelt
