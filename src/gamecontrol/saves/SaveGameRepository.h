#pragma once

#include "engine/StateSnapshot.h"
#include "gamecontrol/saves/AiSaveGame.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace quelt {

// Games against the computer and battles of campaigns, saved move by move, so that they go on where they
// were left, also after a crash or a power cut.
//
// Each game is a text file below "gamestates", with copies of its parts among the secure settings. The file
// counts; the copies serve when it is gone or damaged. A call has written all it has to write when it
// returns, or has logged that it could not: then the next save writes the whole file. Main thread only.
class SaveGameRepository {
public:
    // The keys under which games are kept.
    static constexpr const char* VsAiAdress = "lastvsaigame";
    static constexpr const char* AISnapshot = "lastaisnapshot";
    static constexpr const char* CampaignAdress = "IntermediateCampaign_save";

    // Called when moves can no longer be saved, once until it works again: the player has to know.
    static inline std::function<void()> OnUnsaved;

    // The saved game, or none. File and copies tell the same afterwards: a last move that was cut off while
    // it was written is dropped, and what is missing at one place is taken from the other. Throws when the
    // game is damaged.
    static std::optional<AiSaveGame> LoadGame(const std::string& key);
    static std::optional<AiSaveGame> LoadFromFile(const std::string& key);
    // Begins a new game in place of the old one; moves are added one by one.
    static void SaveGame(const std::string& key, const AiSaveGame& saveGame);
    static void SaveMove(const std::string& key, const QueltServerCore::GameMove& move,
                         const std::function<void()>& onEnd = {});
    static std::string BuildMoveJson(const QueltServerCore::GameMove& move);
    static void DeleteGame(const std::string& key);

    // States of the running game, from which it can go on without playing its moves again. The newest four
    // are kept.
    static void SaveSnapshot(const std::string& key, const QueltServerCore::StateSnapshot& snapshot);
    // The newest one, or none. Throws when it is damaged.
    static std::optional<QueltServerCore::StateSnapshot> LoadSnapshot(const std::string& key);
    static std::string LoadSnapshotsString(const std::string& key);
    static std::vector<std::string> LoadSnapshotsData(const std::string& key);

    // Deletes the files of games that nobody has touched for two days.
    static void ValidateStates();

    // --- For games that only this device may read ---
    static void Save(const std::string& itemId, const std::string& gameType, const AiSaveGame& game);
    // None, with the reason in the log, when it can't be read or is of another type.
    static std::optional<AiSaveGame> RestoreGameState(const std::string& itemId, const std::string& gameType);

    // A text as gzip bytes, and back. Throws a FormatError for other bytes.
    static std::string Zip(std::string_view text);
    static std::string Unzip(std::string_view bytes);
};

} // namespace quelt
