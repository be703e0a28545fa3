/*
 * Runs the key-value stores, the file layer beneath them and the preference wrappers above them
 * against real files. The StoresTest cases each get a temporary folder and play a later run of the
 * program by opening further objects on the same files, often while the first is still alive. In
 * between they damage bytes, take away permissions or stop files from being written. The PrefsTest
 * cases go through the stores that Settings holds for the whole process, so their fixture has to
 * close these afterwards.
 */
#include "foundation/Settings.h"

#include "foundation/CleanBoolPrefBackedVar.h"
#include "foundation/Prefs.h"
#include "foundation/QueltPlayerPrefsUtils.h"
#include "foundation/SettingsStores.h"
#include "support/TemporaryFolder.h"

#include <csignal>
#include <fstream>
#include <gtest/gtest.h>
#include <sstream>
#include <sys/inotify.h>
#include <sys/resource.h>
#include <unistd.h>

using namespace zub;
namespace fs = std::filesystem;

namespace {

class StoresTest : public testing::Test {
protected:
    std::string AllBytes() const {
        std::ostringstream bytes;
        for (const auto& entry : fs::directory_iterator(folder_))
            bytes << std::ifstream(entry.path()).rdbuf();
        return bytes.str();
    }

    // Must stand before folder_, which is initialised from it: members are built in the order of
    // their declaration.
    TemporaryFolder temporary_;
    fs::path folder_ = temporary_.Path();
};

TEST_F(StoresTest, BothKeepEveryKindOfValue) {
    std::string large(300'000, 'x');
    // The second pass only reads. Both stores are destroyed at the end of the first, so it finds
    // what reached the disk, and as nobody calls Save, PlainStore has to write on destruction.
    for (int pass = 0; pass < 2; ++pass) {
        PlainStore plain(folder_ / "settings.db");
        SecureStore secure(folder_ / "secure.db", folder_ / "device.key");
        for (KeyValueStore* store :
             {static_cast<KeyValueStore*>(&plain), static_cast<KeyValueStore*>(&secure)}) {
            if (pass == 0) {
                store->SetInt("number", -7);
                store->SetFloat("float", 0.1f);
                // The length is given because the text holds a zero byte: 3 + 1 + 5 = 9. Without
                // it the string would end after "two".
                store->SetText("Text", std::string("two\0parts", 9));
                store->SetText("empty", "");
                store->SetText("large", large);
                store->SetInt("gone", 1);
                store->DeleteKey("gone");
            }
            EXPECT_EQ(store->GetInt("number"), -7);
            EXPECT_EQ(store->GetFloat("float"), 0.1f);
            EXPECT_EQ(store->GetText("Text"), std::string("two\0parts", 9));
            EXPECT_EQ(store->FindText("empty"), "");
            // Keys keep their case: only "Text" was set. FindText tells a missing entry (nullopt)
            // from an empty one.
            EXPECT_EQ(store->FindText("text"), std::nullopt);
            EXPECT_EQ(store->GetText("large"), large);
            EXPECT_FALSE(store->HasKey("gone"));
            // An entry of another kind is not converted; the default is returned as if there were
            // none.
            EXPECT_EQ(store->GetText("number", "other kind"), "other kind");
        }
    }
}

TEST_F(StoresTest, PlainChangesLastFromTheNextSaveOnAndSecureOnesAtOnce) {
    PlainStore plain(folder_ / "settings.db");
    SecureStore secure(folder_ / "secure.db", folder_ / "device.key");
    plain.SetInt("saved", 1);
    plain.Save();
    // Set after the last Save, so only memory holds it. plain is still alive when plainLater opens
    // the file, so its destructor has not written the value yet.
    plain.SetInt("pending", 1);
    secure.SetInt("token", 1);
    // What a second run would find if this one crashed now.
    PlainStore plainLater(folder_ / "settings.db");
    EXPECT_TRUE(plainLater.HasKey("saved"));
    EXPECT_FALSE(plainLater.HasKey("pending"));
    EXPECT_TRUE(SecureStore(folder_ / "secure.db", folder_ / "device.key").HasKey("token"));
}

TEST_F(StoresTest, SecretsAreUnreadableForOthersAndWithoutTheKey) {
    {
        SecureStore store(folder_ / "secure.db", folder_ / "device.key");
        store.SetText("token", "abracadabra");
        EXPECT_EQ(AllBytes().find("abracadabra"), std::string::npos);
        // 077 covers the permission bits of group and others, of which none may be set; the
        // owner's bits do not matter.
        for (const auto& entry : fs::directory_iterator(folder_))
            EXPECT_EQ(entry.status().permissions() & fs::perms(077), fs::perms::none) << entry.path();
    }
    fs::remove(folder_ / "device.key");
    // Without the old key file the stored token cannot be opened. It then counts as missing, not
    // as an error, and the same name can be written again.
    SecureStore other(folder_ / "secure.db", folder_ / "device.key");
    EXPECT_FALSE(other.HasKey("token"));
    other.SetText("token", "new");
    EXPECT_EQ(other.GetText("token"), "new");
}

// Root may read every file: tests that run as root are somebody else while this lives.
class OrdinaryUser {
public:
    // Root turns into user 65534; for anyone else this sets the id they already have. before_ is
    // initialised ahead of this body and so still holds the old id.
    OrdinaryUser() { EXPECT_EQ(seteuid(before_ == 0 ? 65534 : before_), 0); }
    // Going back works because seteuid changes only the effective id; the saved one is still
    // root's.
    ~OrdinaryUser() { EXPECT_EQ(seteuid(before_), 0); }

private:
    const uid_t before_ = geteuid();
};

TEST_F(StoresTest, AKeyThatCannotBeReadForAWhileStays) {
    const fs::path file = folder_ / "device.key";
    const std::string sealed = DeviceKey(file).Seal("token", "abracadabra");
    // The other user must be able to enter the folder, so that only the key file itself is out of
    // reach. He could also create files here, and the last check shows that the old key was not
    // replaced.
    fs::permissions(folder_, fs::perms::all);
    fs::permissions(file, fs::perms::none);
    {
        const OrdinaryUser user;
        EXPECT_EQ(DeviceKey(file).Open("token", sealed), std::nullopt);
    }
    fs::permissions(file, fs::perms::owner_read);
    EXPECT_EQ(DeviceKey(file).Open("token", sealed), "abracadabra");
}

TEST_F(StoresTest, ADamagedFileIsPutAsideAndAnUnwritableOneDoesNoHarm) {
    std::ofstream(folder_ / "settings.db") << std::string(5000, '?');
    {
        PlainStore store(folder_ / "settings.db");
        store.SetInt("a", 1);
    }
    // Nobody called Save: the store wrote its change when the block above ended.
    EXPECT_TRUE(PlainStore(folder_ / "settings.db").HasKey("a"));
    EXPECT_TRUE(fs::exists(folder_ / "settings.db.damaged"));

    // No folder can be made under /proc, so this store never gets a file and has to answer from
    // memory.
    PlainStore homeless("/proc/nowhere/settings.db");
    homeless.SetInt("a", 1);
    homeless.Save();
    EXPECT_TRUE(homeless.HasKey("a"));
}

// Wherever the damage is.
TEST_F(StoresTest, WhatCanBeReadOfADamagedFileIsThereFromThenOn) {
    constexpr std::size_t pageSize = 4096;
    const fs::path file = folder_ / "settings.db";
    SettingsFile::Changes values, gone;
    for (int number = 1000; number < 1300; ++number) {
        values["key " + std::to_string(number)] = std::string(200, 'x');
        // nullopt deletes an entry. The first 100 of the 300 go in a second Write, which leaves
        // 200 and room in the file that was used before.
        if (number < 1100) gone["key " + std::to_string(number)] = std::nullopt;
    }
    {
        // Closed before the file is read back below, so that nothing is left in a log beside it.
        SettingsFile whole(file);
        whole.Write(values);
        whole.Write(gone);
    }
    std::ostringstream whole;
    whole << std::ifstream(file).rdbuf();
    const std::size_t pages = whole.str().size() / pageSize;
    // Makes sure that the loop really has pages to damage.
    ASSERT_GT(pages, 10u);
    for (std::size_t page = 0; page < pages; ++page) {
        SCOPED_TRACE(page);
        // str() returns a copy, so each round starts from the intact bytes and has exactly one bad
        // page.
        std::ofstream(file) << whole.str().replace(page * pageSize, pageSize, pageSize, '?');
        // Key and value take 8 + 200 bytes, so at most 19 entries fit into a page of 4096. Losing
        // one such page leaves at least 181 of the 200, hence the limit of 180.
        auto saved = SettingsFile(file).Read();
        // The first two pages tell where the others are.
        EXPECT_GE(saved.size(), page > 1 ? 180u : 0u);
        EXPECT_TRUE(SettingsFile(file).Write({{"new", "value"}}));
        saved["new"] = "value";
        EXPECT_EQ(SettingsFile(file).Read(), saved);
    }
    EXPECT_TRUE(fs::exists(folder_ / "settings.db.damaged2")) << "older ones are kept";
}

// Wherever the program is killed meanwhile.
TEST_F(StoresTest, ADamagedFileStaysInItsPlaceUntilTheNewOneTakesIt) {
    const fs::path file = folder_ / "settings.db";
    SettingsFile(file).Write({{"a", std::string(10'000, 'x')}, {"b", "1"}});
    // Opening with in and out keeps the content, which ofstream would cut off. The value of 10,000
    // bytes is longer than two pages (8192), so the third page overwritten here lies within the
    // file.
    std::fstream(file, std::ios::in | std::ios::out).seekp(2 * 4096) << std::string(4096, '?');
    const int changes = inotify_init1(IN_NONBLOCK);
    // Reports names that leave the folder. Renaming another file onto settings.db is no such event
    // for settings.db itself, while moving it away first would be.
    inotify_add_watch(changes, folder_.c_str(), IN_MOVED_FROM | IN_DELETE);
    SettingsFile(file).Read();
    std::string gone(10'000, '\0');
    // With IN_NONBLOCK read returns -1 at once if nothing happened, which max turns into an empty
    // text.
    gone.resize(std::max<ssize_t>(0, read(changes, gone.data(), gone.size())));
    close(changes);
    EXPECT_NE(gone.find("settings.db.new"), gone.npos);
    // The names in the events end with a zero byte. Taking it into the search (11 + 1 = 12) keeps
    // settings.db.new from matching.
    EXPECT_EQ(gone.find(std::string("settings.db\0", 12)), gone.npos);
    EXPECT_TRUE(fs::exists(folder_ / "settings.db.damaged"));
}

// On a full disk and in a protected folder there can be no further files. Whoever starts the game there is
// still signed in, and has his settings.
TEST_F(StoresTest, WhatWasSavedCanBeReadWhereNoFileCanBeMade) {
    PlainStore(folder_ / "settings.db").SetInt("a", 1);
    for (const char* further : {"settings.db-wal", "settings.db-shm"}) {
        // A folder of that name takes the place of the side file, so that it cannot be created.
        fs::create_directory(folder_ / further);
        EXPECT_TRUE(PlainStore(folder_ / "settings.db").HasKey("a")) << further;
        fs::remove(folder_ / further);
    }
}

TEST_F(StoresTest, ADamagedLogCostsOnlyWhatTheLastRunHasWritten) {
    // Neither comes to its end.
    SettingsFile first(folder_ / "settings.db");
    first.Write({{"a", "1"}});
    SettingsFile second(folder_ / "settings.db");
    second.Write({{"b", "1"}});
    // Copies only the main file; the log beside it becomes rubbish. For "a" to be found, opening
    // second must have brought the first one's change into the main file. "b" may be lost, so
    // nothing is asked about it.
    fs::copy(folder_ / "settings.db", folder_ / "copy.db");
    std::ofstream(folder_ / "copy.db-wal") << std::string(10'000, '?');
    EXPECT_TRUE(SettingsFile(folder_ / "copy.db").Read().contains("a"));
}

// While it lives, writing to regular files fails as it would for lack of room. The limit holds for
// the whole process, so keep its scope small.
class FullDisk {
public:
    // SIGXFSZ is already ignored here, as previous_ is initialised first; otherwise the first
    // refused write would end the process instead of returning an error. The hard limit stays, so
    // the destructor may raise the soft one again.
    FullDisk() {
        getrlimit(RLIMIT_FSIZE, &room_);
        const rlimit none{0, room_.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &room_);
        std::signal(SIGXFSZ, previous_);
    }

private:
    decltype(std::signal(0, nullptr)) previous_ = std::signal(SIGXFSZ, SIG_IGN);
    rlimit room_{};
};

TEST_F(StoresTest, WhatAFullDiskCannotMendIsNotLost) {
    const fs::path file = folder_ / "settings.db";
    SettingsFile(file).Write({{"a", std::string(10'000, 'x')}, {"b", "1"}});
    std::fstream(file, std::ios::in | std::ios::out).seekp(2 * 4096) << std::string(4096, '?');
    const auto read = [&] { return SettingsFile(file).Read(); };
    {
        const FullDisk full;
        // Nothing can be mended here, yet what is readable must be returned. The same read after
        // the block shows that the failed attempt left the original in place.
        EXPECT_TRUE(read().contains("b"));
    }
    EXPECT_TRUE(read().contains("b"));
}

// Whoever reads past a lock may find a change half written.
TEST_F(StoresTest, AFileThatSomebodyElseHasLockedIsNotTakenForDamaged) {
    const fs::path file = folder_ / "settings.db";
    SettingsFile(file).Write({{"a", std::string(10'000, 'x')}, {"b", "1"}});
    std::optional<SettingsFile> other;
    {
        const FullDisk full; // there it locks the file
        other.emplace(file);
    }
    std::fstream(file, std::ios::in | std::ios::out).seekp(4096) << std::string(4096, '?');
    SettingsFile(file).Read();
    EXPECT_FALSE(fs::exists(folder_ / "settings.db.damaged"));
    // Once the lock is gone the same read does put the file aside, so it was the lock that held it
    // back before, not the kind of damage.
    other.reset();
    SettingsFile(file).Read();
    EXPECT_TRUE(fs::exists(folder_ / "settings.db.damaged"));
}

// Else the next start would undo it, such as a log-out.
TEST_F(StoresTest, WhatAFullDiskRefusedIsWrittenAtTheEnd) {
    std::optional<SecureStore> secure(std::in_place, folder_ / "secure.db", folder_ / "device.key");
    secure->SetText("token", "abracadabra");
    {
        const FullDisk full;
        secure->DeleteKey("token");
    }
    // The file still has the token, so the deletion lives only in secure until its destructor
    // writes it, now with room again.
    EXPECT_TRUE(SecureStore(folder_ / "secure.db", folder_ / "device.key").HasKey("token"));
    secure.reset();
    EXPECT_FALSE(SecureStore(folder_ / "secure.db", folder_ / "device.key").HasKey("token"));
}

class PrefsTest : public testing::Test {
protected:
    // Runs after the test body, whose local variables the name source may refer to, so the source
    // must not outlive the test.
    ~PrefsTest() override {
        Settings::Close();
        SignedInUser::SetNameSource(nullptr);
    }
};

TEST_F(PrefsTest, UserSettingsFollowTheSignedInUser) {
    std::optional<std::string> user;
    SignedInUser::SetNameSource([&] { return user; });
    UserPrefString pref("Profile");
    struct Case {
        std::optional<std::string> User;
        const char* Key;
    };
    // The stored key is the user name and the setting's name in lower case with "|" between them,
    // or the setting's name alone when nobody is signed in. Each user starts without a value.
    for (const auto& [name, key] :
         {Case{std::nullopt, "profile"}, Case{"Ann", "ann|profile"}, Case{"Bob", "bob|profile"}}) {
        user = name;
        EXPECT_FALSE(pref.HasKey());
        pref.SetStringValue(key);
        EXPECT_EQ(Settings::Plain().GetText(key), key);
    }
    user = "ANN";
    EXPECT_EQ(pref.StringValue(), "ann|profile");
    pref.SetStringValue(std::nullopt);
    EXPECT_EQ(pref.StringValue(), std::nullopt);
    EXPECT_TRUE(Settings::Plain().HasKey("bob|profile"));
}

TEST_F(PrefsTest, SecureSettingsAreSeparate) {
    PrefFloat plain("Volume", 0.5f);
    // The last argument picks the secure store, so the same name does not clash. The second is the
    // default, which comes back after Delete.
    PrefFloat secure("Volume", 0.25f, true);
    secure.SetValue(1);
    EXPECT_EQ(plain.Value(), 0.5f);
    EXPECT_EQ(secure.Value(), 1.0f);
    plain.SetValue(0);
    secure.Delete();
    EXPECT_EQ(plain.Value(), 0.0f);
    EXPECT_EQ(secure.Value(), 0.25f);
}

TEST_F(PrefsTest, FlagsDifferInWhatTheyTakeForTrue) {
    // Each default below is the opposite of the expected result for this entry, so neither call
    // can pass by falling back on it.
    Settings::Plain().SetInt("flag", 2);
    EXPECT_FALSE(PrefBool("Flag", true).Value());
    EXPECT_TRUE(QueltPlayerPrefsUtils::GetBoolPref("flag", false));
    EXPECT_TRUE(PrefBool("missing", true).Value());
}

TEST_F(PrefsTest, CleanFlagsLeaveNoEntryWhenOff) {
    CleanBoolPrefBackedVar flag("isDev");
    int changes = 0;
    flag.ValueChanged.Subscribe([&] { ++changes; });
    flag.SetValue(true);
    EXPECT_TRUE(flag.Value());
    EXPECT_EQ(Settings::Plain().GetText("isDev"), "true");
    flag.SetValue(false);
    EXPECT_FALSE(Settings::Plain().HasKey("isDev"));
    Settings::Plain().SetText("isDev", "True");
    EXPECT_FALSE(flag.Value());
    // Only the two SetValue calls count; writing to the store directly raises no event.
    EXPECT_EQ(changes, 2);
}

TEST_F(PrefsTest, DatesAreKeptToTheSecond) {
    DateTime time = DateTime::Of(2024, 12, 31, 23, 5);
    // The default loses its fraction of a second too.
    EXPECT_EQ(QueltPlayerPrefsUtils::GetDateTimePref("visited", time.AddSeconds(0.5)), time);
    // 7.9 seconds become 7: the fraction is cut off, not rounded.
    QueltPlayerPrefsUtils::SavePrefValue("visited", time.AddSeconds(7.9));
    EXPECT_EQ(Settings::Plain().GetText("visited"), "12/31/2024 23:05:07");
    EXPECT_EQ(QueltPlayerPrefsUtils::GetDateTimePref("visited", {}), time.AddSeconds(7));
    // Text that is no date gives the default instead of an exception.
    QueltPlayerPrefsUtils::SavePrefValue("visited", "yesterday");
    EXPECT_EQ(QueltPlayerPrefsUtils::GetDateTimePref("visited", time), time);
}

} // namespace
