#pragma once

#include "Card.h"
#include "Decks.h"
#include "Keywords.h"

#include <filesystem>
#include <string>

// The text of the resource "CardsDB": what screens and deck rules know of each card.
std::string CardTable(const Cards& cards);

// Writes the text resources that the game reads: the card records, definitions and evaluations, the keywords
// and the computer's decks.
void WriteResources(const std::filesystem::path& folder, const Cards& cards,
                    const std::vector<Keyword>& keywords, const std::vector<ReadyDeck>& decks);
