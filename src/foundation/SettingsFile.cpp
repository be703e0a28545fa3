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

// Before the database makes it with the rights that the user's files usually have.
void makePrivateFile(const std::filesystem::path& path) {
    std::filesystem::create_directories(path.parent_path());
    int file = open(path.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    if (file < 0) return;
    fchmod(file, 0600);
    close(file);
}

} // namespace

void SettingsFile::Close::operator()(sqlite3* database) const {
    sqlite3_close_v2(database);
}

SettingsFile::SettingsFile(std::filesystem::path path) : path_(std::move(path)) {
    try {
        Open();
    } catch (const DatabaseError& error) {
        logFailure("Cannot open settings", path_);
        if (isDamaged(error)) PutAside();
    } catch (const std::exception&) {
        logFailure("Cannot open settings", path_);
    }
}

SettingsFile::~SettingsFile() = default;

void SettingsFile::Open() {
    makePrivateFile(path_);
    // With a write-ahead log a save costs no wait for the disk, and is still whole or absent after a crash.
    constexpr const char* begin =
        "PRAGMA journal_mode=WAL; PRAGMA synchronous=NORMAL;"
        "CREATE TABLE IF NOT EXISTS settings(key BLOB PRIMARY KEY, value BLOB) WITHOUT ROWID";
    constexpr int readAndWrite = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
    try {
        Connect(path_, readAndWrite, begin);
    } catch (const DatabaseError& error) {
        if (isDamaged(error)) throw;
        // The log has a file beside it, for which a full disk has no room. Who has the settings to himself
        // can do without.
        try {
            Connect(path_, readAndWrite, (std::string("PRAGMA locking_mode=EXCLUSIVE;") + begin).c_str());
        } catch (const DatabaseError&) {
            // Nor is there a log in a protected folder.
            Connect(uriOf(path_) + "?immutable=1", SQLITE_OPEN_READONLY | SQLITE_OPEN_URI,
                    "SELECT 1 FROM settings");
        }
    }
}

void SettingsFile::Connect(const std::string& file, int rights, const char* begin) {
    sqlite3* database = nullptr;
    int result = sqlite3_open_v2(file.c_str(), &database, rights, nullptr);
    database_.reset(database);
    try {
        check(database, result);
        sqlite3_busy_timeout(database, 1000);
        execute(database, begin);
    } catch (...) {
        database_.reset();
        throw;
    }
}

void SettingsFile::PutAside() {
    try {
        database_.reset();
        std::filesystem::rename(path_, path_.string() + ".damaged");
        for (const char* companion : {"-wal", "-shm"}) std::filesystem::remove(path_.string() + companion);
        Open();
    } catch (const std::exception&) {
        logFailure("Cannot begin anew", path_);
    }
}

std::map<std::string, std::string> SettingsFile::Read() {
    std::map<std::string, std::string> values;
    if (!database_) return values;
    try {
        Statement select(database_.get(), "SELECT key, value FROM settings");
        while (select.Step()) values[select.Column(0)] = select.Column(1);
    } catch (const DatabaseError& error) {
        logFailure("Cannot read settings", path_);
        if (isDamaged(error)) {
            PutAside();
            Write({values.begin(), values.end()});
        }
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
