/*
 * Hands the resolved target, the destStruct place and the duration to a new UITextAnim; ReadDest
 * fills that place in OnStart when there is an object to read it from.
 */
#include "uikit/anim/UITextAnimation.h"

#include "uikit/anim/UITextAnim.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&UITextAnimation::dest>("dest"),
    Field<&UITextAnimation::destroyDest>("destroyDest"),
    Field<&UITextAnimation::destStruct>("destStruct"),
};

} // namespace

const zub::MemberTable UITextAnimation::Members{"UITextAnimation", &ZubTargetAnim::Members, members};

AnimPtr UITextAnimation::CreateAnim() {
    return std::make_shared<UITextAnim>(FindTarget(), destStruct, duration);
}

} // namespace quelt
