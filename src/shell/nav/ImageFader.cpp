/*
 * Cycles through pictures with two images. The first picture goes to image1; each later one is
 * loaded into image2, after OnFrame has moved the picture there to image1. Show requests the
 * texture, sets the time of the next change and triggers the animator once the texture has come.
 * The fades of the whole backdrop work apart from this, on the alpha of root.
 */
#include "shell/nav/ImageFader.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Random.h"
#include "platform/core/scene/Tween.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/RawImage.h"
#include "platform/world/Animator.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&ImageFader::root>("root"),
    Field<&ImageFader::image1>("image1"),
    Field<&ImageFader::image2>("image2"),
    Field<&ImageFader::sources>("sources"),
    Field<&ImageFader::cycleEvery>("cycleEvery"),
    platform::Operation<&ImageFader::NextImage>("NextImage"),
};

void setTexture(platform::RawImage& image, platform::TexturePtr texture) {
    image.Texture = std::move(texture);
    image.SetEnabled(true);
}

} // namespace

const zub::MemberTable ImageFader::Members{"ImageFader", &BackdropScreen::Members, members};

void ImageFader::OnStart() {
    // Without a picture they would be white.
    for (const auto& image : {image1, image2}) image->SetEnabled(image->Texture != nullptr);
    if (sources.empty()) return;
    mShowIndex = platform::Random::Range(0, static_cast<int>(sources.size()));
    Show(*image1);
}

void ImageFader::OnFrame() {
    if (sources.empty() || zub::Clock::Current().Time() <= mNextCycle) return;
    // In the first cycle image2 is still empty, and image1 keeps the picture from the start.
    if (image2->Texture) setTexture(*image1, image2->Texture);
    NextImage();
}

void ImageFader::NextImage() {
    // Wraps around: with three sources, 2 is followed by (2 + 1) % 3 = 0.
    mShowIndex = (mShowIndex + 1) % static_cast<int>(sources.size());
    Show(*image2);
}

void ImageFader::Show(platform::RawImage& image) {
    // Counted from the request, so the time that loading takes is part of cycleEvery.
    mNextCycle = zub::Clock::Current().Time() + cycleEvery;
    const platform::Handle<ImageFader> self(this);
    platform::Textures::LoadLater(
        sources[static_cast<std::size_t>(mShowIndex)], [self] { return bool(self); },
        [this, shown = platform::Handle<platform::RawImage>(&image)](platform::TexturePtr texture) {
            if (shown) setTexture(*shown, std::move(texture));
            if (const auto animator = Owner().Get<platform::Animator>()) animator->SetTrigger("Fade");
        });
}

zub::Routine ImageFader::FadeOut(float fadeTime) {
    return Fade(0, fadeTime);
}

zub::Routine ImageFader::FadeIn(float fadeTime) {
    // Set at the call itself, so that the fade to 1 starts from nothing.
    root->SetAlpha(0);
    return Fade(1, fadeTime);
}

zub::Routine ImageFader::Fade(float alpha, float fadeTime) {
    using platform::CanvasGroup;
    const platform::Tween fade = platform::Animate(
        platform::Change(*root, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, alpha), fadeTime);
    co_await fade;
}

} // namespace quelt
