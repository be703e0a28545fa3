#include "gamecontrol/saves/SaveGameRepository.h"

#include "client/QueltClientConfig.h"
#include "foundation/Clock.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "gamecontrol/saves/SaveGameRecord.h"
#include "platform/core/DataFiles.h"

#include <set>

namespace quelt {

using QueltServerCore::StateSnapshot;
using zub::ZubLogger;

namespace {

constexpr std::string_view snapshotsSeparator = "----------";
constexpr std::size_t keptSnapshots = 4;

// Files that lack a move because it could not be written.
std::set<std::string> behind;

platform::DataFiles& files() {
    return platform::DataFiles::Shared();
}

std::string fileOf(const std::string& key) {
    return SaveGameRecord::FileOf(key);
}

// Whether the record ends before its outermost bracket closes.
bool isCutOff(std::string_view record) {
    record = zub::Trim(record);
    if (record.empty()) return true;
    if (!record.starts_with('{')) return false;
    int depth = 0;
    bool isText = false;
    for (std::size_t i = 0; i < record.size(); ++i) {
        const char letter = record[i];
        if (letter == '"') isText = !isText;
        if (isText)
            i += letter == '\\';
        else if (letter == '{' || letter == '[')
            ++depth;
        else if ((letter == '}' || letter == ']') && --depth == 0)
            return false;
    }
    return true;
}

std::string_view withoutCutMove(std::string_view moves) {
    moves = moves.substr(0, moves.find('\0')); // a power cut can leave room that was never filled
    const std::size_t last = moves.rfind('|');
    return last != moves.npos && isCutOff(moves.substr(last + 1)) ? moves.substr(0, last) : moves;
}

std::optional<SaveGameRecord> readFile(const std::string& key) {
    if (!files().Exists(fileOf(key))) return std::nullopt;
    try {
        return SaveGameRecord::FromFile(files().ReadText(fileOf(key)));
    } catch (const platform::FileError&) {
        const std::exception_ptr error = std::current_exception();
        ZubLogger::LogError("[RestoreGameState] Load data from file - Error: " + zub::MessageOf(error) +
                            " | StackTrace: " + zub::StackOf(error));
        return std::nullopt;
    }
}

bool isReadable(const SaveGameRecord& record) {
    try {
        record.ToGame();
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

// What the game is after an interruption. The file counts: a kill may fall between it and the copies. But
// every move goes to the file first, so copies of the same game that have more moves, or that can be read
// when the file cannot, tell that the file is damaged.
SaveGameRecord mended(SaveGameRecord file, SaveGameRecord copies) {
    file.Moves = withoutCutMove(file.Moves);
    copies.Moves = withoutCutMove(copies.Moves);
    const bool isSameGame =
        file.Seed == copies.Seed && file.P1Deck == copies.P1Deck && file.P2Deck == copies.P2Deck;
    const bool isShortened =
        isSameGame && copies.Moves.size() > file.Moves.size() && copies.Moves.starts_with(file.Moves);
    return (isShortened || !isReadable(file)) && isReadable(copies) ? copies : file;
}

// Runs something that writes the file of the key. When that fails, the file is written whole next time.
template <class Write>
bool save(const std::string& key, Write write) {
    try {
        write();
        behind.erase(key);
        return true;
    } catch (const platform::FileError& error) {
        ZubLogger::LogError("The game could not be saved: " + error.Message());
        behind.insert(key);
        return false;
    }
}

// The same for what the player would miss: makes room when it fails, and tells him when that does not help.
template <class Write>
void saveOrTell(const std::string& key, Write write) {
    static bool isTold = false;
    bool isSaved = save(key, write);
    if (!isSaved) {
        // Snapshots only spare time, and take more room than the game.
        SaveGameRepository::DeleteGame(SaveGameRepository::AISnapshot);
        isSaved = save(key, write);
    }
    if (isSaved) isTold = false;
    if (isSaved || isTold || !SaveGameRepository::OnUnsaved) return;
    isTold = true;
    SaveGameRepository::OnUnsaved();
}

// What a write has left that was killed before it could put its file in place.
void clearHalfWritten() {
    try {
        for (const std::string& name : files().List(SaveGameRecord::Folder, "*~"))
            files().Delete(std::string(SaveGameRecord::Folder) + "/" + name);
    } catch (const platform::FileError& error) {
        ZubLogger::LogWarning(error.Message()); // it only takes room
    }
}

} // namespace

std::optional<AiSaveGame> SaveGameRepository::LoadFromFile(const std::string& key) {
    const std::optional<SaveGameRecord> record = readFile(key);
    return record ? std::optional(record->ToGame()) : std::nullopt;
}

std::optional<AiSaveGame> SaveGameRepository::LoadGame(const std::string& key) {
    clearHalfWritten();
    const SaveGameRecord copies = SaveGameRecord::FromCopies(key);
    const std::optional<SaveGameRecord> file = readFile(key);
    if (!file && copies.Seed.empty()) return std::nullopt;

    const SaveGameRecord record = mended(file.value_or(copies), copies);
    AiSaveGame game = record.ToGame();
    if (file != record) save(key, [&] { files().Write(fileOf(key), record.ToFile()); });
    record.WriteCopies(key, copies);
    return game;
}

void SaveGameRepository::SaveGame(const std::string& key, const AiSaveGame& saveGame) {
    const SaveGameRecord record = SaveGameRecord::Of(saveGame);
    saveOrTell(key, [&] { files().Write(fileOf(key), record.ToFile()); });
    record.WriteCopies(key, SaveGameRecord::FromCopies(key));
}

void SaveGameRepository::SaveMove(const std::string& key, const QueltServerCore::GameMove& move,
                                  const std::function<void()>& onEnd) {
    const std::string text = "|" + BuildMoveJson(move);
    SaveGameRecord record = SaveGameRecord::FromCopies(key);
    const SaveGameRecord old = record;
    record.Moves += text;
    saveOrTell(key, [&] {
        const bool isWhole = !behind.contains(key) && files().Exists(fileOf(key));
        if (isWhole || record.Seed.empty())
            files().Append(fileOf(key), text);
        else
            files().Write(fileOf(key), record.ToFile());
    });
    record.WriteCopies(key, old);
    if (onEnd) onEnd();
}

std::string SaveGameRepository::BuildMoveJson(const QueltServerCore::GameMove& move) {
    // The sign between two moves can only stand in a text, where it may be written so, too.
    return zub::ReplaceAll(QueltServerCore::GameMove::Serialize(move), "|", "\\u007c");
}

void SaveGameRepository::DeleteGame(const std::string& key) {
    // The file goes last: as long as it is there, the game is whole.
    SaveGameRecord::DeleteCopies(key);
    save(key, [&] { files().Delete(fileOf(key)); });
}

void SaveGameRepository::SaveSnapshot(const std::string& key, const StateSnapshot& snapshot) {
    std::vector<std::string> snapshots = LoadSnapshotsData(key);
    if (snapshots.size() >= keptSnapshots)
        snapshots.erase(snapshots.begin(), snapshots.end() - keptSnapshots + 1);
    std::string text;
    for (const std::string& old : snapshots) text += old + std::string(snapshotsSeparator);
    text += zub::ReplaceAll(snapshot.ToJson(), snapshotsSeparator, "---------\\u002d");
    files().Write(fileOf(key), text, platform::DataFiles::Lasting::UntilPowerCut);
}

std::string SaveGameRepository::LoadSnapshotsString(const std::string& key) {
    return files().Exists(fileOf(key)) ? files().ReadText(fileOf(key)) : "";
}

std::vector<std::string> SaveGameRepository::LoadSnapshotsData(const std::string& key) {
    const std::string text = LoadSnapshotsString(key);
    std::vector<std::string> snapshots;
    for (std::size_t start = 0; start <= text.size();) {
        const std::size_t end = std::min(text.find(snapshotsSeparator, start), text.size());
        snapshots.push_back(text.substr(start, end - start));
        start = end + snapshotsSeparator.size();
    }
    return snapshots;
}

std::optional<StateSnapshot> SaveGameRepository::LoadSnapshot(const std::string& key) {
    if (!files().Exists(fileOf(key))) return std::nullopt;
    return StateSnapshot::FromJson(LoadSnapshotsData(key).back());
}

void SaveGameRepository::ValidateStates() {
    constexpr double oldest = (QueltClientConfig::gameTimeoutHours + 1) * 3600.0;
    const std::int64_t now = zub::Clock::Current().UtcNow().UnixSeconds();
    for (const std::string& name : files().List(SaveGameRecord::Folder, "*")) {
        const std::string file = std::string(SaveGameRecord::Folder) + "/" + name;
        try {
            const auto written = std::chrono::system_clock::to_time_t(files().LastWriteTime(file));
            if (static_cast<double>(now - written) > oldest) files().Delete(file);
        } catch (const platform::FileError&) {
            ZubLogger::LogError("Cannot delete old game state. File [" + files().PathOf(file).string() + "]");
        }
    }
}

} // namespace quelt
