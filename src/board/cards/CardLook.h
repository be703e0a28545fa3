#pragma once

#include "engine/Enums.h"
#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"
#include "platform/drawing/Texture.h"
#include "shell/bundles/ImageCache.h"

#include <string>

namespace quelt {

// The pictures of a card on the table. When the card turns, its body turns; what is written on it stays
// upright and makes itself as wide as the card has become.
class CardLook : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> face;    // shows the picture
    platform::Handle<platform::Object> turning; // the face is below it
    platform::Handle<platform::Object> writing; // the canvas of all that is written on the card
    platform::Handle<platform::Object> name;    // the name plate there
    // Lie there above the offense, and above a wound; or beside them when the card is less high. Both may be
    // missing.
    platform::Handle<platform::Object> counters, keywords;
    // For a sign that stays in sight when neighbours cover the card, also on the whole face; may be missing.
    platform::Handle<platform::Object> mark;

    // When zoomed, the whole face with all its texts, and nothing else on it; but only while the card is
    // large enough to be read, and once it has been loaded.
    void ShowFace(const ImageCachePtr& images, std::string cardId, bool isFoiled, bool isZoomed);
    // Its back is all there is to see.
    void HideFace();
    void TurnTo(QueltServerCore::CardPosition position, double seconds);
    // Loads the pictures of the turned card, so that nothing has to wait for them later.
    void PrepareTurn();

    // In degrees, clockwise.
    float Angle() const { return angle_; }
    void SetAngle(float degrees);
    // Or is turning that way.
    bool LiesOnItsSide() const { return position_ == QueltServerCore::CardPosition::Expended; }

protected:
    void OnFrame() override;

private:
    bool CanShowZoom();
    bool IsTurned() const { return angle_ != 0 || position_ != QueltServerCore::CardPosition::Prepared; }
    void ShowPictures();
    // 0 while it is upright or on its head, 1 on its side.
    float Across() const;
    // As the canvas measures it.
    platform::Vector2 Size() const;
    void FitWriting();
    void FitMark();
    void ShowPrinted();
    platform::TexturePtr Turned(const std::string& what) const;
    platform::TexturePtr TurnedBody(const std::string& way) const;

    ImageCachePtr images_;
    std::string cardId_;
    bool isFoiled_ = false, isZoomed_ = false, showsZoom_ = false, showsTurned_ = false;
    // Counts up whenever it shows something else.
    int pictures_ = 0;
    float angle_ = 0;
    QueltServerCore::CardPosition position_ = QueltServerCore::CardPosition::Prepared;
    // How it lies or, while it rises again, how it has lain.
    bool isOnHead_ = false;
    platform::Tween turn_;
    platform::TexturePtr large_, expended_, flipped_, name_, wideName_;
};

} // namespace quelt
