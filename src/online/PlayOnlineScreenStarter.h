#pragma once

namespace quelt {

// The way to everything that is played online. Who is not signed in does that first.
struct PlayOnlineScreenStarter {
    // All games of the player, in place of so many screens.
    static void Open(int screensToPop);
    static void OpenOnlineGame(int gameId, int screensToPop);
};

} // namespace quelt
