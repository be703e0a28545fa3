#include "board/cards/BattleboardEffects.h"

#include "board/cards/BoardLog.h"
#include "platform/core/scene/Object.h"
#include "uikit/anim/ZubSeqAnim.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

const zub::Member members[] = {Required(Field<&BattleboardEffects::damageAnim>("damageAnim")),
                               Required(Field<&BattleboardEffects::healAnim>("healAnim"))};

} // namespace

const zub::MemberTable BattleboardEffects::Members{"BattleboardEffects", &Component::Members, members};

void BattleboardEffects::OnWake() {
    for (const Handle<ZubSeqAnim>& anim : Owner().OnChildren<ZubSeqAnim>())
        mAnimMap.emplace(anim->Owner().Name(), anim);
}

ZubSeqAnim& BattleboardEffects::GetDamageAnim(const std::string& fx) {
    BoardLog().Log("[BattleboardEffects] [GetDamageAnim] fx = {0}", fx);
    const auto named = mAnimMap.find(fx);
    return named == mAnimMap.end() ? *damageAnim : *named->second;
}

} // namespace quelt
