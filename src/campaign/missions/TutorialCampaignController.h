#pragma once

#include "campaign/core/CampaignBattle.h"
#include "campaign/missions/ITutorialCampaignPrebattleView.h"
#include "cards/ValidationResults.h"
#include "platform/core/scene/Handle.h"

#include <memory>
#include <optional>
#include <string>

namespace quelt {

class ITutorialCampaignController {
public:
    virtual ~ITutorialCampaignController() = default;
    virtual void SetupPreBattleView(ITutorialCampaignPrebattleView& view) = 0;
};

// Leads the player through one campaign: from the mission to its battle and back. Whatever happens is stored
// at once, and read again for the next step: screens come and go meanwhile, the controller lives in the
// callbacks that they were given. Failures of the campaign's script are the caller's.
class TutorialCampaignController : public ITutorialCampaignController,
                                   public std::enable_shared_from_this<TutorialCampaignController> {
public:
    using CampaignState = QueltCampaignCore::CampaignState;
    using EndCallback = LocalGame::EndCallback;
    // Opens a battle on the board and tells its end.
    using StartBattle = std::function<void(const QueltCampaignCore::CampaignBattle&, EndCallback)>;

    TutorialCampaignController(std::shared_ptr<QueltCampaignCore::CampaignScript> script,
                               std::shared_ptr<QueltCampaignCore::ICampaignStorage> storage, std::string id,
                               StartBattle startBattle = OnBoard);

    void SetupPreBattleView(ITutorialCampaignPrebattleView& view) override;

    // Begins a new campaign where there is none, or none that can be read.
    CampaignState State();
    // Without a level the current mission. None where the campaign has no such level.
    CampaignStepInfo GetInfo();
    std::optional<CampaignStepInfo> GetInfo(int level);
    void ShowMission();
    void SetCurrentLevel(int level);
    void ToBattle();
    static QueltServerCore::ValidationResults ValidateDeck(const QueltServerCore::Deck& deck);
    // The player goes on after a victory.
    void Win();
    // After a defeat.
    void Reset();

private:
    using Action = ITutorialCampaignPrebattleView::Action;
    using Encounter = QueltCampaignCore::CampaignStepEncounter;

    static void OnBoard(const QueltCampaignCore::CampaignBattle& battle, EndCallback onEnd);
    void Save(const CampaignState& state) { _storage->Save(_id, state); }
    QueltCampaignCore::CampaignStepPtr StepAt(const CampaignState& state, int level);
    std::shared_ptr<const Encounter> EncounterAt(const CampaignState& state, int level);
    void ShowMissions(const CampaignState& state);
    void ShowVictory(const CampaignState& state);
    void EndBattle(const std::string& mission, int winnerId);
    // What outlives the screen must hold the controller.
    Action Later(void (TutorialCampaignController::*operation)());
    Action GoTo(int level);

    std::shared_ptr<QueltCampaignCore::CampaignScript> _script;
    std::shared_ptr<QueltCampaignCore::ICampaignStorage> _storage;
    std::string _id;
    StartBattle startBattle_;
    platform::Handle<ITutorialCampaignPrebattleView> _preBattleView;
};

} // namespace quelt
