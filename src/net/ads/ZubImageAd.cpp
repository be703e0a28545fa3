/*
 * Fades one image in and out. ShowAd and HideAd differ in the target value, 1 or 0, and share a
 * single tween that drives all four colour channels.
 */
#include "net/ads/ZubImageAd.h"

#include "platform/core/scene/Bindings.h"
#include "platform/ui/Image.h"

using platform::Image;

namespace quelt {

namespace {

const zub::Member members[] = {
    zub::Field<&ZubImageAd::adButton>("adButton"), zub::Field<&ZubImageAd::adFadeTime>("adFadeTime"),
    platform::Operation<&ZubImageAd::ShowAd>("ShowAd"), platform::Operation<&ZubImageAd::HideAd>("HideAd")};

} // namespace

const zub::MemberTable ZubImageAd::Members{"ZubImageAd", &Component::Members, members};

void ZubImageAd::OnStart() {
    // Nothing shows until the first ShowAd.
    adButton->SetAlpha(0);
}

void ZubImageAd::ShowAd(AdPtr ad) {
    adButton->SetSprite(ad->image);
    FadeTo(1);
}

void ZubImageAd::HideAd() {
    FadeTo(0);
}

void ZubImageAd::FadeTo(float brightness) {
    // Ends a fade still under way, so that a quick HideAd doesn't leave two tweens writing the
    // same colour.
    fade_.Kill();
    const auto set = [](Image& image, float value) { image.SetColor({value, value, value, value}); };
    fade_ = platform::Animate(platform::Change(*adButton, &Image::Alpha, set, brightness), adFadeTime,
                              {.Ease = platform::Ease::Linear});
}

} // namespace quelt
