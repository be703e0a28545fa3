#pragma once

#include "campaign/missions/CampaignMission.h"
#include "campaign/missions/ITutorialCampaignPrebattleView.h"
#include "platform/ui/ControlLock.h"
#include "shell/bundles/AssetBundleCache.h"

namespace platform {
class CanvasGroup;
} // namespace platform

namespace quelt {

class CampaignNarrator;
class InfoPopupV2TMP;
class Nav2Screen;

// The screen on which a mission is read and begun, and on which its victory is told.
class CampaignPrebattleView : public platform::Component, public ITutorialCampaignPrebattleView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Nav2Screen> screen;
    // Covers everything while the screen changes.
    platform::Handle<platform::CanvasGroup> inactiveCG;
    platform::Handle<platform::Button> tipsButton;
    platform::Handle<InfoPopupV2TMP> infoPopup;
    platform::Handle<CampaignMissionsSliderPage> _missionsSliderPage;
    platform::Handle<CampaignMissionsHolder> missionsHolder;

    // One of the two is called, when the pictures are there or have failed.
    void PrepareAssets(CampaignNarrator& narrator, std::function<void()> onLoaded,
                       std::function<void()> onError);
    void ShowCurrentTip();

    void ShowLoss() override;
    void ShowWin(Action onOpen, std::string story) override;
    void ShowMission(const Infos& infos, Action startBattle, Action prev, Action next) override;
    void ShowPopup(std::string text) override;
    void UpgradeCard(std::string cardId, Action callback) override;
    void ShowNextMission(Action onClick, std::string buttonText, std::string headerText,
                         std::string popupText, std::string cutsceneName, int missionNumber) override;
    void PushBattleBoard(Action start) override { HideDescription(std::move(start)); }
    void SyncCampaign() override;

protected:
    void OnWake() override;

private:
    zub::Routine PrepareImageCache(std::function<void()> onLoaded, std::function<void()> onError);
    // Nothing can be used any more from the moment in which the cover begins to come.
    void HideDescription(Action then);
    void Uncover();
    void ClearScreen();

    platform::Handle<CampaignNarrator> campaignNarrator;
    std::string currentTip;
    BundleCachePtr imageCache;
    platform::ControlLock lock_;
};

} // namespace quelt
