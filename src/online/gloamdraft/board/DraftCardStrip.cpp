/*
 * Draws one card as a strip: Show fills in what depends on the card, SetSize what depends on the
 * room it gets. They touch different properties, so either can be called first. The picture
 * arrives through a callback, while frame, coin and cost are set at once.
 */
#include "online/gloamdraft/board/DraftCardStrip.h"

#include "cards/CardDatabaseV2.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/Panel.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

using This = DraftCardStrip;

const zub::Member members[] = {
    Required(Field<&This::group>("group")), Required(Field<&This::picture>("picture")),
    Required(Field<&This::frame>("frame")), Required(Field<&This::newest>("newest")),
    Required(Field<&This::coin>("coin")),   Required(Field<&This::cost>("cost")),
};

// Width of the picture by its height.
constexpr float ArtShape = 110.f / 129;
// Around the picture.
constexpr float Border = 2.6f;
// The coin is smaller where it would hide too much.
constexpr float HeightForLargeCoin = 100, SmallCoin = 0.76f;

} // namespace

const zub::MemberTable This::Members{"DraftCardStrip", &Component::Members, members};

void This::Show(const QueltServerCore::DbCard& card) {
    Textures::LoadLater("cardsturned/" + card.stringId + "_strip", WhileAlive(), [this](TexturePtr texture) {
        picture->Texture = std::move(texture);
        picture->Owner().SetActive(true);
    });
    frame->SetLook("strip." + card.alignment);
    coin->SetSprite(Sprite::Need(card.cost > 0 ? "cardparts/coin_gold" : "cardparts/coin_silver"));
    cost->SetText(std::to_string(card.cost));
    coin->Owner().SetActive(true);
}

void This::SetSize(Vector2 size) {
    size = size * 100;
    Box().SetSizeDelta(size);
    // The part of the picture's width that fits at full height. A strip of 74 by 132 has 68.8 by
    // 126.8 inside the border; the whole picture would be 108.1 wide, so the share is 0.64 and
    // 0.18 is cut off on each side. A wider strip stops at 1.
    const float share = std::min(1.f, (size.x - 2 * Border) / ((size.y - 2 * Border) * ArtShape));
    picture->UvRect = {(1 - share) / 2, 0, share, 1};
    const float coinSize = size.y < HeightForLargeCoin ? SmallCoin : 1;
    coin->Place().SetLocalScale({coinSize, coinSize, 1});
}

void This::SetNewest(bool isNewest) {
    newest->SetActive(isNewest);
}

} // namespace quelt
