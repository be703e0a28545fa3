/*
 * Loads asset bundles by name through objects that share one interface and can be nested. The file
 * loader does the reading; the others hold one or two inner loaders and change the name, the
 * timing or the conditions of a request before passing it inwards. Most hand on the caller's
 * callbacks as they are, but the timeout and the fallback first put in their own, because they
 * must judge the answer before the caller hears of it.
 */
#include "shell/bundles/BundleLoaders.h"

#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "platform/core/Device.h"
#include "shell/bundles/AssetBundle.h"

#include <filesystem>

namespace quelt {

using zub::ZubLogger;

namespace {

// What a load that runs by itself has come to.
struct Outcome {
    BundlePtr Bundle;
    bool HasFailed = false;
};

// Keeps the loader alive, however long it takes.
zub::Routine loadAlone(BundleLoaderPtr loader, RoutineHost owner, std::string bundleName,
                       std::shared_ptr<Outcome> outcome) {
    // Both callbacks share ownership of the outcome, so a bundle that comes after the waiting
    // routine has given up still has a valid place to go.
    zub::Routine load = loader->LoadBundleAsync(
        owner, bundleName, [outcome](BundlePtr bundle) { outcome->Bundle = std::move(bundle); },
        [outcome] { outcome->HasFailed = true; });
    co_await load;
}

} // namespace

zub::Routine FileBundleLoader::LoadBundleAsync(RoutineHost, std::string bundleName, OnBundle onSuccess,
                                               OnFailure onFailure) {
    const std::string path = remapper_(bundleName);
    // An empty path does not exist either, so a path function can return one to refuse a name.
    if (!std::filesystem::exists(path)) {
        ZubLogger::Log("Missing " + bundleName + " from " + path);
        CallIfSet(onFailure);
        co_return;
    }
    ZubLogger::Log("Loading " + bundleName + " from " + path);
    const auto opened = AssetBundle::OpenAsync(bundleName, path);
    co_await opened;
    if (opened->Result())
        CallIfSet(onSuccess, opened->Result());
    else
        CallIfSet(onFailure);
}

zub::Routine FilterLoader::LoadBundleAsync(RoutineHost owner, std::string bundleName, OnBundle onSuccess,
                                           OnFailure onFailure) {
    // No coroutine of its own: the inner routine is handed back, and the inner loader sees only
    // the filtered name.
    return loader_->LoadBundleAsync(owner, nameFilter_(bundleName), onSuccess, onFailure);
}

zub::Routine DelayBundleLoader::LoadBundleAsync(RoutineHost owner, std::string bundleName, OnBundle onSuccess,
                                                OnFailure onFailure) {
    ZubLogger::Log("Delaying bundle load for " + bundleName);
    co_await zub::Seconds(delay_);
    ZubLogger::Log("Delayed bundle load for " + bundleName);
    zub::Routine load = innerLoader_->LoadBundleAsync(owner, bundleName, onSuccess, onFailure);
    co_await load;
}

zub::Routine TimeoutBundleLoader::LoadBundleAsync(RoutineHost owner, std::string bundleName,
                                                  OnBundle onSuccess, OnFailure onFailure) {
    const auto outcome = std::make_shared<Outcome>();
    // Started on the owner instead of awaited, so that this routine stays free to count frames
    // meanwhile.
    owner->StartRoutine(loadAlone(loader_, owner, bundleName, outcome));
    // With a limit of 2 and frames of 0.5 seconds it waits four times at most. A reported failure
    // ends the loop early and leads to the same callback as running out of time.
    for (double elapsed = 0; elapsed < timeout_ && !outcome->HasFailed;) {
        if (outcome->Bundle) {
            CallIfSet(onSuccess, outcome->Bundle);
            co_return;
        }
        co_await zub::NextFrame();
        elapsed += zub::Clock::Current().FrameTime();
    }
    CallIfSet(onFailure);
}

zub::Routine FallbackBundleLoader::LoadBundleAsync(RoutineHost owner, std::string bundleName,
                                                   OnBundle onSuccess, OnFailure onFailure) {
    const auto first = std::make_shared<BundlePtr>();
    // No failure callback goes in: a failure here leaves the pointer null and leads on to the
    // second loader, which gets the caller's own callbacks.
    zub::Routine load = loader_->LoadBundleAsync(
        owner, bundleName, [first](BundlePtr bundle) { *first = std::move(bundle); }, {});
    co_await load;
    if (*first) {
        CallIfSet(onSuccess, *first);
        co_return;
    }
    zub::Routine second = fallbackLoader_->LoadBundleAsync(owner, bundleName, onSuccess, onFailure);
    co_await second;
}

zub::Routine ConnectivityCheckBundleLoader::LoadBundleAsync(RoutineHost owner, std::string bundleName,
                                                            OnBundle onSuccess, OnFailure onFailure) {
    // Looked at once, before the start; a connection lost later is left to the inner loader.
    if (platform::Device::Internet() == platform::Reachability::NotReachable) {
        CallIfSet(onFailure);
        co_return;
    }
    zub::Routine load = loader_->LoadBundleAsync(owner, bundleName, onSuccess, onFailure);
    co_await load;
}

} // namespace quelt
