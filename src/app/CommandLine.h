#pragma once

#include <span>
#include <string>

namespace quelt {

// What the program was asked to do when it was started.
struct CommandLine {
    // Of the text resources in "scenes/".
    std::string Scene = "Start";
    // Draw without a display.
    bool IsOffscreen = false;
    // The picture file to write after the last frame; empty for none.
    std::string Screenshot;
    // The program ends after this many frames; 0 leaves that to the player.
    int Frames = 0;
    int Width = 1280;
    int Height = 720;
    // Somebody has asked for this size, or wants a picture. Else the window follows the display and the
    // player's settings.
    bool IsSizeFixed = false;
    bool WantsHelp = false;

    // Throws an ArgumentError that tells the player what is wrong.
    static CommandLine Parse(std::span<const char* const> arguments);
    static const char* Help();
};

} // namespace quelt
