/*
 * Shows three mission cards side by side and slides between them. The page fills the cards of the
 * holder and gives the arrow buttons their actions; a click locks the controls, lets the holder
 * slide by one step and only then runs the action. A card loads its cutscene in the background and
 * until then keeps the wanted name, whether it should play, and one callback to tell. After a
 * slide the holder swaps its handles, so left, center and right name places and not fixed cards.
 */
#include "campaign/missions/CampaignMission.h"

#include "campaign/cutscenes/CutsceneController.h"
#include "campaign/cutscenes/CutscenePictures.h"
#include "campaign/missions/DescriptionPanel.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/RectTransform.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextMesh.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Handle;
using platform::Object;
using platform::Required;
using zub::Field;

namespace {

using Holder = CampaignMissionsHolder;
using Page = CampaignMissionsSliderPage;

const zub::Member missionMembers[] = {
    Required(Field<&CampaignMission::cutCseneRoot>("cutCseneRoot")),
    Required(Field<&CampaignMission::missionNumberText>("missionNumberText")),
    Required(Field<&CampaignMission::numberCoin>("numberCoin")),
    Required(Field<&CampaignMission::missionNameText>("missionNameText")),
    Required(Field<&CampaignMission::descriptionPanel>("descriptionPanel")),
};
const zub::Member holderMembers[] = {
    Required(Field<&Holder::left>("left")),
    Required(Field<&Holder::center>("center")),
    Required(Field<&Holder::right>("right")),
    Field<&Holder::animationDuration>("animationDuration"),
};
const zub::Member buttonMembers[] = {
    Required(Field<&CampaignLockableButton::Button>("button")),
    Required(Field<&CampaignLockableButton::lockedGraphic>("lockedGraphic")),
    Required(Field<&CampaignLockableButton::unlockedGraphic>("unlockedGraphic")),
    Required(Field<&CampaignLockableButton::hintPopup>("hintPopup")),
    Field<&CampaignLockableButton::hint>("hint"),
};
const zub::Member pageMembers[] = {
    Required(Field<&Page::missions>("missions")),
    Required(Field<&Page::prevBtn>("prevBtn")),
    Required(Field<&Page::nextBtn>("nextBtn")),
};

} // namespace

const zub::MemberTable CampaignMission::Members{"CampaignMission", &Component::Members, missionMembers};
const zub::MemberTable Holder::Members{"CampaignMissionsHolder", &Component::Members, holderMembers};
const zub::MemberTable CampaignLockableButton::Members{"CampaignLockableButton", &Component::Members,
                                                       buttonMembers};
const zub::MemberTable Page::Members{"CampaignMissionsSliderPage", &Component::Members, pageMembers};

// The new name is stored before the read starts, because the answer is checked against it. Asking
// for the same name returns early, even while its scene is still being read: the first read will
// make it. Any other name gives up the old scene before the new one is read.
void CampaignMission::SetupAsset(const std::string& cutScenePrefab) {
    if (prefabName_ == cutScenePrefab) return;
    if (currentPrefab) currentPrefab->Destroy();
    prefabName_ = cutScenePrefab;
    currentPrefab = {};
    cutsceneController = {};
    if (cutScenePrefab.empty()) return TellScene();
    ReadCutscene(cutScenePrefab, WhileAlive(), [this, cutScenePrefab] {
        // Answers can come late. If A, B and A are asked for in turn, the answer for B no longer
        // fits the name and is dropped, and of the two for A the second finds a scene already
        // made.
        if (prefabName_ == cutScenePrefab && !currentPrefab) MakeScene();
    });
}

void CampaignMission::MakeScene() {
    currentPrefab = platform::Copy(platform::Template::Need(prefabName_), cutCseneRoot);
    cutsceneController = currentPrefab->Get<CutsceneController>();
    // StartCutsceneAnim may have been called while the scene was still being read; the flag
    // carries that wish over to here.
    if (isPlaying_) StartCutsceneAnim();
    TellScene();
}

void CampaignMission::WhenSceneIsThere(std::function<void()> then) {
    // There is room for one callback: a later call replaces one still waiting. Call this after the
    // card is set up, or it answers for the former scene.
    whenThere_ = std::move(then);
    if (currentPrefab || prefabName_.empty()) TellScene();
}

void CampaignMission::TellScene() {
    // The callback is taken out before it runs, so it is called once and may itself register the
    // next one.
    if (const auto then = std::exchange(whenThere_, {})) then();
}

void CampaignMission::ShowNumber(const std::string& number) {
    missionNumberText->SetText(number);
    numberCoin->SetActive(!number.empty());
}

void CampaignMission::SetupMission(const CampaignMissionData& mission) {
    SetupAsset(mission.CutScenePrefab);
    ShowNumber(mission.Number);
    missionNameText->SetText(mission.Name);
    descriptionPanel->SetupPreviewMissionState(mission.SmallDescription, mission.LargeDescription,
                                               mission.OnBeginClick);
}

void CampaignMission::Setup(const CampaignNextMissionData& mission) {
    SetupAsset(mission.CutScenePrefab);
    ShowNumber("");
    missionNameText->SetText(mission.Header);
    descriptionPanel->SetupNextMissionState(mission.Description, mission.OnClickNext);
    Owner().SetActive(true);
    StartCutsceneAnim();
}

