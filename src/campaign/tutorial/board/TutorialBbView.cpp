/*
 * Turns the steps of a tutorial into cards, zones and effects on the board. Cards are copied from
 * a prefab and filled from the card database, then laid into zones directly by Init or with
 * movement by Animate. Animate takes one bundle of changes and works through it in a fixed order:
 * camera, sound, music, effects, card values, zones, player values, rotations. Numbers on cards
 * and avatars change during the call, while camera, moves and turns go into animController, so
 * their order on screen can differ from the order of the code. The zone list and the remembered
 * turn are shared with the code that shows screens.
 */
#include "campaign/tutorial/board/TutorialBbView.h"

#include "board/cards/BattleboardEffects.h"
#include "board/motions/AnimationPace.h"
#include "campaign/tutorial/board/BattleboardCard.h"
#include "campaign/tutorial/board/CameraPositionManager.h"
#include "campaign/tutorial/board/PlayerView.h"
#include "campaign/tutorial/board/TutorialUi.h"
#include "cards/XmlLoaders.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/RawImage.h"
#include "shell/audio/MusicMan.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/widgets/TextMeshValueManager.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/SeqAnim.h"
#include "uikit/anim/WaitAnims.h"
#include "uikit/anim/ZubAnimController.h"
#include "uikit/anim/ZubSeqAnim.h"
#include "uikit/anim/ZubSoundAnim.h"
#include "uikit/cards/ScrollerExtensions.h"
#include "uikit/cards/ZubScrollerTransition.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

using This = TutorialBbView;

constexpr float RefreshSeconds = 0.33f, CoverSeconds = 1;
// Between the cards of one move.
constexpr float MovePause = 0.08f;
// Until fighters walk home.
constexpr float BlowSeconds = 0.9f;

const zub::Member scrollerMembers[] = {Field<&ScrollerEntry::place>("place"),
                                       Field<&ScrollerEntry::scroller>("scroller")};
const zub::Member transitionMembers[] = {Field<&TransitionEntry::kind>("kind"),
                                         Field<&TransitionEntry::transition>("transition")};
const zub::Member soundMembers[] = {Field<&SoundEntry::id>("id"), Field<&SoundEntry::sound>("sound")};

// The entry of a list for this key. Without one the scene is wrong.
template <class Entry, class Key>
const Entry& entryFor(const std::vector<Entry>& entries, const Key& key, Key Entry::*member) {
    // The search is linear, so when two entries have the same key the first in the list wins.
    const auto found = std::ranges::find(entries, key, member);
    // The message names the kind of entry, as in "ScrollerEntry is missing for what a step wants",
    // but not the key that was asked for.
    if (found == entries.end())
        throw zub::KeyNotFoundError(std::string(Entry::Members.ClassName) +
                                    " is missing for what a step wants");
    return *found;
}

// Goes by the ending of the id alone: "wolf_token" counts, "token_wolf" does not. MakeCard then
// passes no cost to the card.
bool isToken(std::string_view cardId) {
    return cardId.ends_with("_token");
}

} // namespace

const zub::MemberTable ScrollerEntry::Members{"ScrollerEntry", nullptr, scrollerMembers};
const zub::MemberTable TransitionEntry::Members{"TransitionEntry", nullptr, transitionMembers};
const zub::MemberTable SoundEntry::Members{"SoundEntry", nullptr, soundMembers};

// --- Cards and places ---

BattleboardCard& This::GetBattleboardCard(const BbCardRef& card) {
    // A cast to a reference cannot give null: a card view of another class ends in std::bad_cast.
    return dynamic_cast<BattleboardCard&>(*card);
}

// Throws KeyNotFoundError for a place without an entry in scrollers. BbScroller::Null needs an
// entry as well, because MakeCard takes the birthplace of new cards from it.
ZubBaseScroller& This::Zone(BbScroller place) const {
    return *entryFor(scrollers, place, &ScrollerEntry::place).scroller;
}

