#pragma once

#include "platform/core/scene/Event.h"
#include "uikit/anim/ZubAnim.h"

namespace quelt {

using ZubEventAnimTarget = platform::Event<platform::Handle<platform::Object>>;
using ZubEventAnimString = platform::Event<std::string>;

// Raises events when its turn comes, with the parameters "target" and "stringValue" as they were when the
// animation was made.
class ZubEventAnim : public ZubAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Event<> perform;
    // Only when there is a target, and a text.
    ZubEventAnimTarget performTarget;
    ZubEventAnimString performString;
    // The parameter "target" when this is empty or unknown.
    std::string targetParameter;

    AnimPtr CreateAnim() override;
};

} // namespace quelt
