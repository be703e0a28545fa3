#include "screens/rewards/RewardAnimations.h"

#include "board/cards/BBView.h"
#include "foundation/Errors.h"
#include "foundation/FrameHelpers.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Transform.h"
#include "platform/sound/SoundSource.h"
#include "platform/ui/Graphic.h"
#include "uikit/anim/ZubSound.h"

namespace quelt {

using platform::Handle;
using platform::Object;
using platform::Required;
using zub::Field;

namespace {

const zub::Member tweenerMembers[] = {
    Field<&RewardTweener::animDelay>("animDelay"),
    Field<&RewardTweener::moveTime>("moveTime"),
    Field<&RewardTweener::scaleTime>("scaleTime"),
    Field<&RewardTweener::scaleMultiplier>("scaleMultiplier"),
    Required(Field<&RewardTweener::moveDestination>("moveDestination")),
};
const zub::Member cardMembers[] = {Required(Field<&CardRewardAnimation::outline>("outline")),
                                   Required(Field<&CardRewardAnimation::audioSource>("audioSource"))};
const zub::Member chestMembers[] = {
    Required(Field<&RewardsChestSounds::keyUnlockSound>("keyUnlockSound")),
    Required(Field<&RewardsChestSounds::creakSound>("creakSound")),
    platform::Operation<&RewardsChestSounds::PlayKeyUnlockSound>("PlayKeyUnlockSound"),
    platform::Operation<&RewardsChestSounds::PlayCreakSound>("PlayCreakSound"),
};

} // namespace

const zub::MemberTable RewardTweener::Members{"RewardTweener", &Component::Members, tweenerMembers};
const zub::MemberTable BaseRewardAnimation::Members{"BaseRewardAnimation", &Component::Members};
const zub::MemberTable CardRewardAnimation::Members{"CardRewardAnimation", &BaseRewardAnimation::Members,
                                                    cardMembers};
const zub::MemberTable RewardsChestSounds::Members{"RewardsChestSounds", &Component::Members, chestMembers};

zub::Routine RewardTweener::AnimateRewardItem(Handle<Object> target, Callback callback,
                                              std::stop_token cancellation) {
    zub::Routine wait = zub::CancellableWaitForSeconds(animDelay, cancellation);
    co_await wait;
    if (!target) co_return;
    platform::Sequence flight;
    if (firstMoveDestination)
        flight.Append(platform::Move(*target, firstMoveDestination->Place().Position()), moveTime / 3);
    flight.Append(platform::Move(*target, moveDestination->Place().Position()), moveTime, {.Ease = moveEase})
        .Join(platform::ScaleTo(*target, target->Place().LocalScale() * scaleMultiplier), scaleTime,
              {.Ease = scaleEase});
    flight.Start({.OnEnd = std::move(callback)});
}

zub::Routine RewardTweener::DissolveRewardItem(Handle<Object> target) {
    co_await zub::Seconds(animDelay);
    if (target) platform::Animate(platform::ScaleTo(*target, {}), moveTime / 3, {.Ease = scaleEase});
}

void BaseRewardAnimation::Animate(const std::function<void()>& callback) {
    if (callback) callback();
}

void CardRewardAnimation::Animate(const std::function<void()>& callback) {
    if (!Rarity) throw zub::ArgumentError("Foil rarity hasn't initialized");
    outline->SetColor(RarityIndicatorController::GlowOf(*Rarity));
    outline->Owner().SetActive(true);
    audioSource->PlaySound("sounds/rarity_" + zub::ToText(*Rarity));
    BaseRewardAnimation::Animate(callback);
}

void RewardsChestSounds::PlayKeyUnlockSound() {
    creakSound->Play();
}

void RewardsChestSounds::PlayCreakSound() {
    keyUnlockSound->Play();
}

} // namespace quelt
