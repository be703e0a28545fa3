/*
 * Exercises the file side of the platform layer on real files in temporary folders: text looked up
 * through a list of root folders, a data folder that refuses names leading out of it, and zip
 * archives read as asset bundles. The last test covers the queue of main thread work, which runs
 * only when Pump is called.
 */
#include "platform/core/Bundle.h"
#include "platform/core/DataFiles.h"
#include "platform/core/Pump.h"
#include "platform/core/TextResources.h"
#include "support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <zip.h>

namespace {

using namespace platform;
using testing::ElementsAre;

TEST(TextResources, FirstFolderWinsAndLineBreaksAreOne) {
    const TemporaryFolder folder;
    const DataFiles files(folder.Path());
    files.Write("own/CardsMain/gorm.xml", "own");
    files.Write("game/CardsMain/gorm.xml", "game");
    // Mixes a byte order mark with all three kinds of line break. The mark is dropped and each
    // break becomes one \n, so "three\n\r\n" ends in two of them.
    files.Write("game/CardsMain/ceasefire.txt", "\xEF\xBB\xBFone\r\ntwo\rthree\n\r\n");
    files.Write("game/CardsDB.json", "[]");
    files.Write("secret.txt", "secret");
    // The order of the roots decides which gorm wins, and a root that does not exist is passed
    // over.
    const TextResources resources({folder.Path() / "own", folder.Path() / "missing", folder.Path() / "game"});
    EXPECT_EQ(resources.Load("CardsMain/gorm"), "own");
    EXPECT_EQ(resources.Load("CardsMain/ceasefire"), "one\ntwo\nthree\n\n");
    EXPECT_EQ(resources.Load("CardsDB"), "[]");
    // gorm lies in two roots but is listed once, and names come without their extensions.
    EXPECT_THAT(resources.List("CardsMain"), ElementsAre("CardsMain/ceasefire", "CardsMain/gorm"));
    // secret.txt lies right beside the roots, so a path that climbed out with ".." would find it.
    // A folder and an absolute path are no resources either.
    for (const std::string& path :
         std::vector<std::string>{"gorm", "../secret", "CardsMain/../../secret", "", "/etc/passwd",
                                  "CardsMain", (folder.Path() / "secret").string()}) {
        EXPECT_FALSE(resources.Exists(path)) << path;
        EXPECT_THROW(resources.Load(path), zub::KeyNotFoundError) << path;
    }
}

TEST(DataFiles, KeepWhatIsWritten) {
    const TemporaryFolder folder;
    const DataFiles files(folder.Path());
    files.Write("games/a.json", "first");
    files.Write("games/a.json", "second");
    files.Append("games/log.txt", "one\n");
    // Append adds no line break of its own, and a last line without one still counts as a line.
    files.Append("games/log.txt", "two");
    EXPECT_EQ(files.ReadText("games/a.json"), "second");
    EXPECT_THAT(files.ReadLines("games/log.txt"), ElementsAre("one", "two"));
    EXPECT_THAT(files.List("games", "*"), ElementsAre("a.json", "log.txt")) << "no temporary file stays";
    EXPECT_THAT(files.List("games", "*.json"), ElementsAre("a.json"));
    EXPECT_THAT(files.List("nowhere", "*"), ElementsAre());
    EXPECT_LT(std::chrono::system_clock::now() - files.LastWriteTime("games/a.json"),
              std::chrono::minutes(1));
    files.Delete("games/a.json");
    // Deleting a file that is already gone is no error.
    files.Delete("games/a.json");
    EXPECT_FALSE(files.Exists("games/a.json"));
    EXPECT_THROW(files.ReadText("games/a.json"), FileError);
    for (const char* name : {"../outside", "games/../../outside", "/tmp/outside", ""})
        EXPECT_THROW(files.Write(name, "x"), FileError) << name;
}

TEST(DataFiles, FailedWriteLeavesTheOldFile) {
    const TemporaryFolder folder;
    const DataFiles files(folder.Path());
    files.Write("a/inner", "kept");
    EXPECT_THROW(files.Write("a", "a folder cannot be replaced"), FileError);
    EXPECT_EQ(files.ReadText("a/inner"), "kept");
    // The empty list shows two things: the folder "a" is not listed as a file, and the failed
    // write left no temporary file beside it.
    EXPECT_THAT(files.List("", "*"), ElementsAre());
}

void writeBundle(const std::filesystem::path& file) {
    zip_t* zip = zip_open(file.c_str(), ZIP_CREATE, nullptr);
    const std::pair<const char*, std::string_view> entries[] = {
        {"zebra.png", "picture"}, {"cards/ant.txt", "text"}, {"zebra.ogg", "sound"}};
    // The final 0 leaves the buffers to the caller, and libzip reads them only in zip_close. They
    // must live until then, which string literals do.
    for (const auto& [name, content] : entries)
        zip_file_add(zip, name, zip_source_buffer(zip, content.data(), content.size(), 0), 0);
    ASSERT_EQ(zip_close(zip), 0);
}

TEST(Bundle, AssetsByNameAndType) {
    const TemporaryFolder folder;
    writeBundle(folder.Path() / "a.assetbundle");
    const Bundle bundle(folder.Path() / "a.assetbundle");
    // Names keep the order of the archive and lose their extensions, so "zebra" appears twice and
    // only the asset type tells picture from sound.
    EXPECT_THAT(bundle.AssetNames(), ElementsAre("zebra", "cards/ant", "zebra"));
    EXPECT_EQ(bundle.Load("zebra", AssetType::Sound), "sound");
    EXPECT_EQ(bundle.Load("zebra", AssetType::Picture), "picture");
    EXPECT_EQ(bundle.Load("zebra", AssetType::Text), std::nullopt);
    EXPECT_EQ(bundle.Load("lion", AssetType::Picture), std::nullopt);
    DataFiles(folder.Path()).Write("broken", "no bundle");
    EXPECT_THROW(Bundle(folder.Path() / "broken"), FileError);
    EXPECT_THROW(Bundle(folder.Path() / "missing"), FileError);
}

TEST(Pump, KeepsOrderDropsTheGoneAndSurvivesErrors) {
    std::string order;
    bool isThere = true;
    const StillThere owner = [&] { return isThere; };
    PostToMainThread(
        [&] {
            order += "a";
            isThere = false;
            PostToMainThread([&] { order += "d"; });
        },
        owner);
    // The owner is asked when the turn comes, not when the work is posted: "a" has cleared isThere
    // by then, so "b" is dropped.
    PostToMainThread([&] { order += "b"; }, owner);
    PostToMainThread([] { throw std::runtime_error("expected in this test"); });
    PostToMainThread([&] { order += "c"; });
    // "d" is posted while this Pump runs and waits for the next one, so work that posts itself
    // again cannot hold up a frame. The exception in between does not keep "c" from running.
    Pump();
    EXPECT_EQ(order, "ac");
    Pump();
    EXPECT_EQ(order, "acd");
}

} // namespace
