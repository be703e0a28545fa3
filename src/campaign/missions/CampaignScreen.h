#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/ControlLock.h"
#include "shell/bundles/AssetBundleCache.h"

#include <functional>
#include <string>

namespace platform {
class CanvasGroup;
}

namespace quelt {

class Nav2Screen;

// What screens with missions share: a cover that lies over them while they change, and the pictures of the
// cutscenes.
class CampaignScreen : public platform::Component {
public:
    using Action = std::function<void()>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Nav2Screen> screen;
    platform::Handle<platform::CanvasGroup> inactiveCG;

    // One of the two is called, when the pictures are there or have failed.
    void PrepareAssets(Action onLoaded, Action onError);
    // The template of a cutscene; empty when there is none: a mission is shown all the same.
    static std::string CutScene(const std::string& image);

protected:
    void OnWake() override;
    // Nothing can be used any more from the moment in which the cover begins to come.
    void HideDescription(Action then);
    void Uncover();

private:
    zub::Routine PrepareImageCache(Action onLoaded, Action onError);

    BundleCachePtr imageCache;
    platform::ControlLock lock_;
    // The cover is on its way.
    bool isClosing_ = false;
};

} // namespace quelt
