/*
 * Opens bundle files from the installed folder and registers them with the BundleManager, counting
 * successes for Progress. Both load routines repeat until they succeed, with no limit on the
 * tries, and wait longer after each failure. They differ in how they notice one:
 * LoadStreamingBundle relies on an exception, LoadBundle checks the result. OnWake must have run
 * first, because it sets manager_.
 */
#include "shell/bundles/BundleLoader.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "platform/core/Folders.h"
#include "shell/bundles/BundleManager.h"
#include "shell/bundles/BundleMetaData.h"

#include <filesystem>

namespace quelt {

using platform::Folders;
using zub::ZubLogger;

const zub::MemberTable BundleLoader::Members{"BundleLoader", &Component::Members};

namespace {

// Empty when the name leads out of the folder.
std::string pathOf(const std::string& bundleName) {
    const auto path = Folders::Below(Folders::Bundles(), bundleName);
    return path ? path->string() : std::string();
}

} // namespace

zub::Routine OdrHandler::LoadBundles(BundleManager&, BundleLoader&) {
    // Makes this a coroutine, so that callers get a Routine that they can wait for.
    co_return;
}

void BundleLoader::OnWake() {
    manager_ = &BundleManager::Instance();
}

float BundleLoader::Progress() const {
    const std::size_t listed = BundleMetaData::Instance().Items.size();
    // An empty list counts as finished, which also avoids a division by zero. Three of four give
    // 0.75; the limit of 1 holds even when a bundle is loaded twice and counted twice.
    return listed == 0 ? 1 : std::min(1.f, static_cast<float>(downloaded_) / static_cast<float>(listed));
}

bool BundleLoader::HasStreamingBundles(const std::string& bundleName) {
    // A name that leads out of the folder gives an empty path, which does not exist, so the answer
    // is false.
    return std::filesystem::exists(pathOf(bundleName));
}

zub::Routine BundleLoader::LoadStreamingBundle(BundleMetaDataItem it) {
    for (int failures = 1;; ++failures) {
        Error.clear();
        ZubLogger::Log("Loading the bundle " + it.Name);
        const auto opened = AssetBundle::OpenAsync(it.Name, pathOf(it.Name));
        co_await opened;
        try {
            // The result is passed on even when it is null; a zub::Error thrown here leads to the
            // next try.
            manager_->AddBundle(it.Name, opened->Result());
            ++downloaded_;
            co_return;
        } catch (const zub::Error& error) {
            ZubLogger::LogException(std::current_exception());
            Error = error.Message();
        }
        // Stands after the handler because co_await is not allowed inside a catch block. Error
        // keeps its text during the wait.
        co_await zub::Seconds(failures * failures);
    }
}

zub::Routine BundleLoader::LoadBundle(BundleMetaDataItem it) {
    for (int failures = 1;; ++failures) {
        Error.clear();
        // Serves the messages; the file itself is opened by its plain path.
        const std::string address = "file://" + pathOf(it.Name);
        ZubLogger::Log("Loading a bundle from " + address);
        const auto opened = AssetBundle::OpenAsync(it.Name, pathOf(it.Name));
        co_await opened;
        // Checked before AddBundle, whose exceptions are not caught here and would end the
        // routine.
        if (opened->Result()) {
            ZubLogger::Log("Loaded " + opened->Result()->Name());
            manager_->AddBundle(it.Name, opened->Result());
            ++downloaded_;
            co_return;
        }
        Error = "No bundle came from " + address;
        ZubLogger::LogWarning(Error);
        co_await zub::Seconds(failures * failures);
    }
}

} // namespace quelt
