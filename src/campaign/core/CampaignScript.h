#pragma once

#include "campaign/core/CampaignState.h"
#include "engine/Enums.h"

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {
class LuaScript;
}

namespace QueltCampaignCore {

// What a campaign holds at one level.
struct CampaignStep {
    virtual ~CampaignStep() = default;
};

// Follows the last mission.
struct CampaignStepWon : CampaignStep {};

// A battle against the computer, with its story.
struct CampaignStepEncounter : CampaignStep {
    using CardsInPlay = std::vector<std::pair<std::string, QueltServerCore::CardLocation>>;

    // "6:The Drowned Mill"
    std::string Name;
    // Of the scene behind the mission.
    std::string Image;
    std::string Writeup, Narration, CompleteNote, Tip;
    // The card that the player gets for a victory.
    std::string CardUpgrade;
    int PlayerHealth = 0;
    std::vector<DeckStruct> PlayerDecks;
    QueltServerCore::DeckOptions AiDeck;
    CardsInPlay AiInPlay;
    std::string AiName;
    int AiHealth = 0;
    std::string AiAvatar, AiPlaymat;
};

using CampaignStepPtr = std::shared_ptr<const CampaignStep>;

// A campaign is a Lua script: the text resource "Campaign/" and the campaign's id. docs/cards.md tells what
// it holds. All operations pass on what fails in it.
class CampaignScript {
public:
    // With the functions of "Campaign/Missions" before it.
    static CampaignScript Of(const std::string& campaignId, QueltServerCore::IXmlLoader& loader);
    explicit CampaignScript(std::string_view text);

    // What scripts shuffle and choose with, whichever campaign is open.
    static inline int RandomSeed = 0;

    CampaignState InitCampaign();
    CampaignStepPtr NextStep(int level);
    DeckStruct GetRewards(int level);
    int StepsCount();
    bool CanEdit();

private:
    std::shared_ptr<platform::LuaScript> script;
};

} // namespace QueltCampaignCore
