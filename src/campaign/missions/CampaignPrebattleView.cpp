/*
 * Shows what the campaign controller asks for: a mission with its neighbours, a won mission, the
 * end of the campaign, popups and rewards. A new page first clears the old one and silences the
 * narrator, then fills the cards, starts the reading and lifts the cover once the middle scene is
 * there. On the way out it is the other way round: the cover comes first, and the next step runs
 * when it is closed. PrepareAssets must come before any page, as it supplies the narrator that
 * they use.
 */
#include "campaign/missions/CampaignPrebattleView.h"

#include "campaign/missions/CampaignEnds.h"
#include "campaign/missions/CampaignNarrator.h"
#include "campaign/missions/CampaignSynchronizator.h"
#include "foundation/Text.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Button.h"
#include "screens/rewards/RewardsScreen.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2TMP.h"
#include "shell/widgets/QueltStringsProcessor.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

using This = CampaignPrebattleView;

constexpr float NarratorDelayForMission = 0.75f;
constexpr float NarratorDelayForNextMission = 0;

const zub::Member members[] = {
    Required(Field<&This::tipsButton>("tipsButton")),
    Required(Field<&This::infoPopup>("infoPopup")),
    Required(Field<&This::_missionsSliderPage>("_missionsSliderPage")),
    Required(Field<&This::missionsHolder>("missionsHolder")),
    platform::Operation<&This::ShowCurrentTip>("ShowCurrentTip"),
};

CampaignMissionData dataOf(const CampaignStepInfo& info) {
    const std::vector<std::string_view> name = zub::Split(info.Name, ':');
    CampaignMissionData mission;
    // The name carries number and title in one string: "3:The Bridge" gives the number "3" and the
    // name "The Bridge". Without a colon the whole string becomes the number and the name stays
    // empty.
    mission.Number = name[0];
    mission.Name = name.size() > 1 ? name[1] : "";
    mission.SmallDescription = info.Writeup;
    mission.LargeDescription = info.Narration;
    mission.CutScenePrefab = CampaignScreen::CutScene(info.Image);
    mission.IsLocked = info.IsLocked;
    return mission;
}

// An alert would lie over the card that the player has just won.
zub::Routine tellAfterRewards(CampaignSynchronizator::Callback tell, bool isSuccess, std::string message) {
    // At least one frame passes before the first look, so that a rewards screen opened in the same
    // frame is noticed. The parameters are taken by value because the routine goes on after its
    // caller has returned.
    do co_await zub::NextFrame();
    while (RewardsScreenStarter::IsOpen());
    tell(isSuccess, message);
}

} // namespace

const zub::MemberTable This::Members{"CampaignPrebattleView", &CampaignScreen::Members, members};

void This::PrepareAssets(CampaignNarrator& narrator, Action onLoaded, Action onError) {
    campaignNarrator = narrator;
    CampaignScreen::PrepareAssets(std::move(onLoaded), std::move(onError));
}

void This::ClearScreen() {
    _missionsSliderPage->Clear();
    missionsHolder->center->Clear();
    campaignNarrator->ClearQueue();
}

void This::ShowCurrentTip() {
    infoPopup->Show({.header = "Tip", .text = currentTip, .button1Text = "Thanks"});
}

void This::ShowLoss() {
    HideDescription([this] { LossScreenStart::Open(*screen); });
}

void This::ShowWin(Action onOpen, std::string story) {
    WinScreenStart::Open(*screen, std::move(onOpen), std::move(story));
}

void This::ShowMission(const Infos& infos, Action startBattle, Action prev, Action next) {
    ClearScreen();
    // The middle entry must be present, as it is read here without a check; its neighbours may be
    // missing at either end of the row.
    currentTip = QueltStringsProcessor::TextIconsMatcher(infos[1]->Tip);
    tipsButton->Owner().SetActive(!currentTip.empty());

    CampaignMissionsSliderData page{{}, std::move(prev), std::move(next)};
    for (std::size_t slot = 0; slot < infos.size(); ++slot)
        if (infos[slot]) page.Infos[slot] = dataOf(*infos[slot]);
    // The reading stops before the battle is started, so that no queued part is spoken into it.
    page.Infos[1]->OnBeginClick = [this, startBattle = std::move(startBattle)] {
        campaignNarrator->ClearQueue();
        if (startBattle) startBattle();
    };
    _missionsSliderPage->Setup(page);

    const int level = infos[1]->Level;
    // Play empties the queue and PlayInQueue adds to it, so the order matters: the other way round
    // the narration would be thrown away.
    campaignNarrator->Play(level, CampaignMissionPart::Writeup, NarratorDelayForMission);
    campaignNarrator->PlayInQueue(level, CampaignMissionPart::Narration, 0);
    // Asked only after the page is set up, when the center card knows its new scene. With a scene
    // already made, or with none, the cover lifts at once.
    missionsHolder->center->WhenSceneIsThere([this] { Uncover(); });
}

void This::ShowPopup(std::string text) {
    infoPopup->Show({.text = std::move(text), .button1Text = "OK"});
}

// The mission screen is started anew afterwards, and goes on from what the callback has stored.
void This::UpgradeCard(std::string cardId, Action callback) {
    RewardsScreenStarter::Open({{std::move(cardId), RewardItemType::Card, 1}}, 0, std::move(callback));
}

void This::ShowNextMission(Action onClick, std::string, std::string headerText, std::string popupText,
                           std::string cutsceneName, int missionNumber) {
    // Clearing switches off all three cards and both arrows. The setup below switches on only the
    // center card, so the won mission stands alone.
    ClearScreen();
    tipsButton->Owner().SetActive(false);
    missionsHolder->center->Setup(
        CampaignNextMissionData{CutScene(cutsceneName), std::move(headerText), std::move(popupText),
                                [this, onClick = std::move(onClick)] { HideDescription(onClick); }});
    // The number is passed in by the caller, since there is no mission info here to take it from.
    campaignNarrator->Play(missionNumber, CampaignMissionPart::CompleteNote, NarratorDelayForNextMission);
    missionsHolder->center->WhenSceneIsThere([this] { Uncover(); });
}

void This::SyncCampaign() {
    // It survives this screen.
    const platform::Handle<QueltNotificationsManager> manager = platform::Find<QueltNotificationsManager>();
    if (!manager) return;
    CampaignSynchronizator::Synchronize(
        *manager, CampaignSynchronizator::CurrentMission::Stays,
        [manager](bool isSuccess, const std::string& message) {
            // The routine runs on the manager and captures nothing of this view, so the message
            // can still be told when the screen has been left.
            manager->StartRoutine(
                tellAfterRewards(CampaignSynchronizator::TellIn(*manager), isSuccess, message));
        });
}

} // namespace quelt
