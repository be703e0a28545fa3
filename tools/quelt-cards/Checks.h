#pragma once

#include "Card.h"

#include <filesystem>

// Holds the cards to what the rules understand: known elements, attributes and values, names that can be
// found again, and no two cards alike. `refs` is the file of shared selectors.
void CheckCards(const Cards& cards, const std::filesystem::path& refs, Problems& problems);
