/*
 * Picks the sprite that belongs to a control state and gives it to the image, if there is one.
 */
#include "shell/widgets/SpriteSwapAdd.h"

#include "platform/core/scene/Object.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&SpriteSwapAdd::image>("image"),
    Field<&SpriteSwapAdd::normal>("normal"),
    Field<&SpriteSwapAdd::highlighted>("highlighted"),
    Field<&SpriteSwapAdd::pressed>("pressed"),
    Field<&SpriteSwapAdd::disabled>("disabled"),
};

} // namespace

const zub::MemberTable SpriteSwapAdd::Members{"SpriteSwapAdd", nullptr, members};

void SpriteSwapAdd::Show(platform::ControlState state) const {
    // The state's number is the index, so this order must match that of ControlState: 2 takes
    // pressed.
    const platform::SpritePtr* sprites[] = {&normal, &highlighted, &pressed, &disabled};
    if (image) image->SetSprite(*sprites[static_cast<int>(state)]);
}

} // namespace quelt
