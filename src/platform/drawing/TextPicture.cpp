#include "platform/drawing/TextPicture.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

// While a text grows or shrinks, its picture is stretched as long as that is not plainly seen.
bool isStillGood(float painted, float asked, bool isResting) {
    float ratio = asked / painted;
    return isResting ? std::abs(ratio - 1) < 0.004f : ratio > 0.6f && ratio < 1.4f;
}

} // namespace

void TextPicture::Forget() {
    layout_.reset();
    scale_ = 0;
}

void TextPicture::SetText(const std::string& text) {
    if (text == text_) return;
    text_ = text;
    Forget();
}

void TextPicture::SetStyle(const TextStyle& style) {
    if (style == style_) return;
    style_ = style;
    Forget();
}

void TextPicture::SetBox(Vector2 size) {
    if (size == box_) return;
    box_ = size;
    Forget();
}

void TextPicture::SetAssets(const TextAssets* assets) {
    assets_ = assets;
    Forget();
}

const TextLayout& TextPicture::Layout() const {
    if (!layout_) layout_.emplace(text_, style_, box_, assets_);
    return *layout_;
}

void TextPicture::Paint(float scale, bool isFlat) {
    scale_ = scale;
    TextLayout::Image image = Layout().Render(scale);
    place_ = image.Place;
    texture_ =
        image.Pixels ? Texture::Of(image.Pixels, isFlat ? TextureUse::Plain : TextureUse::Scaled) : nullptr;
}

bool TextPicture::IsInSight(const DrawList& list, Vector2 corner) const {
    // Only a limited text stays in its box; others must be set into lines to know how far they reach.
    bool isLimited = box_.x > 0 && box_.y > 0 && style_.Overflow != TextOverflow::Shown;
    Vector2 size = isLimited ? box_ : Layout().Size();
    float around =
        style_.Size + (style_.Shadow ? style_.Shadow->Offset.Length() + 3 * style_.Shadow->Blur : 0);
    // What does not fit may stand out on any side.
    float reachX = around + std::max(0.f, size.x - box_.x), reachY = around + std::max(0.f, size.y - box_.y);
    return list.CanSee(
        {corner.x - reachX, corner.y - box_.y - reachY, box_.x + 2 * reachX, box_.y + 2 * reachY});
}

void TextPicture::Draw(DrawList& list, Vector2 corner, const Tint& tint) {
    if (text_.empty() || !IsInSight(list, corner)) return;
    // In perspective letters fall between the pixels; painted a little larger they stay crisp all the same.
    float detail = list.View().IsFlat() ? 1 : 1.3f;
    float asked = list.PixelsPerUnit(corner) * detail;
    bool isResting = std::abs(asked - askedScale_) < 1e-4f * asked;
    askedScale_ = asked;
    if (scale_ <= 0 || !isStillGood(scale_, asked, isResting)) Paint(asked, list.View().IsFlat());
    if (!texture_) return;
    Rect place{corner.x + place_.x, corner.y - place_.y - place_.height, place_.width, place_.height};
    list.DrawSharp(texture_, place, tint);
}

} // namespace platform
