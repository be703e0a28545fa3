/*
 * Starts a large picture over a card's place on the screen and lets it grow into the middle while
 * a shade fades in. OnWake keeps the picture's size and the shade's alpha as the scene has them.
 * Show overwrites both and animates back to the kept values, so every card ends up the same size.
 */
#include "app/table/CloseUp.h"

#include "app/table/TableCard.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/RectTransform.h"
#include "platform/core/scene/Tween.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RawImage.h"
#include "platform/world/Camera.h"

namespace quelt {

using namespace platform;

namespace {

constexpr double Seconds = 0.2;

const zub::Member members[] = {Required(zub::Field<&CloseUp::Picture>("picture")),
                               Required(zub::Field<&CloseUp::Shade>("shade")),
                               Operation<&CloseUp::Show>("Show")};

} // namespace

const zub::MemberTable CloseUp::Members{"CloseUp", &Component::Members, members};

void CloseUp::OnWake() {
    size_ = Picture->Box().SizeDelta();
    darkness_ = Shade->Alpha();
}

void CloseUp::Show(Handle<Object> card) {
    Picture->Texture = Textures::Load("cardsfaces/" + card->Need<TableCard>().CardId());

    const Camera& camera = *Camera::Main();
    const Transform& place = card->Place();
    const Vector2 middle = camera.ToScreen(place.Position()).Flat(),
                  side = camera.ToScreen(place.ToWorld({0.5f, 0, 0})).Flat();
    const float unit = Canvas::Of(Picture->Owner())->ScaleFactor();
    Object& picture = Picture->Owner();
    picture.Box().SetAnchoredPosition((middle - Camera::Screen() / 2) / unit);
    // The side point is half a card width from the middle. With 60 pixels between them, a scale
    // factor of 2 and a size_.x of 300, the picture starts at 60 * 2 / 2 / 300 = 0.2 of its full
    // size.
    picture.Box().SetSizeDelta(size_ * ((side - middle).Length() * 2 / unit / size_.x));
    Animate(MoveAnchored(picture, {}), Seconds, {.Ease = Ease::OutCubic});
    Animate(Resize(picture, size_), Seconds, {.Ease = Ease::OutCubic});

    Shade->SetAlpha(0);
    Animate(Change(*Shade, &Graphic::Alpha, &Graphic::SetAlpha, darkness_), Seconds);
}

} // namespace quelt
