/*
 * Hands the resolved target, the place that OnWake may have read from dest, the duration and both
 * ranges to a new ShuffleAnim.
 */
#include "uikit/anim/ZubShuffleAnim.h"

#include "uikit/anim/ShuffleAnim.h"

using zub::Field;

namespace quelt {

namespace {

// The first two belong to ZubPlacingAnim, which has no table of its own, so they are listed here.
const zub::Member members[] = {
    Field<&ZubShuffleAnim::dest>("dest"),
    Field<&ZubShuffleAnim::destroyDest>("destroyDest"),
    Field<&ZubShuffleAnim::basePositionStruct>("basePositionStruct"),
    Field<&ZubShuffleAnim::baseMaxDelta>("baseMaxDelta"),
    Field<&ZubShuffleAnim::shuffleMaxDelta>("shuffleMaxDelta"),
};

} // namespace

const zub::MemberTable ZubShuffleAnim::Members{"ZubShuffleAnim", &ZubTargetAnim::Members, members};

AnimPtr ZubShuffleAnim::CreateAnim() {
    return std::make_shared<ShuffleAnim>(FindTarget(), basePositionStruct, duration, baseMaxDelta,
                                         shuffleMaxDelta);
}

} // namespace quelt
