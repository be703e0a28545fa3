/*
 * Wraps the raising of a component's events in a DelegateAnim, so that they fire when the
 * animation runs. Target and text are settled in CreateAnim, while a living component's events are
 * read at the moment of raising, so later changes to them still count.
 */
#include "uikit/anim/ZubEventAnim.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "uikit/anim/ActionAnims.h"

using platform::Handle;
using platform::Object;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&ZubEventAnim::perform>("perform"),
    Field<&ZubEventAnim::performTarget>("performTarget"),
    Field<&ZubEventAnim::performString>("performString"),
    Field<&ZubEventAnim::targetParameter>("targetParameter"),
};

} // namespace

const zub::MemberTable ZubEventAnim::Members{"ZubEventAnim", &ZubAnim::Members, members};

AnimPtr ZubEventAnim::CreateAnim() {
    Handle<Object> target;
    if (!targetParameter.empty()) target = GetObjectParameter(targetParameter);
    // Also steps in when the named parameter exists but holds no object.
    if (!target) target = GetTargetParameter();
    struct Events {
        platform::Event<> Perform;
        ZubEventAnimTarget PerformTarget;
        ZubEventAnimString PerformString;
    };
    // These are raised when the component is gone by then.
    const Events last{perform, performTarget, performString};
    // Captures by value, since this runs after CreateAnim has returned.
    auto raise = [target, text = GetStringValueParameter(), self = Handle<ZubEventAnim>(this), last] {
        const Events events = self ? Events{self->perform, self->performTarget, self->performString} : last;
        // An empty text is raised too; only a missing one is skipped.
        if (text) events.PerformString.Raise(*text);
        if (target && self) {
            zub::ZubLogger::Log("Executing EventAnim " + self->Owner().Name() + " against " + target->Name());
            events.PerformTarget.Raise(target);
        }
        events.Perform.Raise();
    };
    return std::make_shared<DelegateAnim>(raise, Owner().Name());
}

} // namespace quelt
