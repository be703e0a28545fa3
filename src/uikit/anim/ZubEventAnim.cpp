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
    if (!target) target = GetTargetParameter();
    // The events are copied: they are raised even when this component is gone by then.
    auto raise = [target, text = GetStringValueParameter(), self = Handle<Object>(Owner()), perform = perform,
                  performTarget = performTarget, performString = performString] {
        if (text) performString.Raise(*text);
        if (target && self) {
            zub::ZubLogger::Log("Executing EventAnim " + self->Name() + " against " + target->Name());
            performTarget.Raise(target);
        }
        perform.Raise();
    };
    return std::make_shared<DelegateAnim>(raise, Owner().Name());
}

} // namespace quelt
