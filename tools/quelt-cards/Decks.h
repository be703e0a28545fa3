#pragma once

#include "Card.h"

#include <filesystem>
#include <string>
#include <utility>
#include <vector>

// A ready-made deck: card ids with the number of copies.
struct ReadyDeck {
    std::string Name;
    std::vector<std::pair<std::string, int>> Cards;

    // The line of text in which players hand decks to each other.
    std::string ShareText() const;
};

// Reads the decks and holds them to the rules of constructed play.
std::vector<ReadyDeck> ReadDecks(const std::filesystem::path& file, const Cards& cards, Problems& problems);
