#pragma once

#include "board/StartBattleboardDetails.h"

namespace quelt {

// The way to the board for games on this device.
struct BattleboardStartPoint {
    static constexpr const char* BoardLevel = "PlayScreen";

    static void PushBoard(StartBattleboardDetails details);
};

} // namespace quelt
