#include "platform/drawing/TextPicture.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace platform {

namespace {

// While a text grows or shrinks, its picture is stretched as long as that is not plainly seen.
bool isStillGood(float painted, float asked, bool isResting) {
    float ratio = asked / painted;
    return isResting ? std::abs(ratio - 1) < 0.004f : ratio > 0.6f && ratio < 1.4f;
}

// Up to here a text is painted as one.
constexpr int MostLinesInOne = 12;

} // namespace

void TextPicture::Forget() {
    layout_.reset();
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
    scale_ = 0;
    Forget();
}

const TextLayout& TextPicture::Layout() const {
    if (!layout_) layout_ = std::make_shared<TextLayout>(text_, style_, box_, assets_);
    return *layout_;
}

void TextPicture::Cut() {
    const int lines = std::max(1, Layout().LineCount());
    std::vector<Piece> former = std::exchange(pieces_, {});
    if (lines <= MostLinesInOne) {
        pieces_.push_back({{0, lines}});
    } else {
        for (int line = 0; line < lines; line++) {
            pieces_.push_back({{line, 1}});
            if (former.size() > 1) TakeOver(pieces_.back(), former);
        }
    }
    cutLayout_ = layout_;
}

void TextPicture::TakeOver(Piece& piece, std::span<const Piece> former) const {
    const int line = piece.Lines.First, moved = int(former.size()) - layout_->LineCount();
    // A change in one place leaves what is above where it was, and moves what is below.
    for (int at : {line, line + moved}) {
        if (at < 0 || at >= int(former.size()) || !former[std::size_t(at)].IsPainted) continue;
        if (!layout_->HasSameLine(line, *cutLayout_, at)) continue;
        piece = former[std::size_t(at)];
        piece.Lines.First = line;
        // Letters stand on whole pixels.
        auto pixel = [&](float height) { return std::round(height * scale_); };
        piece.Place.y += (pixel(layout_->BaselineOf(line)) - pixel(cutLayout_->BaselineOf(at))) / scale_;
        return;
    }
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
    if (scale_ <= 0 || !isStillGood(scale_, asked, isResting)) {
        scale_ = asked;
        pieces_.clear();
        cutLayout_.reset();
    }
    if (!layout_ || layout_ != cutLayout_) Cut();
    for (Piece& piece : pieces_) DrawPiece(piece, list, corner, tint);
}

void TextPicture::DrawPiece(Piece& piece, DrawList& list, Vector2 corner, const Tint& tint) {
    auto onList = [&](Rect place) {
        return Rect{corner.x + place.x, corner.y - place.y - place.height, place.width, place.height};
    };
    if (pieces_.size() > 1 && !list.CanSee(onList(layout_->InkOf(piece.Lines)))) {
        // Painted again when it comes back: a very long text would take all memory.
        piece.Texture.reset();
        piece.IsPainted = false;
        return;
    }
    if (!piece.IsPainted) {
        TextLayout::Image image = layout_->Render(scale_, piece.Lines);
        TextureUse use = list.View().IsFlat() ? TextureUse::Plain : TextureUse::Scaled;
        piece.Texture = image.Pixels ? Texture::Of(image.Pixels, use) : nullptr;
        piece.Place = image.Place;
        piece.IsPainted = true;
    }
    if (piece.Texture) list.DrawSharp(piece.Texture, onList(piece.Place), tint);
}

} // namespace platform
