#pragma once

#include "Card.h"

#include <filesystem>
#include <string>
#include <vector>

// A word of the game that cards use and a card's zoomed view explains.
struct Keyword {
    std::string Name, Description;
    std::vector<std::string> Words; // a card that says one of them has the keyword
};

std::vector<Keyword> ReadKeywords(const std::filesystem::path& file, Problems& problems);
// Fills the keywords of each card from what stands on it, in the order of the list.
void FindKeywords(Cards& cards, const std::vector<Keyword>& keywords);
