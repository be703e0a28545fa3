#pragma once

#include "platform/core/scene/Component.h"
#include "uikit/anim/IZubAnim.h"

namespace quelt {

class ZubAnimController;
class ZubBaseScroller;

// Scrolls zones by single steps, with animations of the screen's own before and after.
class ScrollerBehaviour : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubAnimController> animController;
    float animTime = 0.5f;
    // Either may be missing.
    AnimPtr PreScrollAnimation;
    AnimPtr PostScrollAnimation;

    AnimPtr Scroll(platform::Handle<ZubBaseScroller> scroller, int delta);
    void ScrollPlusOne(platform::Handle<ZubBaseScroller> scroller);
    void ScrollMinusOne(platform::Handle<ZubBaseScroller> scroller);
};

} // namespace quelt
