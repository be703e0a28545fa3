/*
 * Keeps as many coin objects under its owner as SetGold asks for, adding or removing only the
 * difference. AddCoin builds each from one sprite, used twice: as a coloured outline and as the
 * picture. The length of coins_ decides where the next coin goes.
 */
#include "board/cards/GoldPile.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Image.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&GoldPile::sprite>("sprite")),
    Field<&GoldPile::offset>("offset"),
    Field<&GoldPile::borderColor>("borderColor"),
    Field<&GoldPile::borderDelta>("borderDelta"),
};

// Anchored to the parent's corners with no extra size, so that the child is as large as the
// parent.
Object& fill(Object& parent, const char* name) {
    Object& child = *Object::Make(name, parent);
    child.Box().SetAnchorMin({0, 0});
    child.Box().SetAnchorMax({1, 1});
    child.Box().SetSizeDelta({});
    return child;
}

} // namespace

const zub::MemberTable GoldPile::Members{"GoldPile", &Component::Members, members};

void GoldPile::SetGold(int amount) {
    // A negative amount counts as 0; without the clamp it would turn into a huge unsigned number.
    const std::size_t wanted = std::max(0, amount);
    Owner().SetActive(wanted > 0);
    while (coins_.size() < wanted) AddCoin();
    for (; coins_.size() > wanted; coins_.pop_back()) coins_.back()->Destroy();
}

// The outline is the coin itself, larger and in one colour, so that it has the coin's shape.
void GoldPile::AddCoin() {
    Object& coin = fill(Owner(), "Coin");
    // The first coin is not shifted, the third by 2 * offset.
    coin.Place().SetLocalPosition(coin.Place().LocalPosition() + offset * static_cast<float>(coins_.size()));
    Object& outline = fill(coin, "Outline");
    outline.Box().SetSizeDelta(borderDelta);
    const Handle<Image> edge = outline.Add<Image>();
    edge->SetSprite(sprite);
    edge->SetColor(borderColor);
    fill(coin, "Picture").Add<Image>()->SetSprite(sprite);
    coins_.push_back(coin);
}

} // namespace quelt
