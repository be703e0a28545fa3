/*
 * Makes an animation that copies the prefab when it runs. It captures the prefab handle instead of
 * the component, which may be gone by then.
 */
#include "uikit/anim/ZubPrefabAnim.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "uikit/anim/ActionAnims.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {Field<&ZubPrefabAnim::prefab>("prefab")};

} // namespace

const zub::MemberTable ZubPrefabAnim::Members{"ZubPrefabAnim", &ZubAnim::Members, members};

AnimPtr ZubPrefabAnim::CreateAnim() {
    return std::make_shared<DelegateAnim>([prefab = prefab] { platform::Copy(prefab); });
}

} // namespace quelt
