/*
 * Tests the loading of bundles through a cache and through loaders that wrap other loaders. Most
 * tests use a loader that takes one second and notes what it was asked for, and they move the time
 * on by frames, so both the order of loads and their length can be checked. Callbacks add to a
 * list of notes, and each call of Notes() gives what came since the last one. The last test reads
 * a real bundle file instead, to check how assets are taken out of it.
 */
#include "foundation/Errors.h"
#include "shell/bundles/AssetBundleCacheExtensions.h"
#include "shell/bundles/BundleLoaders.h"
#include "ShellFixture.h"
#include "support/BundleFile.h"

#include <gmock/gmock.h>

namespace {

using namespace quelt;
using testing::ElementsAre;

// Takes a second for each bundle and fails for names that begin with "no".
struct SlowLoader : IBundleLoader {
    // The name is taken by value, because the routine still needs it after the wait, when the
    // caller's string may be gone. It is noted before the wait, so Asked shows loads that have
    // begun, not those that have ended.
    zub::Routine LoadBundleAsync(RoutineHost, std::string bundleName, OnBundle onSuccess,
                                 OnFailure onFailure) override {
        Asked.push_back(bundleName);
        co_await zub::Seconds(1);
        if (bundleName.starts_with("no"))
            CallIfSet(onFailure);
        else
            CallIfSet(onSuccess, std::make_shared<AssetBundle>(bundleName, nullptr));
    }
    std::vector<std::string> Asked;
};

class BundleCacheTest : public ShellFixture {
protected:
    // The callbacks only add a note, so the notes give the order in which the loads ended.
    void Load(const BundleCachePtr& cache, const std::string& name) {
        Host->StartRoutine(cache->LoadBundleAsync(
            Host, name, [=, this](const BundlePtr& bundle) { Noted.push_back(bundle->Name()); },
            Note("failed:" + name)));
    }

