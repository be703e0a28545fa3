#include "gamecontrol/saves/SaveGameRepository.h"

#include "client/QueltClientConfig.h"
#include "foundation/Clock.h"
#include "foundation/EnumHelper.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/Prefs.h"
#include "foundation/Text.h"
#include "platform/core/DataFiles.h"

#include <set>

namespace quelt {

using QueltServerCore::StateSnapshot;
using zub::ZubLogger;

namespace {

constexpr const char* folder = "gamestates";
constexpr std::string_view snapshotsSeparator = "----------";
constexpr std::size_t keptSnapshots = 4;

// Files that lack a move because it could not be written.
std::set<std::string> behind;

platform::DataFiles& files() {
    return platform::DataFiles::Shared();
}

std::string fileOf(const std::string& key) {
    return std::string(folder) + "/game_" + key;
}

// A saved game in the texts of which file and copies consist.
struct Record {
    std::string Seed, P1Deck, P2Deck, Type, Moves;

    bool operator==(const Record&) const = default;

    static constexpr std::pair<const char*, std::string Record::*> Parts[] = {{".seed", &Record::Seed},
                                                                              {".p1deck", &Record::P1Deck},
                                                                              {".p2deck", &Record::P2Deck},
                                                                              {".aigametype", &Record::Type},
                                                                              {".state", &Record::Moves}};

    static Record Of(const AiSaveGame& game) {
        return {std::to_string(game.Seed), game.P1Deck, game.P2Deck, zub::ToText(game.AiGameType), ""};
    }
    // Four lines, an empty one, and the moves.
    static Record FromFile(std::string_view text) {
        Record record;
        for (std::string* line : {&record.Seed, &record.P1Deck, &record.P2Deck, &record.Type}) {
            const std::size_t end = std::min(text.find('\n'), text.size());
            *line = text.substr(0, end);
            text.remove_prefix(std::min(end + 1, text.size()));
        }
        record.Moves = text.substr(text.starts_with('\n') ? 1 : 0);
        return record;
    }
    std::string ToFile() const { return Seed + "\n" + P1Deck + "\n" + P2Deck + "\n" + Type + "\n\n" + Moves; }

    static Record FromCopies(const std::string& key) {
        Record record;
        for (const auto& [name, text] : Parts)
            record.*text = zub::PrefString(key + name, true).StringValue().value_or("");
        return record;
    }
    void WriteCopies(const std::string& key, const Record& old) const {
        for (const auto& [name, text] : Parts)
            if (this->*text != old.*text) zub::PrefString(key + name, true).SetStringValue(this->*text);
    }

    AiSaveGame ToGame() const {
        return {zub::ParseInt(Seed), P1Deck, P2Deck, zub::EnumHelper::Parse<AiGameType>(Type),
                SavedMoves(Moves)};
    }
};

// Whether the record ends before its outermost bracket closes.
bool isCutOff(std::string_view record) {
    record = zub::Trim(record);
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

std::optional<Record> readFile(const std::string& key) {
    if (!files().Exists(fileOf(key))) return std::nullopt;
    try {
        return Record::FromFile(files().ReadText(fileOf(key)));
    } catch (const platform::FileError&) {
        const std::exception_ptr error = std::current_exception();
        ZubLogger::LogError("[RestoreGameState] Load data from file - Error: " + zub::MessageOf(error) +
                            " | StackTrace: " + zub::StackOf(error));
        return std::nullopt;
    }
}

// Runs something that writes the file of the key. When that fails, the file is written whole next time.
template <class Write>
void save(const std::string& key, Write write) {
    try {
        write();
        behind.erase(key);
    } catch (const platform::FileError& error) {
        ZubLogger::LogError("The game could not be saved: " + error.Message());
        behind.insert(key);
    }
}

// What a write has left that was killed before it could put its file in place.
void clearHalfWritten() {
    for (const std::string& name : files().List(folder, "*~"))
        files().Delete(std::string(folder) + "/" + name);
}

} // namespace

std::optional<AiSaveGame> SaveGameRepository::LoadFromFile(const std::string& key) {
    const std::optional<Record> record = readFile(key);
    return record ? std::optional(record->ToGame()) : std::nullopt;
}

std::optional<AiSaveGame> SaveGameRepository::LoadGame(const std::string& key) {
    const Record copies = Record::FromCopies(key);
    const std::optional<Record> file = readFile(key);
    if (!file && copies.Seed.empty()) return std::nullopt;

    Record record = file.value_or(copies);
    record.Moves = std::string(withoutCutMove(record.Moves));
    AiSaveGame game = record.ToGame();
    if (file != record) save(key, [&] { files().Write(fileOf(key), record.ToFile()); });
    record.WriteCopies(key, copies);
    return game;
}

void SaveGameRepository::SaveGame(const std::string& key, const AiSaveGame& saveGame) {
    const Record record = Record::Of(saveGame);
    save(key, [&] {
        clearHalfWritten();
        files().Write(fileOf(key), record.ToFile());
    });
    record.WriteCopies(key, Record::FromCopies(key));
}

void SaveGameRepository::SaveMove(const std::string& key, const QueltServerCore::GameMove& move,
                                  const std::function<void()>& onEnd) {
    const std::string text = "|" + BuildMoveJson(move);
    Record record = Record::FromCopies(key);
    const Record old = record;
    record.Moves += text;
    save(key, [&] {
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
    for (const auto& [name, text] : Record::Parts) zub::PrefString(key + name, true).Delete();
    save(key, [&] { files().Delete(fileOf(key)); });
}

void SaveGameRepository::SaveSnapshot(const std::string& key, const StateSnapshot& snapshot) {
    std::vector<std::string> snapshots = LoadSnapshotsData(key);
    if (snapshots.size() >= keptSnapshots)
        snapshots.erase(snapshots.begin(), snapshots.end() - keptSnapshots + 1);
    std::string text;
    for (const std::string& old : snapshots) text += old + std::string(snapshotsSeparator);
    text += zub::ReplaceAll(snapshot.ToJson(), snapshotsSeparator, "---------\\u002d");
    files().Write(fileOf(key), text);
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
    for (const std::string& name : files().List(folder, "*")) {
        const std::string file = std::string(folder) + "/" + name;
        try {
            const auto written = std::chrono::system_clock::to_time_t(files().LastWriteTime(file));
            if (static_cast<double>(now - written) > oldest) files().Delete(file);
        } catch (const platform::FileError&) {
            ZubLogger::LogError("Cannot delete old game state. File [" + files().PathOf(file).string() + "]");
        }
    }
}

} // namespace quelt
