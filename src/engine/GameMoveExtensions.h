#pragma once

#include "engine/Damage.h"
#include "engine/effects/EffectInput.h"

#include <memory>
#include <string>
#include <string_view>

namespace QueltServerCore {

class GameMove;

// Moves and their parts as JSON records: a wire format shared with the game server and kept in saved games. A
// record within a record is a text that holds the inner record's JSON.
struct GameMoveExtensions {
    static std::string Serialize(const GameMove& move);
    // The empty text for none.
    static std::string Serialize(const EffectInput* input);
    static std::string Serialize(const EffectTarget& target);
    static std::string Serialize(const DamageAssignment& assignment);

    // Each throws an error for a text that is no such record.
    static std::unique_ptr<GameMove> Deserialize(std::string_view record);
    static EffectInputPtr ToEffectInput(std::string_view record);
    static EffectTarget ToEffectTarget(std::string_view record);
    static DamageAssignment ToDamageAssignment(std::string_view record);
};

// The texts of the enumeration values that records carry.
struct EnumExtensions {
    // The number of the value with this text, in whichever of the enumerations has it first: a text of
    // another enumeration is taken by its number. Throws a KeyNotFoundError.
    static int FromStringValue(std::string_view text);
};

} // namespace QueltServerCore
