#pragma once

#include "engine/ActionCard.h"
#include "engine/GamePhase.h"

#include <string>
#include <string_view>
#include <vector>

namespace QueltServerCore {

class GameContext;
class IXmlLoader;

// The current phase as the board and the computer players see it.
struct PhaseInfo {
    PhaseInfo() = default;
    PhaseInfo(const GameContext& context, bool fast);

    GamePhaseEnum Phase = GamePhaseEnum::Cur_MainPhase;
    std::vector<ActionCard> ActionCards; // what the initiative player may do
    int InitiativePlayerId = 0;          // the resolving player while prompts wait
    int CurrentPlayerId = 0;
    bool ResolvingTriggers = false;
    int ResolvingTriggersPlayerId = -1;
    std::vector<std::string> Warnings;
    NextPhaseInfo NextPhase;

    int ActingPlayerId() const { return ResolvingTriggers ? ResolvingTriggersPlayerId : InitiativePlayerId; }
    // Whether anything that can be done now costs gold.
    bool CanSpendGold() const;
    bool EndTurn() const { return NextPhase.Endturn; }
    // The two texts on the pass button for the player who looks at it.
    std::string GetNextPhaseButtonText(int localPlayerId) const;
    std::string GetNextPhaseText(int localPlayerId) const;
    std::string PlayerNaming(int localPlayerId) const;
    // Whether both would show the same.
    bool Equals(const PhaseInfo& other) const;
    std::string ToString() const;
};

// The display texts of the phases, read once from a text resource.
class PhaseDescription {
public:
    // The text for the name of a phase; the key itself, with a warning in the log, when there is none.
    static std::string GetPhaseDescription(std::string_view key, IXmlLoader& loader);
    static void InitPhasesDescriptions(IXmlLoader& loader);
};

struct GamePhaseExtensions {
    static std::string PlayerNaming(int localPlayerId, int phasePlayerId);
    static std::string GetDescription(GamePhaseEnum phase, int viewPlayerId, int phasePlayerId);
};

} // namespace QueltServerCore