    // Loader must stay above Cache, which is made from it.
    std::shared_ptr<SlowLoader> Loader = std::make_shared<SlowLoader>();
    BundleCachePtr Cache = std::make_shared<AssetBundleCache>(Loader);
};

TEST_F(BundleCacheTest, LoadsOneAtATimeAndEachOnce) {
    Load(Cache, "a");
    Load(Cache, "a");
    Load(Cache, "b");
    // At 0.9 seconds the first load still runs. The second "a" has not started a load of its own,
    // and "b" waits its turn.
    Frame(0.9);
    EXPECT_THAT(Loader->Asked, ElementsAre("a"));
    EXPECT_FALSE(Cache->GetBundle("a")) << "it is still on its way";
    // Four more seconds are plenty for the two loads. Both callers for "a" are answered by one
    // load.
    Frames(8, 0.5);
    EXPECT_THAT(Loader->Asked, ElementsAre("a", "b"));
    EXPECT_EQ(Notes(), "a a b");

    // "c" now occupies the loader and no frame passes before the check, so the note for "a" must
    // come from within the call.
    Load(Cache, "c");
    Load(Cache, "a");
    EXPECT_EQ(Notes(), "a") << "what is held comes at once, whatever else is loading";
}

TEST_F(BundleCacheTest, PreloadsInOrderUpToTheFirstFailure) {
    const auto preload = [&](std::vector<std::string> names) {
        Host->StartRoutine(Cache->PreloadBundlesAsync(Host, Note("end"), Note("failed"), std::move(names)));
    };
    // An empty list ends well within the call, without a frame.
    preload({});
    EXPECT_EQ(Notes(), "end");
    // The failure of "no b" ends the list, so "c" is never asked for. "a" was loaded before that
    // and stays held, which is why the next preload ends at once.
    preload({"a", "no b", "c"});
    Frames(10, 0.5);
    EXPECT_EQ(Notes(), "failed");
    EXPECT_THAT(Loader->Asked, ElementsAre("a", "no b"));
    EXPECT_THAT(Errors, ElementsAre("Unable to load bundle no b"));
    preload({"a"});
    EXPECT_EQ(Notes(), "end");

    // Disposing empties the cache but does not close it: "a" can be loaded again, only not at
    // once.
    Cache->Dispose();
    EXPECT_FALSE(Cache->GetBundle("a"));
    preload({"a"});
    Frames(10, 0.5);
    EXPECT_EQ(Notes(), "end");
}

TEST_F(BundleCacheTest, OwnersThatGoAwayLeaveItUsable) {
    const auto popup = platform::Object::Make("Popup");
    const platform::Handle<platform::Component> owner = popup->Add<Idle>();
    // Ties the cache to the popup, so that destroying the popup also drops the bundles held.
    Disposer::DisposeOnDestroy(*owner, {Cache});
    Load(Cache, "a");
    Frames(4, 0.5);
    // This routine runs on the owner, not on Host. The popup is destroyed one frame later, while
    // "b" is still loading, so the routine never reaches its own end. The load of "c" shows that
    // the cache is not left locked by it.
    owner->StartRoutine(Cache->LoadBundleAsync(owner, "b"));
    Frame();
    popup->Destroy();
    EXPECT_FALSE(Cache->GetBundle("a")) << "it goes with the object that it was made for";
    Load(Cache, "c");
    Frames(4, 0.5);
    EXPECT_EQ(Notes(), "a c");

    // A callback that fails must not keep the lock either.
    Host->StartRoutine(Cache->LoadBundleAsync(Host, "d", [](auto) { throw zub::Error("broken"); }));
    // The callback before this one throws, and the loads of "d" and "e" must still get their turn.
    Load(Cache, "d");
    Load(Cache, "e");
    Frames(8, 0.5);
    EXPECT_EQ(Notes(), "d e");
}

TEST_F(BundleCacheTest, LoadersAroundLoaders) {
    const auto slow = Loader;
    // Gives the note and the whole seconds from the start to the callback. The fraction is cut
    // off, so half a second counts as 0.
    const auto outcome = [&](const BundleLoaderPtr& loader, const std::string& name) {
        const double start = Clock.Time();
        double end = 0;
        const zub::RoutineHandle routine = Host->StartRoutine(loader->LoadBundleAsync(
            Host, name,
            [&](const BundlePtr& bundle) {
                Noted.push_back(bundle->Name());
                end = Clock.Time();
            },
            [&] {
                Noted.push_back("failed");
                end = Clock.Time();
            }));
        while (!routine.IsDone()) Frame(0.25);
        return Notes() + " " + std::to_string(static_cast<int>(end - start));
    };
    // Two seconds of delay and one of loading make 3.
    EXPECT_EQ(outcome(std::make_shared<DelayBundleLoader>(slow, 2.f), "a"), "a 3");
    // The load ends after 1 second, well before the limit of 3. With a limit of half a second it
    // fails early, and a failure of the loader itself is passed on after its 1 second.
    EXPECT_EQ(outcome(std::make_shared<TimeoutBundleLoader>(slow, 3.f), "a"), "a 1");
    EXPECT_EQ(outcome(std::make_shared<TimeoutBundleLoader>(slow, 0.5f), "a"), "failed 0");
    EXPECT_EQ(outcome(std::make_shared<TimeoutBundleLoader>(slow, 3.f), "no a"), "failed 1");
    // Adds "2" to the name, so that Asked shows which of the two loaders was used.
    const auto renamed =
        std::make_shared<FilterLoader>(slow, [](const std::string& name) { return name + "2"; });
    EXPECT_EQ(outcome(std::make_shared<FallbackBundleLoader>(slow, renamed), "a"), "a 1");
    // "no" fails after 1 second and "no2" after another, which makes 2. In the case above the
    // first loader succeeds, so the second costs no time.
    EXPECT_EQ(outcome(std::make_shared<FallbackBundleLoader>(slow, renamed), "no"), "failed 2");
    EXPECT_EQ(Loader->Asked.back(), "no2");
}

TEST_F(BundleCacheTest, AssetsComeAtOnceOnlyFromHeldBundles) {
    const TemporaryFolder folder;
    WriteBundle(folder.Path() / "texts", {{"one.txt", "1"}, {"broken.png", "no picture"}});
    const auto cache = std::make_shared<AssetBundleCache>(std::make_shared<FileBundleLoader>(
        [&](const std::string& name) { return (folder.Path() / name).string(); }));
    // The returned value must say whether a callback has already run inside the call. If not,
    // frames are run until one has.
    const auto ask = [&](const char* bundle, const char* asset) {
        bool hasEnded = false;
        const bool isHeld = AssetBundleCacheExtensions::LoadAsset<std::string>(
            cache, Host, bundle, asset,
            [&](const std::shared_ptr<std::string>& text, bool isImmediate) {
                Noted.push_back((text ? *text : "none") + (isImmediate ? " at once" : " later"));
                hasEnded = true;
            },
            [&] {
                Noted.push_back("failed");
                hasEnded = true;
            });
        EXPECT_EQ(isHeld, hasEnded);
        EXPECT_TRUE(RunUntil([&] { return hasEnded; }));
        return Notes();
    };
    EXPECT_EQ(ask("missing", "one"), "failed");
    // The bundle is not held yet, so a missing asset is a failure. The bundle itself has been
    // loaded by this, so the next asset comes at once.
    EXPECT_EQ(ask("texts", "two"), "failed");
    EXPECT_EQ(ask("texts", "one"), "1 at once");
    EXPECT_EQ(ask("texts", "one.txt"), "1 at once") << "names may have their extension";
    // From a held bundle a missing asset is an answer without a text, not a failure as above.
    EXPECT_EQ(ask("texts", "two"), "none at once");
    // The data is there under that name but is no picture, so no texture comes of it.
    EXPECT_FALSE(cache->GetBundle("texts")->LoadAsset<platform::Texture>("broken"));
    cache->Dispose();
    EXPECT_EQ(ask("texts", "one"), "1 later");
}

} // namespace
