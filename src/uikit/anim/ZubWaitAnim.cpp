/*
 * Makes a pause of a given length through WaitAnim, for scenes by way of duration and for code by
 * way of the static Delay.
 */
#include "uikit/anim/ZubWaitAnim.h"

#include "uikit/anim/SeqAnim.h"
#include "uikit/anim/WaitAnims.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {Field<&ZubWaitAnim::duration>("duration")};

} // namespace

const zub::MemberTable ZubWaitAnim::Members{"ZubWaitAnim", &ZubAnim::Members, members};

AnimPtr ZubWaitAnim::Delay(float seconds) {
    // The empty function adds no steps to the pause.
    return WaitAnim::Wait(seconds, [](SeqAnim&) {});
}

} // namespace quelt
