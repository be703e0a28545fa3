/*
 * Brings bundles in through a loader, one at a time, and holds them by name until Dispose.
 * LoadBundleAsync answers from bundles_ if it can; otherwise it waits for loadSemaphore_, looks
 * again and then asks the loader. PreloadBundlesAsync runs it for one name after another. The
 * semaphore is a plain flag that waiting routines poll: it keeps routines apart, not threads.
 * Whoever takes it with LockLoadSemaphore must give it back with UnlockLoadSemaphore.
 */
#include "shell/bundles/AssetBundleCache.h"

#include "foundation/Logging.h"
#include "shell/bundles/AssetBundle.h"

namespace quelt {

namespace {

constexpr double lockPollSeconds = 0.5;

} // namespace

// Gives the lock back also when the routine is stopped or a callback throws.
class AssetBundleCache::LoadLock {
public:
    explicit LoadLock(BundleCachePtr cache) : cache_(std::move(cache)) {}
    ~LoadLock() { Release(); }
    LoadLock(const LoadLock&) = delete;

    // The exchange leaves a flag that is already set as it was, and isHeld_ stays false, so a
    // routine that is still waiting cannot release the lock of another.
    bool Take() { return isHeld_ = !std::exchange(cache_->loadSemaphore_, true); }
    void Release() {
        // Clearing isHeld_ makes a second call do nothing. The destructor runs after the explicit
        // release in LoadBundleAsync, when the lock may already belong to another routine.
        if (std::exchange(isHeld_, false)) cache_->UnlockLoadSemaphore();
    }

private:
    BundleCachePtr cache_;
    bool isHeld_ = false;
};

zub::Routine AssetBundleCache::LoadBundleAsync(RoutineHost owner, std::string cacheName, OnBundle onSuccess,
                                               OnFailure onFailure) {
    if (BundlePtr held = GetBundle(cacheName)) {
        CallIfSet(onSuccess, held);
        co_return;
    }
    LoadLock lock(shared_from_this());
    while (!lock.Take()) co_await zub::Seconds(lockPollSeconds);
    // Another load may have brought it meanwhile.
    if (BundlePtr held = GetBundle(cacheName)) {
        CallIfSet(onSuccess, held);
        co_return;
    }

    const auto loaded = std::make_shared<BundlePtr>();
    zub::Routine load = loader_->LoadBundleAsync(
        owner, cacheName, [loaded](BundlePtr bundle) { *loaded = std::move(bundle); }, {});
    co_await load;
    // Stored before the lock is released, so that a routine waiting for the same bundle finds it
    // on its second look and does not load it again.
    if (*loaded) bundles_[cacheName] = *loaded;
    // Released before the callbacks, so that other loads need not wait for them.
    lock.Release();
    if (*loaded) {
        CallIfSet(onSuccess, *loaded);
    } else {
        zub::ZubLogger::LogError("Unable to load bundle " + cacheName);
        CallIfSet(onFailure);
    }
}

zub::Routine AssetBundleCache::PreloadBundlesAsync(RoutineHost owner, std::function<void()> onEnd,
                                                   OnFailure onFailure, std::vector<std::string> cacheNames) {
    // Keeps the cache alive while the routine is suspended between loads.
    const BundleCachePtr self = shared_from_this();
    for (const std::string& name : cacheNames) {
        if (GetBundle(name)) continue;
        // LoadBundleAsync tells of a failure through its callback alone, so the flag carries it
        // back here.
        const auto hasFailed = std::make_shared<bool>(false);
        zub::Routine load = LoadBundleAsync(owner, name, {}, [hasFailed] { *hasFailed = true; });
        co_await load;
        if (*hasFailed) {
            CallIfSet(onFailure);
            co_return;
        }
    }
    CallIfSet(onEnd);
}

bool AssetBundleCache::TryGetBundle(std::string_view cacheName, BundlePtr& bundle) const {
    bundle = GetBundle(cacheName);
    return bundle != nullptr;
}

BundlePtr AssetBundleCache::GetBundle(std::string_view cacheName) const {
    const auto found = bundles_.find(cacheName);
    return found == bundles_.end() ? nullptr : found->second;
}

zub::Routine AssetBundleCache::LockLoadSemaphore() {
    const BundleCachePtr self = shared_from_this();
    while (loadSemaphore_) co_await zub::Seconds(lockPollSeconds);
    // Nothing is awaited between the last check and this line, so no other routine can take the
    // flag in between.
    loadSemaphore_ = true;
}

void AssetBundleCache::Dispose() {
    // The member is emptied first, and the old map goes at the end of the loop. A bundle that
    // somebody else still holds lives on.
    for (const auto& [name, bundle] : std::exchange(bundles_, {}))
        zub::ZubLogger::Log("Will unload bundle " + bundle->Name());
}

} // namespace quelt
