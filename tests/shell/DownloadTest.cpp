/*
 * Runs the network bundle loaders against a local web server whose replies the tests choose, and
 * checks what is fetched, kept on disk and asked for again. A test puts replies in with Serve or
 * ServeCatalog; the server's handler looks them up and notes the path of every request, and
 * CountOf and TakeAsked read those notes. Replies and notes are shared by the handler and the test
 * body, so both sides hold the same mutex. Loads are routines on Host, so a result can be expected
 * only after Run or RunUntil has driven them.
 */
#include "platform/core/DataFiles.h"
#include "shell/bundles/AssetBundle.h"
#include "shell/bundles/AssetBundleCache.h"
#include "shell/bundles/AssetBundles.h"
#include "shell/bundles/NetworkBundleLoader.h"
#include "ShellFixture.h"
#include "support/BundleFile.h"
#include "support/DeepList.h"
#include "support/WebServer.h"

#include <fmt/format.h>
#include <gmock/gmock.h>
#include <mutex>
#include <zlib.h>

namespace {

using namespace quelt;
using testing::ElementsAre;
using testing::HasSubstr;

// The bytes are read into the returned string before the local folder object is destroyed, so the
// caller does not depend on the file.
std::string bundleWith(const std::string& text) {
    const TemporaryFolder folder;
    WriteBundle(folder.Path() / "bundle", {{"text.txt", text}});
    return platform::ReadFile(folder.Path() / "bundle");
}

// One catalogue entry as JSON; the doubled braces are literal ones for fmt. The checksum is taken
// from data, so an entry fits a served file only if both come from the same bytes. The size is 1
// whatever the data is.
std::string lineOf(const char* name, const std::string& hash, const std::string& data) {
    return fmt::format(
        R"({{"name": "{0}", "filename": "{0}.assetbundle", "hash": "{1}", "crc": {2}, "size": 1}})", name,
        hash, crc32(0, reinterpret_cast<const Bytef*>(data.data()), static_cast<uInt>(data.size())));
}

// An asset host that does what it is told.
class DownloadTest : public ShellFixture {
protected:
    // A second call for the same path replaces the reply, which is how a test changes its mind
    // while a loader is still trying. A path that was never served answers 404.
    void Serve(const std::string& path, int status, std::string body) {
        const std::lock_guard lock(guard_);
        pages_[path] = {status, std::move(body)};
    }
    void ServeCatalog(const std::vector<std::string>& lines) {
        Serve(Folder + "catalog.json", 200, fmt::format(R"({{"manifest": [{}]}})", fmt::join(lines, ",")));
    }
    std::vector<std::string> TakeAsked() {
        const std::lock_guard lock(guard_);
        // Taking the notes also empties them, so a later CountOf starts from zero.
        return std::exchange(asked_, {});
    }
    int CountOf(const std::string& path) {
        const std::lock_guard lock(guard_);
        return static_cast<int>(std::count(asked_.begin(), asked_.end(), path));
    }
    // All catalogue loaders of one test keep their copy in the same file under Kept. A second
    // loader therefore finds what the first one left, as a new run of the program would.
    std::shared_ptr<NetworkCatalogLoader> MakeCatalog(std::chrono::seconds expiry) {
        return std::make_shared<NetworkCatalogLoader>(Server.Url() + Folder + "catalog.json",
                                                      Kept.Path() / "catalog.json", Server.Url() + Folder,
                                                      expiry);
    }
    // The text in the bundle, or "failed".
    std::string Load(const BundleLoaderPtr& loader, const std::string& name) {
        // This word stays if neither callback ran, which tells a load that never ended from one
        // that failed.
        std::string text = "nothing";
        EXPECT_TRUE(Run(loader->LoadBundleAsync(
            Host, name, [&](const BundlePtr& bundle) { text = *bundle->LoadAsset<std::string>("text"); },
            [&] { text = "failed"; })));
        return text;
    }

