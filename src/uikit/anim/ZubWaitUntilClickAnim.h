#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Event.h"
#include "uikit/anim/ZubAnim.h"

namespace quelt {

// Shows objects and holds the queue until something hides one of them, usually a click on their own button,
// or the time is over.
class ZubWaitUntilClickAnim : public ZubAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The longest wait in seconds.
    float duration = 1;
    platform::Handle<platform::Object> show;
    std::vector<platform::Handle<platform::Object>> showGroup;
    platform::Event<> onHide;

    AnimPtr CreateAnim() override;

private:
    zub::Routine Wait();
    bool IsShown() const;
    void SetShown(bool isShown);
};

} // namespace quelt