// Builds a card but does not enter it in allCards_; that is left to CreateEvent, and CloneCard
// depends on the difference.
BbCardRef This::MakeCard(const std::string& id) {
    // The database is loaded with the first card and kept for all later ones. ShowWay reads cards_
    // without loading it, so it relies on a card having been made before.
    if (!cards_) {
        QueltServerCore::OrvelXmlLoader loader;
        cards_.emplace(loader);
    }
    const Handle<Object> object = Copy(cardPrefab, Owner());
    // The running number keeps copies of one card apart: the third card made, with the id "wolf",
    // is named "wolf_3".
    object->SetName(zub::Format("{0}_{1}", id, nextCardId_++));
    // A new card takes position and scale from the Null place and stays there until Init or a
    // refresh brings it to a zone.
    const Transform& birth = Zone(BbScroller::Null).Place();
    object->Place().SetPosition(birth.Position());
    object->Place().SetLocalScale(birth.LocalScale());
    auto& card = object->Need<BattleboardCard>();
    const QueltServerCore::DbCard& printed = QueltServerCore::ListCardsExtensions::ById(cards_->Cards(), id);
    // A token is looked up like any other card; just its cost is withheld.
    card.Setup(id, images_, isToken(id) ? std::nullopt : std::optional(printed.cost));
    // Offense and defense are optional in the database. Where one is missing, no number is written
    // here.
    if (printed.offense) card.offense->Show(std::to_string(*printed.offense));
    if (printed.defense) card.defense->Show(std::to_string(*printed.defense));
    return card;
}

// Being in allCards_ is what lets ClearOfPreviousStep, HideAllTutorialEffects and WhatMatters
// reach the card later.
BbCardRef This::CreateEvent(const std::string& texture) {
    allCards_.push_back(MakeCard(texture));
    return allCards_.back();
}

// The given numbers replace the printed ones. A card printed with 2 and 2 but created with 3 and 1
// already shows 3 and 1 on return, since ChangeCard writes them without the queue.
BbCardRef This::CreateChampion(const std::string& texture, int offense, int defense) {
    const BbCardRef card = CreateEvent(texture);
    BbUiAnimation animation;
    animation.CardSettingsDict[card].Offense = offense;
    animation.CardSettingsDict[card].Defense = defense;
    Animate(animation);
    return card;
}

// The clone starts from the printed values, not from what the card shows now. It is not in
// allCards_ either, so whatever walks over that list passes it by.
BbCardRef This::CloneCard(BbCardRef card) {
    return MakeCard(card->StringId());
}

// Answers with what the zone holds at this moment. A refresh still waiting in the queue has not
// changed that yet.
BbCards This::GetCards(BbScroller scroller) const {
    BbCards cards;
    for (const Handle<Object>& object : Zone(scroller).elements())
        cards.push_back(object->Need<BattleboardCard>());
    return cards;
}

// --- The beginning ---

void This::SetLoadAvatarImageAction(std::function<TexturePtr(const std::string&)> load) {
    loadAvatarImage_ = std::move(load);
}

// The fade leaves the cover transparent and switched off, so both have to be undone before it can
// cover the board again.
void This::StartLoading() {
    fadeCanvasGroup->SetAlpha(1);
    fadeCanvasGroup->Owner().SetActive(true);
}

// The fade is queued, so the cover stays until the animations added before it are done. The
// lambdas hold the cover itself and do not need the view.
void This::FinishLoading() {
    animController->Add(DoTweenExtensions::DoTweenToAnim([cover = fadeCanvasGroup] {
        return platform::Animate(Change(*cover, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.f),
                                 CoverSeconds, {.OnEnd = [cover] { cover->Owner().SetActive(false); }});
    }));
}

// Lays out the first state of the board without queued moves; later changes go through
// RefreshScrollers.
void This::Init(const InitBattleboard& start) {
    for (const RefreshScrollerData& data : start.InitScrollers) {
        ZubBaseScroller& zone = Zone(data.Scroller);
        Objects objects;
        for (const BbCardRef& ref : data.CardsInScroller) {
            BattleboardCard& card = GetBattleboardCard(ref);
            // The card keeps its place apart from the list of the zone. Both this field and the
            // parent must change together, here as in RefreshScrollers.
            card.ScrollerField = data.Scroller;
            card.Owner().SetParent(zone.Owner());
            objects.push_back(card.Owner());
        }
        ScrollerExtensions::InitializeElements(zone, objects);
    }
    InitPlayer(*localPlayerView, start.LocalPlayer);
    InitPlayer(*oppPlayerView, start.OppPlayer);
}

// The loader is asked only here, so SetLoadAvatarImageAction has to come before Init. Without a
// loader the avatar picture is left alone, while name and health are still set.
void This::InitPlayer(PlayerView& view, const quelt::InitPlayer& player) const {
    if (loadAvatarImage_) view.avatarView->SetAvatar(loadAvatarImage_(player.Avatar));
    view.SetName(player.Name);
    view.avatarView->SetHealth(player.Health);
}

// --- Changes ---

