#pragma once

#include "shell/nav/BackdropScreen.h"

#include <string>
#include <vector>

namespace platform {
class CanvasGroup;
class RawImage;
} // namespace platform

namespace quelt {

// A backdrop that shows one picture after the other. The animator on its object fades from the first image to
// the second when the trigger "Fade" is set.
class ImageFader : public BackdropScreen {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::CanvasGroup> root;
    // What is seen now, and what comes next.
    platform::Handle<platform::RawImage> image1;
    platform::Handle<platform::RawImage> image2;
    // Names of pictures in the bundles.
    std::vector<std::string> sources;
    // In seconds.
    float cycleEvery = 6;

    void NextImage();
    // The picture that was shown last.
    int ShownIndex() const { return mShowIndex; }

    zub::Routine FadeOut(float fadeTime) override;
    zub::Routine FadeIn(float fadeTime) override;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void Show(platform::RawImage& image);
    zub::Routine Fade(float alpha, float fadeTime);

    int mShowIndex = 0;
    double mNextCycle = 0;
};

} // namespace quelt
