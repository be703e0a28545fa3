/*
 * Flies won things to their places and plays what they do on arrival. RewardTweener waits, starts
 * a flight and leaves it running; its callback reports the arrival or, for a rare card from a
 * pack, the end of the turn that follows a click. The Animate methods are the next step and pass
 * their callback along: a duplicate hands it to the thing that replaces it, a card to the base,
 * which calls it. A card needs its Rarity and a duplicate its SetRewardTransform before Animate.
 * The zoom panel is found in the scene and may be absent.
 */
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
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/RawImage.h"
#include "platform/world/Animator.h"
#include "platform/world/Collider.h"
#include "platform/world/ParticleSystem.h"
#include "uikit/anim/ZubSound.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Handle;
using platform::Object;
using platform::Required;
using platform::Transform;
using zub::Field;

namespace {

// Only moveDestination is required, since the pack's parts are of no use elsewhere. The rare
// card's path uses button, highlight, revealDestination, particles and openParticles unchecked, so
// a tweener for packs needs them all. The two eases and firstMoveDestination are not in the table
// and keep their defaults unless code sets them.
const zub::Member tweenerMembers[] = {
    Field<&RewardTweener::animDelay>("animDelay"),
    Field<&RewardTweener::moveTime>("moveTime"),
    Field<&RewardTweener::scaleTime>("scaleTime"),
    Field<&RewardTweener::scaleMultiplier>("scaleMultiplier"),
    Required(Field<&RewardTweener::moveDestination>("moveDestination")),
    Field<&RewardTweener::lamp>("lamp"),
    Field<&RewardTweener::revealDestination>("revealDestination"),
    Field<&RewardTweener::particles>("particles"),
    Field<&RewardTweener::highlight>("highlight"),
    Field<&RewardTweener::button>("button"),
    Field<&RewardTweener::openParticles>("openParticles"),
    platform::Operation<&RewardTweener::ButtonHighlightOn>("ButtonHighlightOn"),
    platform::Operation<&RewardTweener::ButtonHighlightOff>("ButtonHighlightOff"),
};
const zub::Member rarityMembers[] = {Required(Field<&ItemRaritySoundManager::audioSource>("audioSource"))};
const zub::Member cardMembers[] = {
    Required(Field<&CardRewardAnimation::outline>("outline")),
    Required(Field<&CardRewardAnimation::glowSlow>("glowSlow")),
    Required(Field<&CardRewardAnimation::glowFast>("glowFast")),
    Required(Field<&CardRewardAnimation::animator>("animator")),
    Required(Field<&CardRewardAnimation::raritySoundManager>("raritySoundManager")),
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

constexpr double outOfPackTime = 0.3;
constexpr platform::Vector3 highlightAtRest{1.1f, 1, 1};

// To where the mark lies at each moment: the window may change its shape meanwhile.
platform::Motion flyTo(Object& thing, const Handle<Object>& mark) {
    // The way is measured in the mark's own space when this function is called, not when flyTo is,
    // so a later leg can begin where the earlier one ended. A thing that starts at (8, 0, 0) from
    // the mark is at (2, 0, 0) at progress 0.75 and on the mark at 1, even if the mark has moved.
    return {thing, [thing = Handle<Object>(thing), mark] {
                const platform::Vector3 way = mark->Place().ToLocal(thing->Place().Position());
                return [=](float progress) {
                    thing->Place().SetPosition(mark->Place().ToWorld(way * (1 - progress)));
                };
            }};
}

} // namespace

const zub::MemberTable RewardTweener::Members{"RewardTweener", &Component::Members, tweenerMembers};
const zub::MemberTable BaseRewardAnimation::Members{"BaseRewardAnimation", &Component::Members};
const zub::MemberTable ItemRaritySoundManager::Members{"ItemRaritySoundManager", &Component::Members,
                                                       rarityMembers};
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
    // The thing may be gone after the wait; then the lamp stays as it is and the callback is not
    // called.
    if (!target) co_return;
    target->SetActive(true);
    DimLamp(1, moveTime);
    platform::Sequence flight;
    // With the default times the stop adds 1.1 / 3, about 0.37 s, before the main leg of 1.1 s.
    if (firstMoveDestination) flight.Append(flyTo(*target, firstMoveDestination), moveTime / 3);
    // The growth belongs to the last leg only. Its goal is worked out now from the present scale,
    // so a thing at 1 grows to 1.8, and a second flight would take it to 3.24.
    flight.Append(flyTo(*target, moveDestination), moveTime, {.Ease = moveEase})
        .Join(platform::ScaleTo(*target, target->Place().LocalScale() * scaleMultiplier), scaleTime,
              {.Ease = scaleEase});
    // The routine ends while the flight has just begun: awaiting it does not mean that the thing
    // has arrived, only the callback does.
    flight.Start({.OnEnd = std::move(callback)});
}

