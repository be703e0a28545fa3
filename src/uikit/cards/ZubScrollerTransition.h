#pragma once

#include "platform/core/scene/Component.h"

#include <memory>
#include <string>
#include <vector>

namespace quelt {

class SeqAnim;
class ZubAnim;
class ZubBaseScroller;

// An animation that cards play when they move from certain zones to certain others.
class ZubScrollerTransition : public platform::Component {
public:
    using Scrollers = std::vector<platform::Handle<ZubBaseScroller>>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Empty lists fit any zone.
    Scrollers fromScroller;
    Scrollers toScroller;
    // When this one fits, the card system tries no further ones.
    bool endTransition = false;
    platform::Handle<ZubAnim> anim;
    // The animation's parameter that gets the card; may be empty.
    std::string targetParameter = "target";
    // When above 0, the cards of the new zone take so many seconds to their slots from then on.
    float finalScrollTime = -1;

    virtual bool IsApplicable(platform::Handle<ZubBaseScroller> from, platform::Handle<ZubBaseScroller> to);
    // Adds the animation for this card to the sequence.
    void Apply(platform::Handle<platform::Object> card, std::shared_ptr<SeqAnim> buffer);

    static bool Contains(const Scrollers& list, platform::Handle<ZubBaseScroller> scroller);
};

} // namespace quelt