void This::Animate(const BbUiAnimation& animation) {
    if (animation.CameraPosition)
        animController->Add(cameraAnimator->AnimateCamera(*animation.CameraPosition));
    // An empty id means no sound. An unknown one throws, and a camera move from the same bundle is
    // then already in the queue.
    if (!animation.SoundId.empty())
        animController->Add(entryFor(sounds, animation.SoundId, &SoundEntry::id).sound->CreateAnim());
    // An unset value changes neither music nor turn. The turn is remembered even when no MusicMan
    // is found, because the panel of phases reads it in ApplyScreen.
    const Handle<MusicMan> music = animation.isMyTurnPlayList ? Find<MusicMan>() : nullptr;
    if (animation.isMyTurnPlayList) isMyTurn_ = *animation.isMyTurnPlayList;
    if (music)
        music->SetPlayList(*animation.isMyTurnPlayList ? BundleHelper::MYTURNMUSIC_BUNDLE
                                                       : BundleHelper::OPPTURNMUSIC_BUNDLE);
    // The pairs hold references into the views and the bundle, so they must not outlive this call.
    const std::pair<const PlayerView&, const std::string&> avatars[] = {
        {*oppPlayerView, animation.OppAvatarEffect}, {*localPlayerView, animation.LocalAvatarEffect}};
    for (const auto& [player, effect] : avatars)
        if (!effect.empty()) ShowEffect(EffectOn(effect, player.avatarView->avatar->Owner(), ""));
    for (const auto& [card, effect] : animation.CardEffectAnimation)
        ShowEffect(EffectOn(effect, GetBattleboardCard(card).Owner(), ""));
    // Removal takes effect at once, while showing waits for its turn in the queue.
    for (const auto& [card, settings] : animation.CardTutorialSettings) {
        if (settings.TutorialEffect == BbTutorialEffect::Remove)
            GetBattleboardCard(card).HideTutorialEffects();
        else
            animController->Add(GetBattleboardCard(card).DisplayTutorialEffect(settings));
    }
    // Values come before moves, so a hit card shows its damage and the pause for the blow is
    // queued ahead of the walk to another zone.
    for (const auto& [card, settings] : animation.CardSettingsDict)
        ChangeCard(GetBattleboardCard(card), settings);
    if (!animation.Refresh.empty()) RefreshScrollers(animation.Refresh);
    for (const PlayerVarAnimation& change : animation.PlayerVarAnimations) SetPlayerVar(change);
    if (!animation.CardSettingsDict.empty()) SetCardRotations(animation.CardSettingsDict);
}

// At once in any case; but what comes next waits for its end only when nothing else is going on.
void This::ShowEffect(AnimPtr effect) {
    // An effect started beside the queue is not part of it, so WaitForAnimation can call back
    // while that effect is still running.
    if (animController->IsAnimating())
        StartRoutine(PlayBeside(std::move(effect)));
    else
        animController->Add(std::move(effect));
}

// Drives one animation by hand: Start, a first Tick in the same frame, one Tick in each later
// frame, then End once. The effect is taken by value so that the routine keeps it alive between
// frames.
zub::Routine This::PlayBeside(AnimPtr effect) {
    effect->Start();
    for (effect->Tick(); !effect->IsEnded(); effect->Tick()) co_await zub::NextFrame();
    effect->End();
}

// Target and text are set on the effect object that BattleboardEffects hands out, not on the new
// animation. They therefore have to be in place before CreateAnim, and the next call for the same
// effect overwrites them.
AnimPtr This::EffectOn(const std::string& id, Handle<Object> target, const std::string& text) {
    ZubSeqAnim& effect = effects->GetDamageAnim(id);
    effect.SetTargetParameter(target);
    effect.SetStringValueParameter(text);
    return effect.CreateAnim();
}

// An option that is not set leaves that part of the card as it is, so a step names only what
// changes.
void This::ChangeCard(BattleboardCard& card, const BbCardSettings& settings) {
    if (settings.Indicators)
        for (const CardIndicatorType indicator : *settings.Indicators) card.AddIndicator(indicator);
    if (settings.Defense) card.defense->Show(std::to_string(*settings.Defense));
    if (settings.Offense) card.offense->Show(std::to_string(*settings.Offense));
    if (settings.Properties) card.SetProperties(*settings.Properties);
    if (settings.Highlight) card.SetHighlight(*settings.Highlight);
    // Unset damage changes nothing, 0 sets the number without a blow, and 3 sets it and plays a
    // blow with the text "3".
    if (!settings.Damage) return;
    card.SetDamage(*settings.Damage);
    if (*settings.Damage <= 0) return;
    // Has to be asked before ShowEffect, which may itself fill the queue. When two fighters are
    // hit in one bundle, the first blow adds the pause of 0.9 seconds; the second finds the queue
    // busy, plays beside it and adds none.
    const bool isFirstBlow = !animController->IsAnimating();
    ShowEffect(EffectOn("", card.Owner(), std::to_string(*settings.Damage)));
    if (isFirstBlow) animController->Add(std::make_shared<SleepAnim>(BlowSeconds));
}

