#pragma once

#include "campaign/core/DeckGenerator.h"
#include "platform/core/LuaValue.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace platform {
class LuaScript;
}

// A second kind of campaign script, beside the one of missions (campaign/core/CampaignScript.h): a main loop
// decides what comes next.
//
//     campaign.Deck = EmptyDeck():Add(30, "Imp"):ToDeck()
//     campaign:SetInit(function() ... end)
//     campaign:SetMainLoop(function(loop)
//         return loop:Encounter{
//             name = "The Den",
//             init = function(start) start.AiHealth = 20 start.AiDeck = ... end,
//             result = function(result)
//                 return result.IsWin and result:CardReward(1, "wolf") or result:Empty()
//             end}
//     end)
namespace quelt::campaign2 {

using ScriptFunction = std::optional<platform::LuaFunction>;

// How an encounter begins.
struct EncounterStart {
    int AiHealth = 30;
    std::optional<QueltServerCore::Deck> AiDeck;
};

// What the player gets for an encounter.
struct EncounterResult {
    virtual ~EncounterResult() = default;
};
struct EncounterEmptyResult : EncounterResult {};
struct EncounterCardReward : EncounterResult {
    EncounterCardReward(int count, std::string card) : Count(count), Card(std::move(card)) {}
    int Count;
    std::string Card;
};

struct EncounterResultScript {
    bool IsWin = false;
};

struct EncounterScript {
    std::string Name;
    ScriptFunction InitFunc, ResultFunc;

    EncounterStart Start() const;
    // Null when the script gives nothing.
    std::shared_ptr<const EncounterResult> GetResult(bool win) const;
};

// What the main loop gives.
struct LoopReturn {
    virtual ~LoopReturn() = default;
};
struct LoopEncounter : LoopReturn {
    EncounterScript Script;
};

struct LoopScript {};

// The script's "campaign". What fails in the script reaches the caller.
class CampaignScript {
public:
    static std::unique_ptr<CampaignScript> Load(std::string_view text, DeckGenerator::Cards cards);
    ~CampaignScript();
    CampaignScript(const CampaignScript&) = delete;
    CampaignScript& operator=(const CampaignScript&) = delete;

    QueltServerCore::Deck Deck;

    void SetInit(platform::LuaFunction init) { init_ = std::move(init); }
    void SetMainLoop(platform::LuaFunction mainLoop) { mainLoop_ = std::move(mainLoop); }

    void Init() const;
    // Null when the script gives nothing.
    std::shared_ptr<const LoopReturn> RunMainLoop() const;

private:
    CampaignScript();

    std::unique_ptr<platform::LuaScript> script_;
    ScriptFunction init_, mainLoop_;
};

} // namespace quelt::campaign2
