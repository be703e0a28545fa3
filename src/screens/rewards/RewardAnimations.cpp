#include "screens/rewards/RewardAnimations.h"

#include "board/cards/BBView.h"
#include "foundation/Errors.h"
#include "foundation/FrameHelpers.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/Transform.h"
#include "platform/sound/SoundSource.h"
#include "platform/ui/Button.h"
#include "platform/ui/RawImage.h"
#include "uikit/anim/ZubSound.h"
#include "uikit/input/FlexEvents.h"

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
                                   Required(Field<&CardRewardAnimation::audioSource>("audioSource")),
                                   Field<&CardRewardAnimation::zoomButton>("zoomButton")};
const zub::Member duplicateMembers[] = {Required(Field<&DuplicateRewardArena::face>("face"))};
const zub::Member zoomMembers[] = {Required(Field<&FoilCardZoomPanel::panel>("panel")),
                                   Required(Field<&FoilCardZoomPanel::image>("image")),
                                   platform::Operation<&FoilCardZoomPanel::Close>("Close")};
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
const zub::MemberTable DuplicateRewardArena::Members{"DuplicateRewardArena", &BaseRewardAnimation::Members,
                                                     duplicateMembers};
const zub::MemberTable FoilCardZoomPanel::Members{"FoilCardZoomPanel", &Component::Members, zoomMembers};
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
    const auto panel = platform::Find<FoilCardZoomPanel>();
    if (zoomButton && panel) {
        zoomButton->SetInteractable(true);
        FlexEvents::SetAction(zoomButton->OnClick,
                              [this, panel] { panel->ZoomFoil(zoomButton->Owner().Need<platform::RawImage>()); });
    }
    BaseRewardAnimation::Animate(callback);
}

void DuplicateRewardArena::SetRewardTransform(Handle<Object> reward) {
    reward_ = std::move(reward);
    reward_->SetActive(false);
    reward_->SetParent(Owner(), platform::Keep::LocalPlace);
    reward_->Place().SetLocalPosition({});
    reward_->Place().SetLocalScale(1);
}

void DuplicateRewardArena::Animate(const std::function<void()>& callback) {
    const platform::Vector3 scale = reward_->Place().LocalScale();
    reward_->Place().SetLocalScale(0);
    reward_->SetActive(true);
    platform::Sequence sequence;
    sequence
        .Append(platform::Change(*face, &platform::Graphic::Color, &platform::Graphic::SetColor,
                                 platform::Color(0.5f, 0.5f, 0.5f)),
                0.6, {.Ease = platform::Ease::OutBack})
        .Append(platform::ScaleTo(*reward_, scale / 3), 0)
        .Append(platform::ScaleTo(*reward_, scale), 0.5, {.Ease = platform::Ease::InOutElastic})
        .Start({.OnEnd = [reward = reward_, callback] {
            reward->Need<BaseRewardAnimation>().Animate(callback);
        }});
}

void FoilCardZoomPanel::ZoomFoil(const platform::RawImage& foil) {
    image->Texture = foil.Texture;
    image->Material = foil.Material;
    panel->SetActive(true);
}

void FoilCardZoomPanel::Close() {
    panel->SetActive(false);
}

void RewardsChestSounds::PlayKeyUnlockSound() {
    creakSound->Play();
}

void RewardsChestSounds::PlayCreakSound() {
    keyUnlockSound->Play();
}

} // namespace quelt
