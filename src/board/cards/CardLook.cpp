#include "board/cards/CardLook.h"

#include "platform/core/scene/Object.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/RawImage.h"
#include "platform/world/Collider.h"
#include "platform/world/WorldRenderer.h"

#include <cmath>
#include <numbers>

namespace quelt {

using namespace platform;
using QueltServerCore::CardPosition;
using zub::Field;

namespace {

// Of the card as its canvas measures it.
constexpr float Width = 100, Height = 140;
constexpr float CountersLeft = 3, OffenseWidth = 35, KeywordsRight = 2, WoundWidth = 38;
// From here on the small letters can be read.
constexpr float LargeScale = 1.4f;
// How far the mark lies from the card's upper left corner, to the right and down: below the cost and the sign
// of the alignment; beside the cost, where nothing else leaves room; and on the whole face, where it is
// smaller.
constexpr Vector2 MarkUpright{0.04f, 0.51f}, MarkSideways{0.34f, 0.03f}, MarkOnFace{0.03f, 0.26f};
constexpr float MarkSizeOnFace = 0.72f;

const zub::Member members[] = {
    Required(Field<&CardLook::face>("face")),
    Required(Field<&CardLook::turning>("turning")),
    Required(Field<&CardLook::writing>("writing")),
    Required(Field<&CardLook::name>("name")),
    Field<&CardLook::counters>("counters"),
    Field<&CardLook::keywords>("keywords"),
    Field<&CardLook::mark>("mark"),
};

float angleOf(CardPosition position) {
    return position == CardPosition::Expended ? 90.f : position == CardPosition::Flipped ? 180.f : 0.f;
}

} // namespace

const zub::MemberTable CardLook::Members{"CardLook", &Component::Members, members};

void CardLook::ShowFace(const ImageCachePtr& images, std::string cardId, bool isFoiled, bool isZoomed) {
    if (cardId != cardId_) large_ = expended_ = flipped_ = name_ = wideName_ = nullptr;
    images_ = images;
    cardId_ = std::move(cardId);
    isFoiled_ = isFoiled;
    isZoomed_ = isZoomed;
    ShowPictures();
}

bool CardLook::CanShowZoom() {
    if (!isZoomed_ || cardId_.empty() || !images_ || Place().Scale().x <= LargeScale) return false;
    if (!large_) large_ = images_->GetCardFace(cardId_);
    return large_ && large_->Width() > 1; // until it has been read, it is a single pixel
}

void CardLook::OnFrame() {
    if (isZoomed_ && CanShowZoom() != showsZoom_) ShowPictures();
}

void CardLook::HideFace() {
    cardId_.clear();
    writing->SetActive(false);
}

void CardLook::TurnTo(CardPosition position, double seconds) {
    const float angle = angleOf(position);
    if (position_ == position && (angle_ == angle || turn_.IsPlaying())) return;
    turn_.Kill();
    position_ = position;
    if (position != CardPosition::Prepared) isOnHead_ = position == CardPosition::Flipped;
    if (seconds <= 0 || !Owner().IsActive()) return SetAngle(angle);
    turn_ = Animate(Change(*this, &CardLook::Angle, &CardLook::SetAngle, angle), seconds,
                    {.Ease = Ease::OutBack});
}

void CardLook::SetAngle(float degrees) {
    angle_ = degrees;
    turning->Place().SetLocalEuler({0, 0, -degrees});
    FitWriting();
    if (IsTurned() != showsTurned_) ShowPictures();
}

TexturePtr CardLook::Turned(const std::string& what) const {
    return Textures::Load("cardsturned/" + cardId_ + what);
}

TexturePtr CardLook::TurnedBody(const std::string& way) const {
    return Turned(way + (isFoiled_ ? "_foil" : ""));
}

void CardLook::PrepareTurn() {
    if (cardId_.empty() || expended_) return;
    expended_ = TurnedBody("_expended");
    wideName_ = Turned("_widename");
    name_ = Turned("_name");
}

void CardLook::ShowPictures() {
    if (cardId_.empty() || !images_) return;
    showsTurned_ = IsTurned();
    showsZoom_ = CanShowZoom();
    writing->SetActive(!showsZoom_);
    FitMark();
    const bool isPlain = showsZoom_ || !showsTurned_;
    name->SetActive(!isPlain);
    ++pictures_;
    if (isPlain) return ShowPrinted();
    PrepareTurn();
    if (isOnHead_ && !flipped_) flipped_ = TurnedBody("_flipped");
    const auto look = std::make_shared<Material>("Standard");
    look->SetTexture(isOnHead_ ? flipped_ : expended_);
    face->Need<WorldRenderer>().SetMaterial(look);
    FitWriting();
}

void CardLook::ShowPrinted() {
    // Nobody could read the whole face on the table, not even players who want that everywhere.
    const TexturePtr picture = showsZoom_ ? large_ : Textures::Load("cardfaces256/" + cardId_);
    const auto show = [picture, renderer = face->Get<WorldRenderer>()](const Material& look) {
        const auto material = std::make_shared<Material>(look);
        material->SetTexture(picture);
        renderer->SetMaterial(material);
    };
    // By the time that a foil has been loaded, the card may show something else.
    const auto showFoil = [this, show, pictures = pictures_](const ImageCache::MaterialPtr& foil, bool) {
        if (pictures == pictures_) show(foil ? *foil : Material("Standard"));
    };
    if (!isFoiled_ || !images_->GetFoil(*this, cardId_, showsZoom_, showFoil)) show(Material("Standard"));
}

float CardLook::Across() const {
    return std::abs(std::sin(angle_ * std::numbers::pi_v<float> / 180));
}

Vector2 CardLook::Size() const {
    const float change = (Height - Width) * Across();
    return {Width + change, Height - change};
}

void CardLook::FitMark() {
    if (!mark) return;
    const Vector2 size = Size() / Width;
    const Vector2 place = showsZoom_ ? MarkOnFace : MarkUpright + (MarkSideways - MarkUpright) * Across();
    mark->Place().SetLocalPosition(
        {place.x - size.x / 2, size.y / 2 - place.y, mark->Place().LocalPosition().z});
    mark->Place().SetLocalScale(Vector3{1, 1, 1} * (showsZoom_ ? MarkSizeOnFace : 1));
}

// And where the pointer touches the card.
void CardLook::FitWriting() {
    const float across = Across();
    const Vector2 size = Size();
    writing->Box().SetSizeDelta(size);
    const auto putAt = [](const Handle<Object>& signs, float x) {
        if (signs) signs->Box().SetAnchoredPosition({x, signs->Box().AnchoredPosition().y});
    };
    putAt(counters, CountersLeft + OffenseWidth * across);
    putAt(keywords, -KeywordsRight - WoundWidth * across);
    FitMark();
    if (const Handle<BoxCollider> touch = Owner().Get<BoxCollider>())
        touch->Size = {size.x / Width, size.y / Width, touch->Size.z};
    name->Need<RawImage>().Texture = across > 0.5f ? wideName_ : name_;
}

} // namespace quelt
