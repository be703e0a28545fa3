/*
 * Converts the Euler angles set in the scene to a quaternion and hands it, with the resolved
 * target and the duration, to a new RotateAnim.
 */
#include "uikit/anim/ZubRotateAnim.h"

#include "uikit/anim/RotateAnim.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&ZubRotateAnim::targetRotation>("targetRotation")};

} // namespace

const zub::MemberTable ZubRotateAnim::Members{"ZubRotateAnim", &ZubTargetAnim::Members, members};

AnimPtr ZubRotateAnim::CreateAnim() {
    return std::make_shared<RotateAnim>(FindTarget(), platform::Quaternion::FromEuler(targetRotation),
                                        duration);
}

} // namespace quelt
