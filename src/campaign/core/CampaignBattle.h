#pragma once

#include "campaign/core/CampaignScript.h"
#include "engine/Scenario.h"
#include "gamecontrol/saves/LocalGame.h"

namespace QueltCampaignCore {

// The battle of a mission, ready to begin. The same state always deals the same cards.
struct CampaignBattle {
    // The person at the device begins.
    CampaignBattle(const CampaignState& state, const CampaignStepEncounter& mission,
                   const quelt::LocalGame::Person& person);

    // For computer players on both sides.
    QueltServerCore::Scenario AsScenario() const;

    quelt::AiSaveGame Game;
    quelt::LocalGame::Players Players;
    // What the enemy has on the table from the start.
    QueltServerCore::BoardSetup Board;
};

} // namespace QueltCampaignCore
