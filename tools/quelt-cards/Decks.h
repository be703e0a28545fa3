#pragma once

#include "Card.h"
#include "cards/Deck.h"

#include <filesystem>
#include <string>
#include <vector>

struct ReadyDeck {
    std::string Name;
    QueltServerCore::Deck Cards;
};

// Reads the decks and holds them to the rules of constructed play.
std::vector<ReadyDeck> ReadDecks(const std::filesystem::path& file, const Cards& cards, Problems& problems);
