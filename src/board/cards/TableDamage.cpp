#include "board/cards/BattleboardEffects.h"
#include "board/cards/BoardLog.h"
#include "board/cards/BoardTable.h"
#include "board/cards/CardsStacker.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/RawImage.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/ZubSeqAnim.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/cards/ZubCardSystem.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using QueltServerCore::EffectTarget;
using QueltServerCore::TargetType;

// Missing, with a warning in the log, when nothing on the table is hurt.
Handle<Object> BoardTable::HurtObject(const EffectTarget& target) const {
    if (target.TargetType == TargetType::Card) {
        if (const Handle<ViewCard> card = register_.View(target.Id)) return card->Owner();
        BoardLog().LogWarning("[DealDamage] canot find card by id {0}", target.Id);
        return {};
    }
    for (const Handle<ViewPlayer>& avatar : {myPlayer, oppPlayer})
        if (avatar->Player() && avatar->Player()->Id == target.Id) return avatar->avatar->Owner();
    BoardLog().LogWarning("[DealDamage] canot find player by id {0}", target.Id);
    return {};
}

void BoardTable::DealDamage(const Damage& damage, const std::string& effectId) {
    BoardLog().Log("[DealMultipleDamageAction] damageData = {0}", damage.size());
    std::vector<AnimPtr> hits;
    std::vector<Handle<ZubBaseScroller>> zones;
    for (const auto& [target, amount] : damage) {
        const Handle<Object> hurt = HurtObject(target);
        if (!hurt) continue;
        ZubSeqAnim& anim = effects->GetDamageAnim(effectId);
        anim.SetTargetParameter(hurt);
        anim.SetStringValueParameter(std::to_string(amount));
        hits.push_back(anim.CreateAnim());
        const Handle<ZubBaseScroller> zone =
            hurt->Parent() ? hurt->Parent()->Get<ZubBaseScroller>() : nullptr;
        if (target.TargetType == TargetType::Card && zone && !std::ranges::count(zones, zone))
            zones.push_back(zone);
    }
    cardSystem->animController.Add(cardsStacker->GetUnStackInScrollerAnim(zones));
    cardSystem->animController.Add(Animations::Parallel(std::move(hits)));
}

} // namespace quelt
