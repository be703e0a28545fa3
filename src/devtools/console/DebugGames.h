#pragma once

namespace quelt {

class Nav2Screen;

// Games in which a developer watches the computer decide, with 30 random cards for each side. They are saved
// apart from the player's own.
struct DebugGames {
    static constexpr const char* Key = "lastdebugvsaigame";

    static void StartNew(Nav2Screen& screen);
    // The saved one, without its last moves; a new one when there is none.
    static void Resume(Nav2Screen& screen, int movesToTakeBack);
};

} // namespace quelt
