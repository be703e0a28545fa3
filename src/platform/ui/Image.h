#pragma once

#include "platform/ui/Graphic.h"
#include "platform/ui/LayoutSource.h"
#include "platform/ui/Sprite.h"

namespace platform {

enum class ImageType {
    Simple,
    // Keeps the width of the sprite's borders.
    Sliced,
    // Shows only a part, see FillAmount.
    Filled
};
std::span<const zub::EnumName> NamesOf(ImageType);
std::span<const zub::EnumName> NamesOf(FillWay);

// A sprite in the rectangle of its object; without sprite a plain rectangle of its colour.
class Image : public Graphic, public LayoutSource {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    const SpritePtr& Sprite() const { return sprite_; }
    void SetSprite(SpritePtr sprite) { sprite_ = std::move(sprite); }
    // 0 to 1.
    float FillAmount() const { return fillAmount_; }
    void SetFillAmount(float amount) { fillAmount_ = amount; }

    // Simple at once, when PreserveAspect is set by scene or page data.
    ImageType Type = ImageType::Sliced;
    FillWay Fill = FillWay::FromLeft;
    // The sprite's own proportions, as large as fits, in the middle.
    bool PreserveAspect = false;

    LayoutSize Measure(LayoutAxis axis) const override;
    void ShowState(ControlState state, float seconds) override;
    void Draw(const DrawContext& context) override;

private:
    void GivePreserveAspect(bool isPreserved);
    bool HasPreserveAspect() const { return PreserveAspect; }
    static const zub::Member members_[];

    SpritePtr sprite_;
    float fillAmount_ = 1;
    Fading<float> dimming_{1};
};

} // namespace platform
