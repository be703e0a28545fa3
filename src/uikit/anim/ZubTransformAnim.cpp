/*
 * Builds a TransformAnim from scene settings; the target is looked up when CreateAnim is called,
 * while destStruct was already handed to ReadDest in OnWake.
 */
#include "uikit/anim/ZubTransformAnim.h"

#include "uikit/anim/TransformAnim.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&ZubTransformAnim::dest>("dest"),
    Field<&ZubTransformAnim::destroyDest>("destroyDest"),
    Field<&ZubTransformAnim::destStruct>("destStruct"),
};

} // namespace

// The base table is that of ZubTargetAnim, so the inherited dest and destroyDest have their rows
// in this file.
const zub::MemberTable ZubTransformAnim::Members{"ZubTransformAnim", &ZubTargetAnim::Members, members};

AnimPtr ZubTransformAnim::CreateAnim() {
    return std::make_shared<TransformAnim>(FindTarget(), destStruct, duration);
}

} // namespace quelt
