#pragma once

#include "net/ads/AdData.h"
#include "platform/core/scene/Component.h"
#include "platform/ui/ControlLock.h"

namespace platform {
class CanvasGroup;
class Image;
class TextGraphic;
} // namespace platform

namespace quelt {

// The panel that shows the ads of a ZubAdScript in the game's own look.
class AdScriptHandler : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float FadeInTime = 0.3f;
    float FadeOutTime = 0.3f;
    // Everything that is seen.
    platform::Handle<platform::CanvasGroup> adHolder;
    platform::Handle<platform::Image> adImage;
    platform::Handle<platform::TextGraphic> title;
    platform::Handle<platform::TextGraphic> description;

    void ShowAd(AdPtr ad);
    void HideAd();
    // Drops ads for what this version of the game does not have.
    void FilterAds(AdPtr ad);
    void HandleCustomAd(AdPtr ad);

protected:
    void OnWake() override;

private:
    void FadeTo(float alpha, float seconds);

    // While there is no ad, keys must not find one either.
    platform::ControlLock lock_;
};

} // namespace quelt
