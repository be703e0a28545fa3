#pragma once

#include "platform/core/scene/Component.h"
#include "uikit/anim/IZubAnim.h"

namespace platform {
class Image;
class TextMesh;
} // namespace platform

namespace quelt {

// A counter with a bar: so much of so much.
class FilledTextEffect : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> titleText;
    platform::Handle<platform::Image> progressImage;
    float animationTime = 0.8f;
    // The bar grows while the number falls.
    bool selfInverse = false;

    AnimPtr Initialize(int target, int max);
    // Counts there. The text keeps the first maximum.
    AnimPtr UpdateProgress(int target, int max);

private:
    float Share(int target, int max) const;
    void ShowText();

    int currentValue_ = 0, maxValue_ = 0;
};

} // namespace quelt
