// Starts the game. See CommandLine::Help.

#include "app/CommandLine.h"
#include "app/Components.h"
#include "app/Program.h"
#include "foundation/Configuration.h"
#include "foundation/EndProgram.h"
#include "foundation/Errors.h"
#include "foundation/Settings.h"
#include "platform/core/Folders.h"
#include "platform/drawing/Window.h"
#include "platform/sound/SoundSource.h"

#include <csignal>
#include <cstdio>
#include <unistd.h>

using namespace quelt;

namespace {

enum ExitStatus { Fine = 0, Failed = 1, BadUse = 2 };

// Most players see no terminal.
void tell(const CommandLine& options, const std::string& words) {
    std::fprintf(stderr, "quelt: %s\n", words.c_str());
    if (!options.IsOffscreen) platform::Window::ShowMessage("Quelt", words);
}

int play(const CommandLine& options) {
    if (!platform::Folders::LockData()) {
        tell(options, "Quelt is running already.");
        return Failed;
    }
    const std::filesystem::path& data = platform::Folders::Data();
    if (access(data.c_str(), W_OK) != 0)
        tell(options,
             "Quelt can't write to " + data.string() + ". Whatever you do now is lost when you quit.");
    zub::Configuration::Load(data / "client.conf");
    zub::Settings::Open(data);
    RegisterComponents();
    if (!options.IsOffscreen) platform::SoundMixer::Current().OpenDevice();
    return Program(options).Run() ? Fine : Failed;
}

int run(std::span<const char* const> arguments) {
    CommandLine options;
    try {
        options = CommandLine::Parse(arguments);
    } catch (const zub::ArgumentError& error) {
        std::fprintf(stderr, "quelt: %s\n\n%s", error.Message().c_str(), CommandLine::Help());
        return BadUse;
    }
    if (options.WantsHelp) {
        std::fputs(CommandLine::Help(), stdout);
        return Fine;
    }
    return play(options);
}

} // namespace

int main(int argc, char** argv) {
    // Nobody may be reading the log any more. Programs that the game starts, such as a browser, don't inherit
    // this.
    std::signal(SIGPIPE, [](int) {});
    int status = Failed;
    try {
        status = run({argv + 1, argv + argc});
    } catch (const std::exception& error) {
        std::fprintf(stderr, "quelt: %s\n", error.what());
    }
    zub::EndProgram(status);
}
