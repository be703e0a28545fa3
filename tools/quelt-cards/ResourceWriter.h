#pragma once

#include "Card.h"
#include "Decks.h"
#include "Keywords.h"

#include <filesystem>

// Writes the text resources that the game reads: the card records, definitions and evaluations, the keywords
// and the computer's decks.
void WriteResources(const std::filesystem::path& folder, const Cards& cards,
                    const std::vector<Keyword>& keywords, const std::vector<ReadyDeck>& decks);
