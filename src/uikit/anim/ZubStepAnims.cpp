/*
 * Turns settings made in a scene into steps for the animation queue. Each CreateAnim only builds a
 * step; copying a template or raising events is left to a DelegateAnim, whose function runs later.
 * What such a function needs is therefore captured by value, while the parameters of an event step
 * are looked up at once.
 */
#include "uikit/anim/ZubStepAnims.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "uikit/anim/ActionAnims.h"
#include "uikit/anim/SeqAnim.h"
#include "uikit/anim/WaitAnims.h"

using platform::Handle;
using platform::Object;
using zub::Field;

namespace quelt {

namespace {

const zub::Member sleepMembers[] = {Field<&ZubSleepAnim::duration>("duration")};
const zub::Member waitMembers[] = {Field<&ZubWaitAnim::duration>("duration")};
const zub::Member prefabMembers[] = {Field<&ZubPrefabAnim::prefab>("prefab")};
const zub::Member eventMembers[] = {
    Field<&ZubEventAnim::perform>("perform"),
    Field<&ZubEventAnim::performTarget>("performTarget"),
    Field<&ZubEventAnim::performString>("performString"),
    Field<&ZubEventAnim::targetParameter>("targetParameter"),
};

} // namespace

const zub::MemberTable ZubSleepAnim::Members{"ZubSleepAnim", &ZubAnim::Members, sleepMembers};
const zub::MemberTable ZubWaitAnim::Members{"ZubWaitAnim", &ZubAnim::Members, waitMembers};
const zub::MemberTable ZubPrefabAnim::Members{"ZubPrefabAnim", &ZubAnim::Members, prefabMembers};
const zub::MemberTable ZubEventAnim::Members{"ZubEventAnim", &ZubAnim::Members, eventMembers};

AnimPtr ZubSleepAnim::CreateAnim() {
    return std::make_shared<SleepAnim>(duration);
}

// The function for the sequence is empty, so the result is the pause and nothing after it.
AnimPtr ZubWaitAnim::Delay(float seconds) {
    return WaitAnim::Wait(seconds, [](SeqAnim&) {});
}

// The template is copied when the step runs. The lambda has its own handle, so a change of the
// field in between has no effect on this step.
AnimPtr ZubPrefabAnim::CreateAnim() {
    return std::make_shared<DelegateAnim>([prefab = prefab] { platform::Copy(prefab); });
}

// The object named by targetParameter comes first, and the parameter "target" steps in when that
// name is empty or finds nothing. Finding no target at all is no error here: performTarget is then
// left out.
AnimPtr ZubEventAnim::CreateAnim() {
    Handle<Object> target;
    if (!targetParameter.empty()) target = GetObjectParameter(targetParameter);
    if (!target) target = GetTargetParameter();
    // The events are copied: they are raised even when this component is gone by then.
    auto raise = [target, text = GetStringValueParameter(), self = Handle<Object>(Owner()), perform = perform,
                  performTarget = performTarget, performString = performString] {
        if (text) performString.Raise(*text);
        if (target && self) {
            zub::ZubLogger::Log("Executing EventAnim " + self->Name() + " against " + target->Name());
            performTarget.Raise(target);
        }
        // Needs neither text nor target, and comes last, so its listeners run after those of the
        // other two events.
        perform.Raise();
    };
    return std::make_shared<DelegateAnim>(raise, Owner().Name());
}

} // namespace quelt
