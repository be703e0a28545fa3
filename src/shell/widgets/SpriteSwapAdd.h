#pragma once

#include "foundation/Members.h"
#include "platform/core/scene/SceneValues.h"
#include "platform/ui/ControlState.h"
#include "platform/ui/Image.h"

namespace quelt {

// One more image of a button, with a sprite for each of the button's states.
struct SpriteSwapAdd : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Image> image;
    platform::SpritePtr normal, highlighted, pressed, disabled;

    void Show(platform::ControlState state) const;
};

} // namespace quelt
