// A small game server to try the game with. See docs/tools.md.

#include "GameStarter.h"
#include "StandIn.h"

#include <csignal>
#include <fmt/core.h>
#include <iostream>
#include <optional>

namespace {

// Options come in pairs of name and value, while everything after --game belongs to the other
// program.
constexpr const char* usage = "quelt-standin [--port N] [--data FILE]\n"
                              "quelt-standin --game PROGRAM [ARGUMENTS]\n";

// Steps over name and value together. An unknown name or a missing value gives nullopt: "--port
// 9000 --data" stops at i = 3, as argc is 4. Without arguments the defaults stand.
std::optional<standin::StandInOptions> optionsOf(int argc, char** argv) {
    standin::StandInOptions options{.Port = 8470};
    for (int i = 1; i < argc; i += 2) {
        const std::string name = argv[i];
        if (i + 1 == argc) return std::nullopt;
        if (name == "--port")
            options.Port = std::atoi(argv[i + 1]);
        else if (name == "--data")
            options.DataFile = argv[i + 1];
        else
            return std::nullopt;
    }
    return options;
}

std::string settingsFor(const StandIn& server) {
    const std::pair<const char*, std::string> settings[] = {
        {"GAME_SERVER", server.Url()},
        {"NOTIFICATION_SERVER", server.SocketUrl()},
        {"NETWORK_KEY", '"' + server.NetworkKey() + '"'},
        {"TELEMETRY", server.Url()},
        {"TELEMETRY_TOKEN", server.Url() + "/Telemetry/Token"},
        {"BUG_REPORTS", server.Url()},
        {"HOUSE_ADS", server.Url() + "/ads/quelt"},
    };
    std::string text;
    // The backslash at each line's end lets the shell join these lines with the "./play" that main
    // prints next, so the variables are set for that one command.
    for (const auto& [name, value] : settings) text += fmt::format("QUELT_{}={} \\\n", name, value);
    return text;
}

} // namespace

int main(int argc, char** argv) {
    if (argc > 2 && argv[1] == std::string_view("--game")) {
        // The list stays null-terminated, as argv[argc] is null. Coming back from this call counts
        // as failure, so errno is reported at once.
        standin::BecomeGame(argv + 2);
        std::perror(argv[2]);
        return 1;
    }
    const std::optional<standin::StandInOptions> options = optionsOf(argc, argv);
    if (!options) {
        std::cerr << usage;
        return 2;
    }
    // The server's thread inherits this, so the signals come here.
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    // Must come before the server is built. A blocked signal stays pending, so Ctrl+C during
    // startup still reaches sigwait.
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);
    try {
        const StandIn server(*options);
        std::cout << "Start the game against it with\n\n"
                  << settingsFor(server)
                  << "./play\n\nand a second player with another QUELT_DATA. Ctrl+C ends the server.\n"
                  << std::flush;
        int signal;
        // Sleeps until SIGINT or SIGTERM; leaving the block then destroys the server, and main
        // returns 0.
        sigwait(&endings, &signal);
    } catch (const std::exception& error) {
        std::cerr << "quelt-standin: " << error.what() << '\n';
        return 1;
    }
}
