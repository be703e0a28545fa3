#include "foundation/SettingsFile.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>

namespace zub {

namespace {

class DatabaseError : public Error {
public:
    DatabaseError(int code, const char* text) : Error(text), Code(code) {}
    int Code;
};

void check(sqlite3* database, int result) {
    if (result != SQLITE_OK && result != SQLITE_DONE && result != SQLITE_ROW)
        throw DatabaseError(result & 0xff, database ? sqlite3_errmsg(database) : sqlite3_errstr(result));
}

void execute(sqlite3* database, const char* sql) {
    check(database, sqlite3_exec(database, sql, nullptr, nullptr, nullptr));
}

class Statement {
public:
    Statement(sqlite3* database, const char* sql) : database_(database) {
        check(database, sqlite3_prepare_v2(database, sql, -1, &statement_, nullptr));
    }
    ~Statement() { sqlite3_finalize(statement_); }
    Statement(const Statement&) = delete;

    void Bind(int index, const std::string& bytes) {
        check(database_, sqlite3_bind_blob64(statement_, index, bytes.data(), bytes.size(), SQLITE_STATIC));
    }
    // True while there is a row.
    bool Step() {
        int result = sqlite3_step(statement_);
        check(database_, result);
        return result == SQLITE_ROW;
    }
    void Reset() { sqlite3_reset(statement_); }
    std::string Column(int index) {
        const void* bytes = sqlite3_column_blob(statement_, index);
        return {static_cast<const char*>(bytes ? bytes : ""),
                static_cast<std::size_t>(sqlite3_column_bytes(statement_, index))};
    }

private:
    sqlite3* database_;
    sqlite3_stmt* statement_ = nullptr;
};

bool isDamaged(const DatabaseError& error) {
    return error.Code == SQLITE_NOTADB || error.Code == SQLITE_CORRUPT;
}

void logFailure(const char* what, const std::filesystem::path& path) {
    ZubLogger::LogError(std::string(what) + " " + path.string() + ": " + MessageOf(std::current_exception()));
}

std::string uriOf(const std::filesystem::path& path) {
    std::string uri = "file:";
    for (const char letter : path.string())
        uri += letter == '%' ? "%25" : letter == '?' ? "%3f" : letter == '#' ? "%23" : std::string(1, letter);
    return uri;
}

constexpr int readAndWrite = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
constexpr const char* makeTable =
    "CREATE TABLE IF NOT EXISTS settings(key BLOB PRIMARY KEY, value BLOB) WITHOUT ROWID";

// Up to a damaged page, which throws.
void readRows(sqlite3* database, const char* select, std::map<std::string, std::string>& values) {
    Statement rows(database, select);
    while (rows.Step()) values.emplace(rows.Column(0), rows.Column(1));
}

// Some damage does no harm to what is there, but to all that shall be written.
void checkWhole(sqlite3* database) {
    Statement check(database, "PRAGMA quick_check(1)");
    if (check.Step() && check.Column(0) != "ok") throw DatabaseError(SQLITE_CORRUPT, check.Column(0).c_str());
}

// Before the database makes it with the rights that the user's files usually have.
void makePrivateFile(const std::filesystem::path& path) {
    std::filesystem::create_directories(path.parent_path());
    int file = open(path.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    if (file < 0) return;
    fchmod(file, 0600);
    close(file);
}

// An older one that lies there stays: it may hold what this one has lost. Where the disk can do that, the
// file also keeps its old name until the new one takes it over: who is killed meanwhile finds it at the next
// start.
void putAside(const std::filesystem::path& path) {
    const std::string name = path.string() + ".damaged";
    std::string free = name;
    for (int number = 2; std::filesystem::exists(free); ++number) free = name + std::to_string(number);
    std::error_code failure;
    std::filesystem::create_hard_link(path, free, failure);
    if (failure) std::filesystem::rename(path, free);
    for (const char* companion : {"-wal", "-shm"})
        if (std::filesystem::exists(path.string() + companion))
            std::filesystem::rename(path.string() + companion, free + companion);
    ZubLogger::LogWarning("The damaged file is kept as " + free);
}

} // namespace

void SettingsFile::Close::operator()(sqlite3* database) const {
    sqlite3_close_v2(database);
}

SettingsFile::SettingsFile(std::filesystem::path path) : path_(std::move(path)) {
    if (!Open()) Replace({});
}

SettingsFile::~SettingsFile() = default;

bool SettingsFile::Open() {
    try {
        makePrivateFile(path_);
        Connect();
        // What a program that was killed has left in the log moves into the file now: one damaged page of a
        // log costs all that follows there.
        sqlite3_wal_checkpoint_v2(database_.get(), nullptr, SQLITE_CHECKPOINT_TRUNCATE, nullptr, nullptr);
    } catch (const DatabaseError& error) {
        logFailure("Cannot open settings", path_);
        return !isDamaged(error);
    } catch (const std::exception&) {
        logFailure("Cannot open settings", path_);
    }
    return true;
}

void SettingsFile::Connect() {
    // With a write-ahead log a save costs no wait for the disk, and is still whole or absent after a crash.
    const std::string begin = std::string("PRAGMA journal_mode=WAL; PRAGMA synchronous=NORMAL;") + makeTable;
    try {
        Connect(path_, readAndWrite, begin);
    } catch (const DatabaseError& error) {
        if (isDamaged(error)) throw;
        // The log has a file beside it, for which a full disk has no room. Who has the settings to himself
        // can do without.
        try {
            Connect(path_, readAndWrite, "PRAGMA locking_mode=EXCLUSIVE;" + begin);
        } catch (const DatabaseError&) {
            // Nor is there a log in a protected folder.
            Connect(uriOf(path_) + "?immutable=1", SQLITE_OPEN_READONLY | SQLITE_OPEN_URI, "");
        }
    }
}

void SettingsFile::Connect(const std::string& file, int rights, const std::string& begin) {
    sqlite3* database = nullptr;
    int result = sqlite3_open_v2(file.c_str(), &database, rights, nullptr);
    database_.reset(database);
    try {
        check(database, result);
        sqlite3_busy_timeout(database, 1000);
        execute(database, begin.c_str());
    } catch (...) {
        database_.reset();
        throw;
    }
}

void SettingsFile::Replace(const std::map<std::string, std::string>& values) {
    const std::filesystem::path next = path_.string() + ".new";
    try {
        std::filesystem::remove(next);
        makePrivateFile(next);
        // Without a log, so that all is in this file.
        Connect(next, readAndWrite, makeTable);
        const bool isWritten = Write({values.begin(), values.end()});
        database_.reset();
        if (isWritten) {
            putAside(path_);
            std::filesystem::rename(next, path_);
        }
    } catch (const std::exception&) {
        logFailure("Cannot replace", path_);
    }
    std::error_code ignored;
    std::filesystem::remove(next, ignored);
    Open();
}

std::map<std::string, std::string> SettingsFile::Read() {
    std::map<std::string, std::string> values;
    if (!database_) return values;
    try {
        readRows(database_.get(), "SELECT key, value FROM settings ORDER BY key", values);
        checkWhole(database_.get());
    } catch (const DatabaseError& error) {
        logFailure("Cannot read settings", path_);
        try {
            // What lies behind the damage.
            readRows(database_.get(), "SELECT key, value FROM settings ORDER BY key DESC", values);
        } catch (const DatabaseError&) {
        }
        // Who can only read may have met somebody else's half-written change.
        if (isDamaged(error) && !sqlite3_db_readonly(database_.get(), "main")) Replace(values);
    }
    return values;
}

bool SettingsFile::Write(const Changes& changes) {
    if (!database_) return false;
    try {
        execute(database_.get(), "BEGIN IMMEDIATE");
        Statement put(database_.get(), "INSERT OR REPLACE INTO settings VALUES(?, ?)");
        Statement remove(database_.get(), "DELETE FROM settings WHERE key = ?");
        for (const auto& [key, value] : changes) {
            Statement& change = value ? put : remove;
            change.Bind(1, key);
            if (value) change.Bind(2, *value);
            change.Step();
            change.Reset();
        }
        execute(database_.get(), "COMMIT");
        return true;
    } catch (const DatabaseError&) {
        logFailure("Cannot write settings", path_);
        if (!sqlite3_get_autocommit(database_.get()))
            sqlite3_exec(database_.get(), "ROLLBACK", nullptr, nullptr, nullptr);
        return false;
    }
}

} // namespace zub
