#pragma once

#include "campaign/missions/CampaignScreen.h"
#include "campaign/missions/ITutorialCampaignPrebattleView.h"
#include "cards/DeckStruct.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Sprite.h"
#include "screens/deckbuilder/DeckBuilderStart.h"

#include <functional>
#include <string>
#include <vector>

namespace platform {
class RawImage;
}

namespace quelt {

class InfoPopupV2;
class MissionTab;

// The missions of a campaign as points on a map, with a marker that walks from one to the next. It can do
// what the campaign's controller asks of a view, and lets players choose and build their deck.
class CampaignPrebattleScreen : public CampaignScreen {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<InfoPopupV2> infoPopup;
    platform::Handle<platform::Object> CurrentMission; // the marker
    // One for each level in order, with a button and an image; a map may have more than a campaign needs.
    std::vector<platform::Handle<platform::Object>> MissionPoints;
    // Each from its point to the next.
    std::vector<platform::Handle<platform::Object>> Routes;
    platform::Handle<platform::RawImage> mapImage;
    platform::SpritePtr finalPointSprite;
    platform::Handle<MissionTab> missionTab;

    void LoadCutScene(const std::string& name);
    // The player may go back to all missions up to the present one.
    void ShowMap(const CampaignStepInfo& info, Action startBattle, const std::string& mapPath, int stepsCount,
                 const std::function<void(int level)>& switchMission);
    void SetCurrentMission(const CampaignStepInfo& info);
    // Comes from as many missions away as the info's offset tells.
    void MoveToNextPoint(const CampaignStepInfo& info, Action onMoved);
    void ShowNextMission(Action onClick, const std::string& header, const std::string& popupText,
                         const std::string& cutsceneName);
    void ShowPopup(std::string text);
    void PushBattleBoard(Action start) { HideDescription(std::move(start)); }
    void ShowLoss();
    void ShowWin();
    // The player comes back to the map afterwards.
    void ShowReward(const std::vector<std::string>& cardIds);
    void PushDeckbuilder(DeckBuilderStart::Pool pool, QueltServerCore::Deck deck,
                         DeckBuilderStart::Validator validator,
                         std::function<void(const QueltServerCore::Deck&)> save);
    void SelectDeck(std::vector<QueltCampaignCore::DeckStruct> decks,
                    std::function<void(QueltCampaignCore::DeckStruct)> selected);

private:
    void ClearBackdrop();
    void PlaceMarker(int level);
    void Pulse(platform::Sequence& sequence, Action then);

    platform::Tween markerTween;
};

} // namespace quelt
