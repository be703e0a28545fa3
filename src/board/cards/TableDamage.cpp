/*
 * Plays damage on the table: piles in the rows that are hit come apart first, then the hits are
 * shown, in a fight together with lunging cards. DealDamage hands a copy of its data to InTurn,
 * and ShowDamage finds the hurt objects and fills the animation queue. Damage with an effectId is
 * queued as plain hits. Without one it goes through Strike, which decides only when its turn comes
 * whether there is a fight to show.
 */
#include "board/cards/BattleboardEffects.h"
#include "board/cards/BoardLog.h"
#include "board/cards/BoardTable.h"
#include "board/cards/CardsStacker.h"
#include "board/motions/LungeAnim.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "client/QueltPlayerPrefs.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/RawImage.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/WaitAnims.h"
#include "uikit/anim/ZubSeqAnim.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/cards/ZubCardSystem.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using QueltServerCore::EffectTarget;
using QueltServerCore::TargetType;

namespace {

// To strike and to step back, in units of the speed of animations.
constexpr float StrikeSeconds = 0.45f;

} // namespace

// Missing, with a warning in the log, when nothing on the table is hurt.
Handle<Object> BoardTable::HurtObject(const EffectTarget& target) const {
    if (target.TargetType == TargetType::Card) {
        if (const Handle<ViewCard> card = register_.View(target.Id)) return card->Owner();
        BoardLog().LogWarning("[DealDamage] canot find card by id {0}", target.Id);
        return {};
    }
    // A portrait can be without a player, so that is checked before the id is read.
    for (const Handle<ViewPlayer>& avatar : {myPlayer, oppPlayer})
        if (avatar->Player() && avatar->Player()->Id == target.Id) return avatar->avatar->Owner();
    BoardLog().LogWarning("[DealDamage] canot find player by id {0}", target.Id);
    return {};
}

void BoardTable::DealDamage(const Damage& damage, const std::string& effectId) {
    InTurn([damage, effectId](BoardTable& self) { self.ShowDamage(damage, effectId); });
}

void BoardTable::ShowDamage(const Damage& damage, const std::string& effectId) {
    BoardLog().Log("[DealMultipleDamageAction] damageData = {0}", damage.size());
    std::vector<AnimPtr> hits;
    std::vector<Handle<ZubBaseScroller>> zones;
    for (const auto& [target, amount] : damage) {
        const Handle<Object> hurt = HurtObject(target);
        // A target that is not found is skipped; the other hits still play.
        if (!hurt) continue;
        ZubSeqAnim& anim = effects->GetDamageAnim(effectId);
        anim.SetTargetParameter(hurt);
        anim.SetStringValueParameter(std::to_string(amount));
        hits.push_back(anim.CreateAnim());
        const Handle<ZubBaseScroller> zone =
            hurt->Parent() ? hurt->Parent()->Get<ZubBaseScroller>() : nullptr;
        // Rows of hurt cards are collected once each, however many cards in them are hit. A
        // portrait adds no row.
        if (target.TargetType == TargetType::Card && zone && !std::ranges::count(zones, zone))
            zones.push_back(zone);
    }
    // Queued before the hits, so that a card from beneath a pile lies open when its own number
    // appears.
    cardSystem->animController.Add(cardsStacker->GetUnStackInScrollerAnim(zones));
    AnimPtr all = Animations::Parallel(std::move(hits));
    if (!effectId.empty()) return cardSystem->animController.Add(all);
    // Deferred because Strike reads the combat and SpellCast zones, and animations queued earlier
    // may still change what lies there.
    cardSystem->animController.Add(
        Animations::Defer([self = Handle<BoardTable>(this), all] { return self->Strike(all); }));
}

// In a fight it is the fighters who strike. An event that hurts somebody lies in sight until it has resolved.
AnimPtr BoardTable::Strike(const AnimPtr& hits) {
    const auto &mine = Zone("Player.Combat")->elements(), &theirs = Zone("Opp.Combat")->elements();
    const bool isEvent = Zone("Player.SpellCast")->Count() + Zone("Opp.SpellCast")->Count() > 0;
    if (isEvent || (mine.empty() && theirs.empty())) return hits;
    // The preference is a factor on the time: at 1 a strike takes 0.45 seconds, at 2 it takes 0.9,
    // and at 0 only the hits are left.
    const float seconds = StrikeSeconds * QueltPlayerPrefs::AnimationsSpeed.Value();
    if (seconds <= 0) return hits;
    // The hits wait for the share of the lunge given by Impact, so that the numbers come as the
    // cards strike.
    std::vector<AnimPtr> all{
        Animations::Sequential({std::make_shared<SleepAnim>(seconds * LungeAnim::Impact), hits})};
    // At each other, or at the player behind an empty row.
    const auto strike = [&](const auto& cards, float side, bool isBlocked) {
        // With both rows filled, mine move 0.36 along x and theirs -0.36. If the other row is
        // empty, the same distance goes along y instead.
        const Vector3 way = isBlocked ? Vector3{0.36f * side, 0, -0.2f} : Vector3{0, 0.36f * side, -0.2f};
        for (const Handle<Object>& card : cards)
            all.push_back(std::make_shared<LungeAnim>(*card, way, seconds));
    };
    strike(mine, 1, !theirs.empty());
    strike(theirs, -1, !mine.empty());
    return Animations::Parallel(std::move(all));
}

} // namespace quelt
