#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

class ZubAnim;
class ZubBaseScroller;

// Plays an animation of the scene for each card of a zone, all at once.
class ZoneAnim : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubBaseScroller> Zone;
    platform::Handle<ZubAnim> Anim;

    void Play();
};

} // namespace quelt
