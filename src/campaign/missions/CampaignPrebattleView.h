/*
 * Declares the view through which the campaign controller shows missions, victories and defeats.
 * It joins the cover and the cutscenes of its base screen with the slider page, the narrator and
 * the popup. PrepareAssets is called first and stores the narrator; the Show methods then replace
 * one another's contents on the same cards.
 */
#pragma once

#include "campaign/missions/CampaignMission.h"
#include "campaign/missions/CampaignScreen.h"
#include "campaign/missions/ITutorialCampaignPrebattleView.h"

namespace quelt {

class CampaignNarrator;
class InfoPopupV2TMP;

// The screen on which a mission is read and begun, and on which its victory is told.
class CampaignPrebattleView : public CampaignScreen, public ITutorialCampaignPrebattleView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Action = ITutorialCampaignPrebattleView::Action;

    platform::Handle<platform::Button> tipsButton;
    platform::Handle<InfoPopupV2TMP> infoPopup;
    platform::Handle<CampaignMissionsSliderPage> _missionsSliderPage;
    // The center card is used directly for a won mission and to learn when a scene is there.
    platform::Handle<CampaignMissionsHolder> missionsHolder;

    void PrepareAssets(CampaignNarrator& narrator, Action onLoaded, Action onError);
    void ShowCurrentTip();

    void ShowLoss() override;
    void ShowWin(Action onOpen, std::string story) override;
    void ShowMission(const Infos& infos, Action startBattle, Action prev, Action next) override;
    void ShowPopup(std::string text) override;
    void UpgradeCard(std::string cardId, Action callback) override;
    void ShowNextMission(Action onClick, std::string buttonText, std::string headerText,
                         std::string popupText, std::string cutsceneName, int missionNumber) override;
    // The battle starts only when the cover has closed completely.
    void PushBattleBoard(Action start) override { HideDescription(std::move(start)); }
    void SyncCampaign() override;

private:
    void ClearScreen();

    platform::Handle<CampaignNarrator> campaignNarrator;
    // Set anew with each mission; when it is empty the tips button is hidden.
    std::string currentTip;
};

} // namespace quelt
