#pragma once

#include "net/ads/AdData.h"
#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"

namespace platform {
class Image;
}

namespace quelt {

// A banner for ads that are nothing but a picture, which comes up from black.
class ZubImageAd : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Image> adButton;
    float adFadeTime = 0.5f;

    void ShowAd(AdPtr ad);
    void HideAd();

protected:
    void OnStart() override;

private:
    void FadeTo(float brightness);

    platform::Tween fade_;
};

} // namespace quelt
