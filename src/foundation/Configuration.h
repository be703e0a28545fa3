#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace zub {

// The values that belong to an installation and not to the program: addresses of servers, the message key. A
// value named "game-server" comes from the environment variable QUELT_GAME_SERVER, or else from the line
// "game-server = ..." of the configuration file. Nothing of it is ever written to the log.
class Configuration {
public:
    // Reads the file, in place of one read before; a missing file holds no values. Call it at the start,
    // before there are other threads.
    static void Load(const std::filesystem::path& file);

    // Empty when nothing is configured.
    static std::string Value(std::string_view name);
};

} // namespace zub
