/*
 * Passes animations on either to an open buffer sequence or to a controller's queue. The forms of
 * Add that take a function wrap it in an animation and end in Add(AnimPtr), where that choice is
 * made. AnimController searches for the primary controller only when none is set.
 */
#include "uikit/anim/ZubAnimHelper.h"

#include "foundation/Errors.h"
#include "platform/core/scene/SceneManager.h"
#include "uikit/anim/ActionAnims.h"
#include "uikit/anim/SeqAnim.h"
#include "uikit/anim/ZubAnimController.h"

using platform::Handle;

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&ZubAnimHelper::controller>("controller")};

} // namespace

const zub::MemberTable ZubAnimHelper::Members{"ZubAnimHelper", nullptr, members};

ZubAnimController& ZubAnimHelper::AnimController() {
    if (controller) return *controller;
    for (const Handle<ZubAnimController>& found : platform::FindAll<ZubAnimController>()) {
        if (!found->IsPrimary) continue;
        // Remembered, so that later calls need no search while this controller lives.
        controller = found;
        return *controller;
    }
    throw zub::InvalidOperationError("Unable to find animController");
}

void ZubAnimHelper::Add(AnimPtr anim) {
    if (mBuffer)
        mBuffer->Add(std::move(anim));
    else
        AnimController().Add(std::move(anim));
}

void ZubAnimHelper::Add(std::function<void()> action) {
    Add(std::make_shared<DelegateAnim>(std::move(action)));
}

void ZubAnimHelper::Add(platform::Component& owner, std::function<zub::Routine()> routine) {
    Add(std::make_shared<CoroutineAnim>(owner, std::move(routine)));
}

void ZubAnimHelper::Buffer(std::shared_ptr<SeqAnim> sequence, const std::function<void()>& action) {
    if (mBuffer) throw zub::InvalidOperationError("Nested Buffer() not supported");
    mBuffer = std::move(sequence);
    // Closes the buffer whether action returns or throws. Left open, it would swallow later
    // animations, and the next Buffer call would throw.
    struct Closing {
        std::shared_ptr<SeqAnim>& Buffer;
        ~Closing() { Buffer.reset(); }
    } closing{mBuffer};
    action();
}

} // namespace quelt
