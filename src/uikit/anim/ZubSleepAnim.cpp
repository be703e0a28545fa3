/*
 * Hands the duration set in the scene to a new SleepAnim, whose time counts from its Start, not
 * from CreateAnim.
 */
#include "uikit/anim/ZubSleepAnim.h"

#include "uikit/anim/WaitAnims.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {Field<&ZubSleepAnim::duration>("duration")};

} // namespace

const zub::MemberTable ZubSleepAnim::Members{"ZubSleepAnim", &ZubAnim::Members, members};

AnimPtr ZubSleepAnim::CreateAnim() {
    return std::make_shared<SleepAnim>(duration);
}

} // namespace quelt
