#pragma once

#include "campaign/tutorial/view/BbUiAllScreen.h"
#include "cards/CardDatabaseV2.h"
#include "platform/core/scene/Component.h"
#include "shell/bundles/ImageCache.h"
#include "uikit/anim/IZubAnim.h"

#include <optional>

namespace platform {
class CanvasGroup;
} // namespace platform

namespace quelt {

class AnimationPace;
class BattleboardCard;
class BattleboardEffects;
class CameraPositionManager;
class CameraShake;
class CardConstructorPortable;
class DragController;
class DragInfo;
class GameEndPanel;
class GuidedWay;
class PhasesInformerPanel;
class PlayerView;
class TutorialUi;
class ZubAnimController;
class ZubBaseScroller;
class ZubScrollerTransition;
class ZubSoundAnim;

// Where cards of a place lie.
struct ScrollerEntry : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    BbScroller place = BbScroller::Null;
    platform::Handle<ZubBaseScroller> scroller;
};

struct TransitionEntry : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    CardMoveTransition kind = CardMoveTransition::DrawTransition;
    platform::Handle<ZubScrollerTransition> transition;
};

struct SoundEntry : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string id;
    platform::Handle<ZubSoundAnim> sound;
};

// The table on which tutorials are played. It looks like that of a game, but no game stands behind it: it
// shows what the steps of a tutorial tell it. Much of that is seen at once, the rest in its turn in the
// queue; so a step that wants both in order waits for the queue.
class TutorialBbView : public platform::Component, public IBbView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // --- Set in the scene ---
    platform::Handle<PlayerView> localPlayerView, oppPlayerView;
    platform::Handle<TutorialUi> ui;
    platform::Handle<GameEndPanel> victoryView;
    platform::Handle<CardConstructorPortable> cardConstructor;
    platform::Handle<CameraShake> cameraShake;
    platform::Handle<CameraPositionManager> cameraAnimator;
    platform::Handle<platform::Object> cardPrefab;
    platform::Handle<BattleboardEffects> effects;
    platform::Handle<AnimationPace> motions;
    std::vector<ScrollerEntry> scrollers;
    std::vector<TransitionEntry> transitions;
    std::vector<SoundEntry> sounds;
    platform::Handle<DragController> dragController;
    platform::Handle<DragInfo> attackDropZone, inPlayDropZone;
    // From a card that is to be dragged to its goal.
    platform::Handle<GuidedWay> dragWay;
    // Stands where a champion will lie.
    platform::Handle<platform::Object> nextSlot;
    platform::Handle<ZubAnimController> animController;
    platform::Handle<platform::CanvasGroup> fadeCanvasGroup;
    // Both belong to the panel of phases.
    platform::Handle<PhasesInformerPanel> phasesPanel;
    platform::Handle<PhaseInformerView> phaseView;
    platform::Handle<platform::Object> sidePanelButtonHolder, sidePanelButtonPrefab;

    // Without them the board does without pictures.
    void SetCardImages(ImageCachePtr images) { images_ = std::move(images); }
    void SetLoadAvatarImageAction(std::function<platform::TexturePtr(const std::string&)> load);
    // The cover over everything.
    void StartLoading();
    void FinishLoading();

    void Init(const InitBattleboard& start) override;
    BbCardRef CreateEvent(const std::string& texture) override;
    BbCardRef CreateChampion(const std::string& texture, int offense, int defense) override;
    BbCardRef CloneCard(BbCardRef card) override;
    BbCards GetCards(BbScroller scroller) const override;
    const BbCards& AllCards() const override { return allCards_; }
    void Animate(const BbUiAnimation& animation) override;
    void WaitForAnimation(Action callback) override;
    void WaitForSeconds(float timeToWait, Action callback) override;
    void SetScreen(const BbUiAllScreen& screen) override;
    void ClearOfPreviousStep() override;

    // The counters on all cards. Tutorials take them away card by card.
    void HideAllTutorialEffects();

    static BattleboardCard& GetBattleboardCard(const BbCardRef& card);

private:
    using Objects = std::vector<platform::Handle<platform::Object>>;

    ZubBaseScroller& Zone(BbScroller place) const;
    BbCardRef MakeCard(const std::string& id);
    void InitPlayer(PlayerView& view, const InitPlayer& player) const;

    // --- Parts of Animate ---
    void ShowEffect(AnimPtr effect);
    zub::Routine PlayBeside(AnimPtr effect);
    AnimPtr EffectOn(const std::string& id, platform::Handle<platform::Object> target,
                     const std::string& text);
    void ChangeCard(BattleboardCard& card, const BbCardSettings& settings);
    void RefreshScrollers(const std::vector<RefreshScrollerData>& all);
    AnimPtr RefreshScroller(const RefreshScrollerData& data);
    void SetPlayerVar(const PlayerVarAnimation& change);
    void SetCardRotations(const std::map<BbCardRef, BbCardSettings>& settings);

    // --- Parts of SetScreen ---
    void ApplyScreen(const BbUiAllScreen& screen);
    void SetSideButtons(const std::vector<BbButton>& buttons);
    void SetCardInput(const BbCardRef& card, const std::optional<CardInputs>& inputs);
    void ShowWay(const BattleboardCard& card, const platform::Handle<platform::Object>& sheet,
                 BbCardDropZone goal);
    platform::Handle<DragInfo> GetDropZone(BbCardDropZone zone) const;
    void Open(const ZoomCardScreen& screen);
    void Open(const ZoomScrollerScreen& screen);
    void Open(const BanishScreen& screen);
    void Open(const InputTargetScreen& screen);
    void Open(TutorialInputChoice screen);
    void Open(const VictoryUiScreen& screen);
    Objects WhatMatters(const BbUiAllScreen& screen) const;
    Objects Fighters() const;

    BbCards allCards_;
    ImageCachePtr images_;
    std::function<platform::TexturePtr(const std::string&)> loadAvatarImage_;
    std::optional<QueltServerCore::CardDatabaseV2> cards_;
    // What the panel of phases shows.
    bool isMyTurn_ = true;
    GamePhasesEnum phase_ = GamePhasesEnum::Main;
    int nextCardId_ = 1;
};

} // namespace quelt
