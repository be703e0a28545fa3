#pragma once

#include "foundation/Members.h"
#include "foundation/Routine.h"
#include "platform/core/scene/Handle.h"
#include "uikit/anim/IZubAnim.h"

#include <functional>

namespace platform {
class Component;
}

namespace quelt {

class SeqAnim;
class ZubAnimController;

// The way to a scene's animation queue for those who make animations: one is embedded in every component that
// does.
//
//     animController.Add([this] { Open(); });                  // when its turn comes
//     animController.Add(std::make_shared<TransformAnim>(card, slot, 0.5f));
class ZubAnimHelper : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    ZubAnimHelper() = default;
    // An open buffer stays with the original.
    ZubAnimHelper(const ZubAnimHelper& other) : zub::Bindable(), controller(other.controller) {}
    ZubAnimHelper& operator=(const ZubAnimHelper& other) {
        controller = other.controller;
        return *this;
    }

    // The queue it feeds. When there is none, or it is gone, the primary one takes its place.
    platform::Handle<ZubAnimController> controller;
    ZubAnimController& AnimController();

    void Add(AnimPtr anim);
    void Add(std::function<void()> action);
    // The routine runs on the owner; the queue waits for its end.
    void Add(platform::Component& owner, std::function<zub::Routine()> routine);

    // Whatever the action adds through this helper goes into the sequence, not into the queue. The sequence
    // itself is the caller's to queue.
    void Buffer(std::shared_ptr<SeqAnim> sequence, const std::function<void()>& action);

private:
    std::shared_ptr<SeqAnim> mBuffer;
};

} // namespace quelt