zub::Routine RewardTweener::DissolveRewardItem(Handle<Object> target, Callback callback,
                                               std::stop_token cancellation) {
    zub::Routine wait = zub::CancellableWaitForSeconds(animDelay, cancellation);
    co_await wait;
    // The lamp goes out even when the thing is already gone, but the callback then has no
    // animation to end and is not called.
    DimLamp(0, moveTime / 3);
    if (target)
        platform::Animate(platform::ScaleTo(*target, {}), moveTime / 3,
                          {.Ease = scaleEase, .OnEnd = std::move(callback)});
}

void RewardTweener::DimLamp(float alpha, double seconds) {
    if (!lamp) return;
    // The lamp may be switched off in the scene, and a fade on it would not be seen. It stays
    // active after fading to 0.
    lamp->Owner().SetActive(true);
    platform::Animate(
        platform::Change(*lamp, &platform::CanvasGroup::Alpha, &platform::CanvasGroup::SetAlpha, alpha),
        seconds);
}

// Three animations run side by side: the path, the turn and the growth. With the default times the
// turn ends at 0.2 + 1.1 = 1.3 s and the growth at 0.9 s, both before the arrival at 0.3 + 1.1 =
// 1.4 s. Keep it so: onArrived lets the player start another turn of the same card.
void RewardTweener::LeavePack(Object& card, Callback onArrived) {
    const Transform& place = card.Place();
    platform::Sequence flight;
    // First one unit along its own parent's Z axis, out of the pack, and only then towards the
    // mark.
    flight
        .Append(platform::MoveLocalAxis(card, platform::Axis::Z, place.LocalPosition().z - 1), outOfPackTime)
        .Append(flyTo(card, moveDestination), moveTime, {.Ease = moveEase})
        .Start({.OnEnd = std::move(onArrived)});
    platform::Animate(platform::TurnLocal(card, moveDestination->Place().LocalRotation()), moveTime,
                      {.Delay = 0.2});
    platform::Animate(platform::ScaleTo(card, place.LocalScale() * scaleMultiplier), scaleTime,
                      {.Ease = scaleEase});
}

zub::Routine RewardTweener::AnimatePackRewardItem(Handle<Object> target, Callback cardRevealed) {
    co_await zub::Seconds(animDelay);
    // An ordinary card has nothing left to turn, so its arrival already counts as the reveal.
    if (target) LeavePack(*target, std::move(cardRevealed));
}

zub::Routine RewardTweener::AnimateRarePackRewardItem(Handle<Object> target, Callback cardRevealed) {
    co_await zub::Seconds(animDelay);
    if (!target) co_return;
    // The arrival only unlocks the button; cardRevealed is kept for the click. The handle is
    // copied, so this callback does not depend on the tweener.
    LeavePack(*target, [button = button] { button->SetInteractable(true); });
    target->Add<platform::BoxCollider>();
    // The highlight travels with the card. Place, scale and rotation are relative to the parent,
    // so they are set after it has changed.
    highlight->SetParent(target);
    highlight->Place().SetLocalPosition({});
    highlight->Place().SetLocalScale(highlightAtRest);
    highlight->Place().SetLocalRotation({});
    button->OnClick.Add(*this, [this, target, cardRevealed] { TurnRareCard(target, cardRevealed); });
}

void RewardTweener::TurnRareCard(Handle<Object> target, Callback cardRevealed) {
    // Locked before anything else, so that a second click cannot start the turn again and report
    // the card twice.
    button->SetInteractable(false);
    // With the default time the card is reported 0.4 + 1.1 = 1.5 s after the click. The particles
    // below play even if the card is gone.
    if (target)
        platform::Animate(platform::TurnLocal(*target, revealDestination->Place().LocalRotation()), moveTime,
                          {.Delay = 0.4, .OnEnd = std::move(cardRevealed)});
    openParticles->SetActive(true);
    // The rate swells to 50 and returns to what it was, so nothing has to reset it afterwards.
    platform::Animate(platform::Change(*particles, &platform::ParticleSystem::Rate,
                                       &platform::ParticleSystem::SetRate, 50.f),
                      0.5, {.Ease = platform::Ease::OutExpo, .Loops = 2, .ThereAndBack = true});
    Object& source = particles->Owner();
    platform::Vector3 angles = source.Place().LocalRotation().ToEuler();
    // From 359 the source turns down to 0, and 359 is just one degree further the same way, so the
    // six loops look like one steady spin of 4.8 s.
    angles.z = 359;
    source.Place().SetLocalEuler(angles);
    platform::Animate(platform::TurnBy(source, {0, 0, -359}), 0.8,
                      {.Ease = platform::Ease::Linear, .Loops = 6});
}

