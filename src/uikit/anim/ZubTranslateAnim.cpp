/*
 * Builds a TranslateAnim that moves a target by translateBy, with the duration and curve set in
 * the scene.
 */
#include "uikit/anim/ZubTranslateAnim.h"

#include "foundation/Errors.h"
#include "uikit/anim/TranslateAnim.h"

using platform::Handle;
using platform::Object;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&ZubTranslateAnim::duration>("duration"),
    Field<&ZubTranslateAnim::targetParameter>("targetParameter"),
    Field<&ZubTranslateAnim::translateBy>("translateBy"),
    Field<&ZubTranslateAnim::curve>("curve"),
};

} // namespace

const zub::MemberTable ZubTranslateAnim::Members{"ZubTranslateAnim", &ZubAnim::Members, members};

// Tries the object named by targetParameter, then the parameter "target". Unlike an event step,
// this one cannot do without a target, so it throws while the animation is being made, before
// anything is queued.
AnimPtr ZubTranslateAnim::CreateAnim() {
    Handle<Object> target;
    if (!targetParameter.empty()) target = GetObjectParameter(targetParameter);
    if (!target) target = GetTargetParameter();
    if (!target) throw zub::InvalidOperationError("Unable to find target");
    return std::make_shared<TranslateAnim>(target, translateBy, duration, curve);
}

} // namespace quelt