void This::RefreshScrollers(const std::vector<RefreshScrollerData>& all) {
    motions->Follow();
    // Place and parent change for all zones now, before any refresh is built; the visible walk
    // follows when the queue gets there.
    for (const RefreshScrollerData& data : all) {
        for (const BbCardRef& ref : data.CardsInScroller) {
            BattleboardCard& card = GetBattleboardCard(ref);
            card.ScrollerField = data.Scroller;
            card.Owner().SetParent(Zone(data.Scroller).Owner());
        }
    }
    std::vector<AnimPtr> refreshes;
    for (const RefreshScrollerData& data : all) refreshes.push_back(RefreshScroller(data));
    // All zones share one entry of the queue, so a card leaves its old zone while the new one
    // makes room for it.
    animController->Add(Animations::Parallel(std::move(refreshes)));
}

// Gives back the animation without queueing it, so that RefreshScrollers can join those of several
// zones.
AnimPtr This::RefreshScroller(const RefreshScrollerData& data) {
    const Handle<ZubBaseScroller> zone = Zone(data.Scroller);
    Objects objects;
    for (const BbCardRef& card : data.CardsInScroller) objects.push_back(GetBattleboardCard(card).Owner());
    const bool isOutOfPlay =
        data.Scroller == BbScroller::LocalDiscard || data.Scroller == BbScroller::OppDiscard;
    // The body runs when the queue reaches it, long after data may be gone, so it holds copies of
    // the zone and the cards.
    const AnimPtr refresh = Animations::Defer([zone, objects, isOutOfPlay] {
        // Damage is wiped only as the move to a discard place begins. Done earlier, the number
        // would vanish before the blow has been seen.
        if (isOutOfPlay)
            for (const Handle<Object>& card : objects) card->Need<BattleboardCard>().SetDamage(0);
        return ScrollerExtensions::Refresh(*zone, RefreshSeconds, objects);
    });
    if (!data.Transition) return refresh;
    const auto arrivals = std::make_shared<SeqAnim>(SeqAnim::Mode::Parallel, MovePause);
    ZubScrollerTransition& transition =
        *entryFor(transitions, *data.Transition, &TransitionEntry::kind).transition;
    // Only newcomers get the transition, judged by what the zone holds now. If it holds A and is
    // to hold A and B, B is brought in by the transition and the refresh then arranges both.
    for (const Handle<Object>& card : objects)
        if (std::ranges::count(zone->elements(), card) == 0) transition.Apply(card, arrivals);
    return Animations::Concat(arrivals, refresh);
}

// Value is the new total and Change the number that flies up: HealthDamage with Value 17 and
// Change 3 sets the avatar to 17 and shows "3".
void This::SetPlayerVar(const PlayerVarAnimation& change) {
    PlayerView& player = change.Player == PlayerIdx::Local ? *localPlayerView : *oppPlayerView;
    if (change.UiVar == PlayerUiVar::Gold) return player.SetGold(change.Value);
    player.avatarView->SetHealth(change.Value);
    const std::string text = std::to_string(change.Change);
    const Handle<Object> portrait = player.avatarView->avatar->Owner();
    // What is neither Gold nor HealthDamage is shown as healing below.
    if (change.UiVar == PlayerUiVar::HealthDamage) return ShowEffect(EffectOn("", portrait, text));
    // The heal animation is one shared object, so target and text are set right before CreateAnim,
    // as in EffectOn.
    effects->healAnim->SetTargetParameter(portrait);
    effects->healAnim->SetStringValueParameter(text);
    ShowEffect(effects->healAnim->CreateAnim());
}

// Turns the cards together in one entry of the queue, which Animate adds after the refreshes, so
// cards arrive first and turn then. Cards without a rotation are left out.
void This::SetCardRotations(const std::map<BbCardRef, BbCardSettings>& settings) {
    std::vector<AnimPtr> turns;
    for (const auto& [card, change] : settings)
        if (change.Rotation) turns.push_back(GetBattleboardCard(card).SetRotation(*change.Rotation));
    animController->Add(Animations::Parallel(std::move(turns)));
}

// --- Waits ---

void This::WaitForAnimation(Action callback) {
    animController->WaitForAnimations(std::move(callback));
}

// Goes by time alone and does not look at the queue, unlike WaitForAnimation.
void This::WaitForSeconds(float timeToWait, Action callback) {
    Schedule(timeToWait, std::move(callback));
}

} // namespace quelt
