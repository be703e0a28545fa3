#include "GameStarter.h"

#include "foundation/Configuration.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/Folders.h"
#include "StandIn.h"

#include <algorithm>
#include <csignal>
#include <fcntl.h>
#include <sys/prctl.h>
#include <unistd.h>

namespace standin {

namespace {

using platform::Folders;

bool needsServer(char** game) {
    for (char** argument = game; *argument; ++argument)
        if (std::string_view(*argument) == "--offscreen") return false;
    zub::Configuration::Load(Folders::Data() / "client.conf");
    return zub::Configuration::Value("game-server").empty();
}

// No addresses for reports and usage events: nobody would read them.
std::string settingsFor(const StandIn& server) {
    return "QUELT_GAME_SERVER=" + server.Url() + "\nQUELT_NOTIFICATION_SERVER=" + server.SocketUrl() +
           "\nQUELT_NETWORK_KEY=" + server.NetworkKey() + "\nQUELT_HOUSE_ADS=" + server.Url() +
           "/ads/quelt\n";
}

// Ends with the game. Nothing is lost then: what players were told has been written.
[[noreturn]] void serve(pid_t game, int settings) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    if (getppid() != game) _exit(0);
    // Ctrl+C in the terminal is the game's.
    setsid();
    // Nobody may be reading what it logs.
    std::signal(SIGPIPE, SIG_IGN);
    zub::LogConsole::PrintToStandardError();
    zub::LogConsole::PrintFrom(zub::LogLevel::Warning);
    try {
        const StandIn server({.DataFile = Folders::Data() / "server.db", .IsForPlayers = true});
        const std::string text = settingsFor(server);
        if (write(settings, text.data(), text.size()) < 0) _exit(1);
        close(settings);
        while (true) pause();
    } catch (const Ledger::Taken&) {
        // The game itself says that it is running already.
    } catch (const std::exception& error) {
        zub::ZubLogger::LogWarning(std::string("There is no game server: ") + error.what());
    }
    _exit(1);
}

void takeSettings(int from) {
    std::string text;
    char some[512];
    for (ssize_t count; (count = read(from, some, sizeof some)) > 0;) text.append(some, count);
    for (const std::string_view line : zub::Split(text, '\n'))
        if (const std::size_t sign = line.find('='); sign != line.npos)
            setenv(std::string(line.substr(0, sign)).c_str(), std::string(line.substr(sign + 1)).c_str(), 1);
}

void startServer() {
    int settings[2];
    if (pipe2(settings, O_CLOEXEC) != 0) return;
    const pid_t game = getpid();
    if (fork() == 0) serve(game, settings[1]);
    close(settings[1]);
    takeSettings(settings[0]);
    close(settings[0]);
}

} // namespace

void BecomeGame(char** game) {
    if (needsServer(game)) startServer();
    execv(game[0], game);
}

} // namespace standin
