/*
 * Each CreateAnim call resolves the target afresh and hands it, with finalColor and duration, to a
 * new ColorAnim.
 */
#include "uikit/anim/ZubColorAnim.h"

#include "uikit/anim/ColorAnim.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&ZubColorAnim::finalColor>("finalColor")};

} // namespace

const zub::MemberTable ZubColorAnim::Members{"ZubColorAnim", &ZubTargetAnim::Members, members};

AnimPtr ZubColorAnim::CreateAnim() {
    return std::make_shared<ColorAnim>(FindTarget(), finalColor, duration);
}

} // namespace quelt
