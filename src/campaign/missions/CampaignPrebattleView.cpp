#include "campaign/missions/CampaignPrebattleView.h"

#include "campaign/missions/CampaignEnds.h"
#include "campaign/missions/CampaignNarrator.h"
#include "campaign/missions/CampaignSynchronizator.h"
#include "foundation/Text.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/TextResources.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "screens/rewards/RewardsScreen.h"
#include "shell/bundles/BundlesFactory.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2TMP.h"
#include "shell/widgets/QueltStringsProcessor.h"

namespace quelt {

using platform::CanvasGroup;
using platform::Required;
using zub::Field;

namespace {

using This = CampaignPrebattleView;

constexpr float NarratorDelayForMission = 0.75f;
constexpr float NarratorDelayForNextMission = 0;
constexpr double coverSeconds = 0.5;

const zub::Member members[] = {
    Required(Field<&This::screen>("screen")),
    Required(Field<&This::inactiveCG>("inactiveCG")),
    Required(Field<&This::tipsButton>("tipsButton")),
    Required(Field<&This::infoPopup>("infoPopup")),
    Required(Field<&This::_missionsSliderPage>("_missionsSliderPage")),
    Required(Field<&This::missionsHolder>("missionsHolder")),
    platform::Operation<&This::ShowCurrentTip>("ShowCurrentTip"),
};

void fade(CanvasGroup& cover, float alpha, std::function<void()> then = {}) {
    platform::Tweens::Kill(cover);
    platform::Animate(platform::Change(cover, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, alpha),
                      coverSeconds, {.OnEnd = std::move(then)});
}

// A mission without a scene is shown all the same.
std::string cutScene(const std::string& image) {
    const std::string name = "cutscenes/" + image;
    return platform::SceneManager::Current().Texts().Exists("templates/" + name) ? name : "";
}

CampaignMissionData dataOf(const CampaignStepInfo& info) {
    const std::vector<std::string_view> name = zub::Split(info.Name, ':');
    CampaignMissionData mission;
    mission.Number = name[0];
    mission.Name = name.size() > 1 ? name[1] : "";
    mission.SmallDescription = info.Writeup;
    mission.LargeDescription = info.Narration;
    mission.CutScenePrefab = cutScene(info.Image);
    mission.IsLocked = info.IsLocked;
    return mission;
}

} // namespace

const zub::MemberTable This::Members{"CampaignPrebattleView", &Component::Members, members};

void This::OnWake() {
    inactiveCG->SetAlpha(1);
}

void This::PrepareAssets(CampaignNarrator& narrator, std::function<void()> onLoaded,
                         std::function<void()> onError) {
    campaignNarrator = narrator;
    StartRoutine(PrepareImageCache(std::move(onLoaded), [this, onError = std::move(onError)] {
        fade(*inactiveCG, 0);
        onError();
    }));
}

zub::Routine This::PrepareImageCache(std::function<void()> onLoaded, std::function<void()> onError) {
    imageCache = BundlesFactory::CreateStreamingAssetsCache(*this);
    const auto failed = [onError = std::move(onError)](const auto&...) { onError(); };
    zub::Routine preload =
        imageCache->PreloadBundlesAsync(*this, {}, failed, {BundleHelper::CAMPAIGNCUTSCENES_BUNDLE});
    co_await preload;
    onLoaded();
}

void This::HideDescription(Action then) {
    lock_ = screen->Owner().GetOrAdd<CanvasGroup>()->Lock();
    fade(*inactiveCG, 1, std::move(then));
}

void This::Uncover() {
    lock_ = {};
    fade(*inactiveCG, 0);
}

void This::ClearScreen() {
    _missionsSliderPage->Clear();
    missionsHolder->center->Clear();
    campaignNarrator->ClearQueue();
}

void This::ShowCurrentTip() {
    infoPopup->Show(currentTip, "Thanks", {}, "", {}, true, "Tip");
}

void This::ShowLoss() {
    HideDescription([this] { LossScreenStart::Open(*screen); });
}

void This::ShowWin(Action onOpen, std::string story) {
    WinScreenStart::Open(*screen, std::move(onOpen), std::move(story));
}

void This::ShowMission(const Infos& infos, Action startBattle, Action prev, Action next) {
    ClearScreen();
    currentTip = QueltStringsProcessor::TextIconsMatcher(infos[1]->Tip);
    tipsButton->Owner().SetActive(!currentTip.empty());

    CampaignMissionsSliderData page{{}, std::move(prev), std::move(next)};
    for (std::size_t slot = 0; slot < infos.size(); ++slot)
        if (infos[slot]) page.Infos[slot] = dataOf(*infos[slot]);
    page.Infos[1]->OnBeginClick = [this, startBattle = std::move(startBattle)] {
        campaignNarrator->ClearQueue();
        if (startBattle) startBattle();
    };
    _missionsSliderPage->Setup(page);

    const int level = infos[1]->Level;
    campaignNarrator->Play(level, CampaignMissionPart::Writeup, NarratorDelayForMission);
    campaignNarrator->PlayInQueue(level, CampaignMissionPart::Narration, 0);
    Uncover();
}

void This::ShowPopup(std::string text) {
    infoPopup->Show(std::move(text), "OK");
}

// The mission screen is started anew afterwards, and goes on from what the callback has stored.
void This::UpgradeCard(std::string cardId, Action callback) {
    RewardsScreenStarter::Open({{std::move(cardId), RewardItemType::Card, 1}}, 0, std::move(callback));
}

void This::ShowNextMission(Action onClick, std::string, std::string headerText, std::string popupText,
                           std::string cutsceneName, int missionNumber) {
    ClearScreen();
    tipsButton->Owner().SetActive(false);
    missionsHolder->center->Setup(
        CampaignNextMissionData{cutScene(cutsceneName), std::move(headerText), std::move(popupText),
                                [this, onClick = std::move(onClick)] { HideDescription(onClick); }});
    campaignNarrator->Play(missionNumber, CampaignMissionPart::CompleteNote, NarratorDelayForNextMission);
    Uncover();
}

void This::SyncCampaign() {
    // It survives this screen.
    const platform::Handle<QueltNotificationsManager> manager = platform::Find<QueltNotificationsManager>();
    if (!manager) return;
    CampaignSynchronizator::Synchronize(*manager, CampaignSynchronizator::CurrentMission::Stays,
                                        CampaignSynchronizator::TellIn(*manager));
}

} // namespace quelt
