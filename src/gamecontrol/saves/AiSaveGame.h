#pragma once

#include "engine/GameMove.h"
#include "foundation/ValueTypes.h"

#include <string>
#include <string_view>
#include <vector>

namespace quelt {

// The kinds of games against the computer. Saved games know them by name.
enum class AiGameType : int { none, Beginner, Constructed, GloamDraft, Random30 };
zub::EnumNames NamesOf(AiGameType);

// Moves as saved games hold them: a "|" before each record.
struct SavedMoves {
    SavedMoves() = default;
    // Throws when a record can't be read.
    explicit SavedMoves(std::string_view text);

    std::vector<QueltServerCore::GameMovePtr> Moves;
};

// A game against the computer: what it began with, and what has been done since.
struct AiSaveGame {
    int Seed = 0; // of the game's generator before the first draw
    std::string P1Deck, P2Deck;
    quelt::AiGameType AiGameType = quelt::AiGameType::none;
    SavedMoves GameMoves;
};

} // namespace quelt
