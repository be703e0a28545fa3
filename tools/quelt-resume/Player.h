#pragma once

#include "engine/Scenario.h"

#include <filesystem>
#include <string>

// Goes on with the saved game in the folder, or begins it, and plays both sides to the end. Tells the
// descriptor what it does, in lines:
//   none         nothing is saved, and nothing may be begun
//   saved MOVE   a move of the saved game, as a record without line breaks
//   at STATE     where the game stands when the board opens
//   seen MOVE    a move that was saved and then shown
//   over STATE   the game has ended
//   error TEXT
void PlaySavedGame(const std::filesystem::path& folder, const QueltServerCore::Scenario& start, bool mayBegin,
                   int attempt, int descriptor);

// A state as a short text for comparing.
std::string Fingerprint(const QueltServerCore::GameState& state);
