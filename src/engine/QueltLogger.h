#pragma once

#include "engine/effects/EffectInput.h"
#include "engine/LoggerItem.h"

#include <string>
#include <string_view>
#include <vector>

namespace QueltServerCore {

class GameMove;
class GameState;
struct PlayCardMove;
struct ViewAction;

// Writes the battle log: the lines that players read beside the board, in rich text with links on card names.
class QueltLogger {
public:
    static std::string CreateCardLink(std::string_view cardName);
    static std::string GetTargetName(const GameState& state, const EffectTarget& target);
    static std::string GetTargetNames(const GameState& state, const std::vector<EffectTarget>& targets,
                                      std::string_view noTargetFormat, std::string_view format);
    static std::string FormatInput(const GameState& state, const PlayCardMove& move,
                                   const EffectInput* input);
    // Joined by commas without blanks.
    static std::string JoinString(const std::vector<std::string>& texts);

    // The line of a move, from the state before it; may be empty.
    static LoggerItem GenerateLog(const GameState& state, const GameMove& move);
    // The lines of something the move made happen, from the state after it.
    static std::vector<LoggerItem> GenerateLog(const GameState& state, const ViewAction& action);
};

} // namespace QueltServerCore