    const std::string Folder = "/cards/bundles-standalone/";
    // Both are hexadecimal, the second with letters of both cases, unlike the "xyz" that makes a
    // line unusable below.
    const std::string HashOne = "11111111111111111111111111111111",
                      HashTwo = "aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaF";
    const TemporaryFolder Kept;

private:
    std::mutex guard_;
    std::map<std::string, ServedReply> pages_;
    std::vector<std::string> asked_;

protected:
    // Declared last on purpose of order: members are built from top to bottom and destroyed from
    // bottom to top, so the mutex, the replies and the notes exist for as long as the handler can
    // use them.
    const WebServer Server{[this](const ServedRequest& request) {
        const std::lock_guard lock(guard_);
        asked_.push_back(request.Target);
        const auto page = pages_.find(request.Target);
        // The reply is copied while the lock is held, so a Serve that follows cannot change an
        // answer already given.
        return page == pages_.end() ? ServedReply{404, ""} : page->second;
    }};
};

// One load goes through each obstacle in turn: no catalogue, an unusable catalogue, no file, a
// file with the wrong checksum. Its callback may run only after the last of them is gone.
TEST_F(DownloadTest, GoesOnUntilTheHostHasEverything) {
    const std::string first = bundleWith("first"), second = bundleWith("second");
    const BundleCachePtr cache =
        AssetBundles::CreateNetworkCache(Server.Url() + "/cards", std::chrono::hours(1), 1000);
    std::string text;
    Host->StartRoutine(cache->LoadBundleAsync(
        Host, "a", [&](const BundlePtr& bundle) { text = *bundle->LoadAsset<std::string>("text"); }));
    const std::string catalog = Folder + "catalog.json", file = Folder + "a.assetbundle";
    // Nothing is served yet, so the first request got a 404. The second request proves that this
    // did not end the attempts.
    ASSERT_TRUE(RunUntil([&] { return CountOf(catalog) >= 2; }));
    Serve(catalog, 200, R"({"manifest": )" + DeepList() + "}");
    // The notes are cleared after the new reply is in place, so the requests counted from here on
    // were answered with it. Clearing first could count a request that still got the old reply.
    TakeAsked();
    ASSERT_TRUE(RunUntil([&] { return CountOf(catalog) >= 2; }));
    ServeCatalog({lineOf("a", HashOne, first)});
    ASSERT_TRUE(RunUntil([&] { return CountOf(file) >= 2; }));
    Serve(file, 200, second); // the checksum is wrong
    TakeAsked();
    ASSERT_TRUE(RunUntil([&] { return CountOf(file) >= 2; }));
    EXPECT_EQ(text, "");
    Serve(file, 200, first);
    ASSERT_TRUE(RunUntil([&] { return !text.empty(); }));
    EXPECT_EQ(text, "first");
}

TEST_F(DownloadTest, KeepsBundlesByVersionAndTheCatalogueUntilItIsOld) {
    const std::string first = bundleWith("first"), second = bundleWith("second");
    const std::string catalog = Folder + "catalog.json", file = Folder + "b.assetbundle";
    // Each call makes a new loader with nothing in memory; only the files in Kept and the bundles
    // already stored carry over.
    const auto loader = [&](std::chrono::seconds expiry) {
        return std::make_shared<NetworkBundleLoader>(MakeCatalog(expiry), 1, 0.f);
    };
    // Of two lines the later counts; those that cannot be used are left out.
    ServeCatalog({lineOf("b", HashTwo, ""), lineOf("b", HashOne, first), lineOf("bad", "xyz", ""),
                  R"({"name": "worse"})"});
    // These bytes fit the checksum of the later line for b.
    Serve(file, 200, first);
    EXPECT_EQ(Load(loader(std::chrono::hours(1)), "b"), "first");
    // The order matters too: the catalogue must come first, since it tells the name of the file.
    EXPECT_THAT(TakeAsked(), ElementsAre(catalog, file));

    // Another run of the game: everything is there already.
    EXPECT_EQ(Load(loader(std::chrono::hours(1)), "b"), "first");
    EXPECT_THAT(TakeAsked(), ElementsAre());

    // An old catalogue serves once more, while the new one comes in behind it.
    const std::string newHash = "22222222222222222222222222222222";
    ServeCatalog({lineOf("b", newHash, second)});
    Serve(file, 200, second);
    // With an expiry of zero the kept catalogue is old as soon as it is read.
    const auto old = loader(std::chrono::seconds(0));
    EXPECT_EQ(Load(old, "b"), "first");
    // The next load must not begin before the new catalogue is on disk, or it could still be given
    // the old hash.
    ASSERT_TRUE(RunUntil(
        [&] { return platform::ReadFile(Kept.Path() / "catalog.json").find(newHash) != std::string::npos; }));
    // The new hash has no stored bundle, so this time the file comes from the host.
    EXPECT_EQ(Load(old, "b"), "second");
    // The notes were last emptied before these two loads. The request of the second load may still
    // be under way when its bundle is there, hence the wait.
    ASSERT_TRUE(RunUntil([&] { return CountOf(catalog) == 2; })) << "it looked each time";

    // What the kept catalogue does not know makes it ask for a fresh one, once.
    const auto fresh = loader(std::chrono::hours(1));
    TakeAsked();
    Errors.clear();
    // The catalogue now kept lists b alone, so the name is missing both there and in the fresh
    // copy.
    EXPECT_EQ(Load(fresh, "bad"), "failed");
    EXPECT_THAT(TakeAsked(), ElementsAre(catalog));
    EXPECT_THAT(Errors, ElementsAre("bad not found in catalog. Asset names:\nb"));
}

// Both routines wait on the same catalogue loader. The one that began first loses its owner before
// a usable catalogue exists, and the other must still get its answer.
TEST_F(DownloadTest, AFetchGoesOnWhenItsOwnerHasGone) {
    const auto catalog = MakeCatalog(std::chrono::hours(1));
    const auto popup = platform::Object::Make("Popup");
    const platform::Handle<platform::Component> owner = popup->Add<Idle>();
    owner->StartRoutine(catalog->LoadCatalogAsync(owner, {}, true));
    bool isThere = false;
    Host->StartRoutine(catalog->LoadCatalogAsync(
        Host, [&](const BundleCatalog&) { isThere = true; }, true));
    popup->Destroy();
    // A catalogue without entries is still a valid one and has to reach the callback.
    ServeCatalog({});
    EXPECT_TRUE(RunUntil([&] { return isThere; }));
}

TEST_F(DownloadTest, ABrokenKeptCatalogueIsNone) {
    // An opening brace alone is not valid JSON. The file is new and would serve for an hour if it
    // could be read, so the name found below must come from the host.
    platform::DataFiles(Kept.Path()).Write("catalog.json", "{");
    ServeCatalog({lineOf("a", HashOne, "")});
    std::vector<std::string> names;
    EXPECT_TRUE(Run(MakeCatalog(std::chrono::hours(1))
                        ->LoadCatalogAsync(
                            Host, [&](const BundleCatalog& all) { names = all.GetAllBundleNames(); }, true)));
    EXPECT_THAT(names, ElementsAre("a"));
    // Letters become small, the hyphen and the slash become underscores, and the dot stays.
    EXPECT_EQ(NetworkCatalogLoader::slugify("A-B/C.json"), "a_b_c.json");
}

} // namespace
