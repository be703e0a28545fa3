#pragma once

#include "gamecontrol/saves/AiSaveGame.h"

#include <string>
#include <string_view>
#include <utility>

namespace quelt {

// A saved game in the texts of which its file and its copies consist.
struct SaveGameRecord {
    static constexpr const char* Folder = "gamestates";
    static std::string FileOf(const std::string& key) { return std::string(Folder) + "/game_" + key; }

    std::string Seed, P1Deck, P2Deck, Type, Moves;

    bool operator==(const SaveGameRecord&) const = default;

    static SaveGameRecord Of(const AiSaveGame& game);
    // Throws when it is damaged.
    AiSaveGame ToGame() const;

    // Four lines, an empty one, and the moves.
    static SaveGameRecord FromFile(std::string_view text);
    std::string ToFile() const;

    // In the store of secure settings.
    static SaveGameRecord FromCopies(const std::string& key);
    void WriteCopies(const std::string& key,
                     const SaveGameRecord& old) const; // what differs from the old ones
    static void DeleteCopies(const std::string& key);
};

} // namespace quelt
