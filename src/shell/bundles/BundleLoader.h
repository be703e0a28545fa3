#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

class BundleLoader;
class BundleManager;
struct BundleMetaDataItem;

// Where platforms that deliver assets on demand would come in; here there is nothing to do.
class OdrHandler {
public:
    float progress() const { return 0; }
    zub::Routine LoadBundles(BundleManager& manager, BundleLoader& loader);
};

// Brings the bundles of the older list into the older registry, and tries again until it works: after 1, 4, 9
// and so on seconds.
class BundleLoader : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    static constexpr bool IsOdr = false;
    static constexpr bool IsAbResources = false;
    static constexpr bool IsLocal = false;

    // Why the last try failed; empty while one runs.
    std::string Error;

    // 0 to 1.
    float Progress() const;
    zub::Routine LoadStreamingBundle(BundleMetaDataItem it);
    // The same, but a file that is no bundle is no exception.
    zub::Routine LoadBundle(BundleMetaDataItem it);
    // Whether such a file is installed with the game.
    static bool HasStreamingBundles(const std::string& bundleName);

protected:
    void OnWake() override;

private:
    BundleManager* manager_ = nullptr;
    int downloaded_ = 0;
};

} // namespace quelt
