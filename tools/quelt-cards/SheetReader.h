#pragma once

#include "Card.h"

#include <filesystem>

// Reads all card sheets of a folder (SET/*.xml), in the order in which the game lists cards.
Cards ReadSheets(const std::filesystem::path& folder, Problems& problems);
