#include "Missions.h"

#include "campaign/core/CampaignBattle.h"
#include "foundation/Errors.h"
#include "Options.h"

using namespace QueltCampaignCore;
using QueltServerCore::Scenario;

std::vector<Scenario> Battles(const Options& options, QueltServerCore::IXmlLoader& loader) {
    CampaignScript script = CampaignScript::Of(options.Campaign, loader);
    CampaignState state = script.InitCampaign().SetCurrentLevel(options.Mission);
    std::vector<Scenario> battles;
    for (int game = 0; game < options.Games; ++game) {
        CampaignScript::RandomSeed = state.RandomSeed = options.Seed + game;
        const CampaignStepPtr step = script.NextStep(options.Mission);
        const auto* mission = dynamic_cast<const CampaignStepEncounter*>(step.get());
        if (!mission) throw zub::ArgumentError("there is no such mission");
        battles.push_back(CampaignBattle(state, *mission, {}).AsScenario());
    }
    return battles;
}