void CampaignMission::StartCutsceneAnim() {
    isPlaying_ = true;
    if (cutsceneController) cutsceneController->StartAnim();
}

void CampaignMission::ResetCutsceneAnim() {
    isPlaying_ = false;
    if (cutsceneController) cutsceneController->ResetState();
}

CampaignMission& Holder::operator[](Positions position) const {
    return *All()[static_cast<std::size_t>(position)];
}

void Holder::PlaceMissions() {
    // With a box 1000 wide and the offset of 2 a step is 1002, so slots 0, 1 and 2 stand at -1002,
    // 0 and 1002.
    missionWidth = Box().Size().x + MISSION_X_OFFSET;
    for (std::size_t slot = 0; slot < 3; ++slot)
        All()[slot]->Owner().Box().SetAnchoredPosition({(static_cast<float>(slot) - 1) * missionWidth, 0});
}

void Holder::OnFrame() {
    // The stored step shows whether the box has changed since the cards were placed. During a
    // slide they are left to the tween; PlaceMissions at its end takes the new width.
    if (currentTween.IsDone() && missionWidth != Box().Size().x + MISSION_X_OFFSET) PlaceMissions();
}

void Holder::Move(bool toLeftSide, std::function<void()> onEnd) {
    // A call during a slide is dropped together with its onEnd, so nobody may rely on onEnd after
    // a second call.
    if (!currentTween.IsDone()) return;
    platform::Sequence slide;
    for (const Handle<CampaignMission>& mission : All()) {
        Object& card = mission->Owner();
        const float x = card.Box().AnchoredPosition().x + (toLeftSide ? -missionWidth : missionWidth);
        slide.Join(platform::MoveAnchored(card, {x, 0}), animationDuration,
                   {.Ease = platform::Ease::InOutCubic});
    }
    currentTween = slide.Start({.OnEnd = [this, toLeftSide, onEnd = std::move(onEnd)] {
        // The tuple copies the handles before any is assigned. To the left side, the old center
        // becomes left, the old right becomes center, and the old left wraps round to the right,
        // where PlaceMissions puts it. That card holds its former mission until it is set up
        // again.
        if (toLeftSide)
            std::tie(left, center, right) = std::tuple(center, right, left);
        else
            std::tie(left, center, right) = std::tuple(right, left, center);
        PlaceMissions();
        if (onEnd) onEnd();
    }});
}

void CampaignLockableButton::ShowGraphic(bool isLocked) {
    lockedGraphic->Owner().SetActive(isLocked);
    unlockedGraphic->Owner().SetActive(!isLocked);
}

void CampaignLockableButton::Setup(std::function<void()> onClick) {
    ShowGraphic(false);
    FlexEvents::SetAction(Button->OnClick, std::move(onClick));
}

void CampaignLockableButton::SetupLock() {
    ShowGraphic(true);
    FlexEvents::SetAction(Button->OnClick, [this] { hintPopup->Show(Owner(), hint); });
}

void Page::Setup(const CampaignMissionsSliderData& data) {
    SwitchAllControlsInteractability(false);
    const auto cards = missions->All();
    for (const std::size_t slot : {1, 0, 2}) { // what is seen comes first
        if (data.Infos[slot]) cards[slot]->SetupMission(*data.Infos[slot]);
        cards[slot]->Owner().SetActive(true);
    }
    missions->left->ResetCutsceneAnim();
    missions->right->ResetCutsceneAnim();
    missions->center->StartCutsceneAnim();
    const auto isLocked = [](const auto& mission) { return mission && mission->IsLocked; };
    SetupButton(*prevBtn, data.OnPrevClick, true, isLocked(data.Infos[0]));
    SetupButton(*nextBtn, data.OnNextClick, false, isLocked(data.Infos[2]));
    SwitchAllControlsInteractability(true);
}

void Page::SetupButton(CampaignLockableButton& button, const std::function<void()>& action, bool isLeft,
                       bool isLocked) {
    // Without an action the button disappears. A locked neighbour that has an action keeps its
    // button, but a click shows the hint and the action is not run.
    button.Owner().SetActive(static_cast<bool>(action));
    if (isLocked) return button.SetupLock();
    button.Setup([this, action, isLeft] {
        SwitchAllControlsInteractability(false);
        // Nor can a mission be begun that is on its way out.
        slideLock_ = missions->Owner().GetOrAdd<platform::CanvasGroup>()->Lock();
        for (const Handle<CampaignMission>& mission : missions->All()) mission->ResetCutsceneAnim();
        missions->Move(!isLeft, [this, action] {
            slideLock_ = {};
            // The buttons are still off while the action runs, so that no click falls between the
            // slide and the new contents.
            action();
            SwitchAllControlsInteractability(true);
        });
    });
}

void Page::SwitchAllControlsInteractability(bool isInteractable) {
    prevBtn->Button->SetInteractable(isInteractable);
    nextBtn->Button->SetInteractable(isInteractable);
}

void Page::Clear() {
    for (const Handle<CampaignMission>& mission : missions->All()) mission->Owner().SetActive(false);
    prevBtn->Owner().SetActive(false);
    nextBtn->Owner().SetActive(false);
}

} // namespace quelt