void RewardTweener::ButtonHighlightOn() {
    highlight->SetActive(true);
    platform::Animate(platform::ScaleTo(*highlight, {1.4f, 1, 1.3f}), 0.4,
                      {.Ease = platform::Ease::OutQuart});
}

void RewardTweener::ButtonHighlightOff() {
    // Growth that is still running is finished first, or two animations would pull at the same
    // scale.
    platform::Tweens::Complete(highlight);
    if (!highlight->IsActive()) return;
    platform::Animate(platform::ScaleTo(*highlight, highlightAtRest), 0.2,
                      {.Ease = platform::Ease::Linear, .OnEnd = [highlight = highlight] {
                           // The highlight hangs on the card and may vanish with it before the
                           // shrinking ends.
                           if (highlight) highlight->SetActive(false);
                       }});
}

// For things without a show of their own: they are done at once. The callback may be empty.
void BaseRewardAnimation::Animate(const std::function<void()>& callback) {
    if (callback) callback();
}

void ItemRaritySoundManager::PlaySound(ItemRarity rarity) {
    // The clip is found by the rarity's text, so a new or renamed rarity needs a sound file to
    // match.
    audioSource->SetClip(platform::SoundClip::Load("sounds/rarity_" + zub::ToText(rarity)));
    audioSource->Play();
}

void CardRewardAnimation::Animate(const std::function<void()>& callback) {
    // Checked before anything changes. RewardItemsFabric sets the rarity when it makes the card.
    if (!Rarity) throw zub::ArgumentError("Foil rarity hasn't initialized");
    SetupGlowSettings(RarityIndicatorController::Glows.at(*Rarity));
    raritySoundManager->PlaySound(*Rarity);
    animator->SetEnabled(true);
    // Without a button or a panel the card still glows and sounds, it just cannot be enlarged.
    const auto panel = platform::Find<FoilCardZoomPanel>();
    if (zoomButton && panel) {
        zoomButton->SetInteractable(true);
        FlexEvents::SetAction(zoomButton->OnClick, [this, panel] {
            panel->ZoomFoil(zoomButton->Owner().Need<platform::RawImage>());
        });
    }
    // The callback comes right after the glow and sound have started, not when they end.
    BaseRewardAnimation::Animate(callback);
}

void CardRewardAnimation::SetupGlowSettings(const GlowSettings& settings) {
    outline->SetColor(settings.SlowGlowColor);
    glowSlow->SetColor(settings.SlowGlowColor);
    glowFast->SetColor(settings.FastGlowColor);
}

// Must come before Animate, which uses the reward unchecked. The reward stays hidden until then,
// and its scale of 1 is the size to which Animate lets it grow.
void DuplicateRewardArena::SetRewardTransform(Handle<Object> reward) {
    reward_ = std::move(reward);
    reward_->SetActive(false);
    reward_->SetParent(Owner(), platform::Keep::LocalPlace);
    reward_->Place().SetLocalPosition({});
    reward_->Place().SetLocalScale(1);
}

void DuplicateRewardArena::Animate(const std::function<void()>& callback) {
    const platform::Vector3 scale = reward_->Place().LocalScale();
    // Active but of no size, the reward stays unseen while the card turns grey.
    reward_->Place().SetLocalScale(0);
    reward_->SetActive(true);
    platform::Sequence sequence;
    // For a scale of 1: grey after 0.6 s, then a jump to 1/3 that takes no time, then growth to 1
    // by 1.1 s. Starting at a third makes the reward pop out rather than creep up from nothing.
    sequence
        .Append(platform::Change(*face, &platform::Graphic::Color, &platform::Graphic::SetColor,
                                 platform::Color(0.5f, 0.5f, 0.5f)),
                0.6, {.Ease = platform::Ease::OutBack})
        .Append(platform::ScaleTo(*reward_, scale / 3), 0)
        .Append(platform::ScaleTo(*reward_, scale), 0.5, {.Ease = platform::Ease::InOutElastic})
        .Start({.OnEnd = [reward = reward_, callback] {
            // The reward now plays its own show and gets the callback, so the caller hears of the
            // end only once, from the reward.
            reward->Need<BaseRewardAnimation>().Animate(callback);
        }});
}

void FoilCardZoomPanel::ZoomFoil(const platform::RawImage& foil) {
    // Texture and material are set before the panel appears, so the foil shown before is not seen
    // again.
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
