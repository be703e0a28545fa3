#pragma once

namespace quelt {

// The time of motion that only adorns a screen. It goes on in steps too small to be seen as such, and slowly
// comes to rest when the player has been away for a minute: a screen left alone costs nothing.
class QuietTime {
public:
    // In seconds; the same for everything in a frame.
    static double Now();
    // The same for a sky with its stars and lamp, which is half the screen to paint: it takes fewer steps,
    // and the fewer the lower the quality that the player has chosen. At the lowest it rests.
    static double OfSky();
    // The player is there.
    static void Stir();
};

} // namespace quelt
