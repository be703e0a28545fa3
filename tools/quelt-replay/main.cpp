// Plays a scenario file and prints what happened, one JSON object a line. See docs/tools.md.

#include "cards/XmlLoaders.h"
#include "engine/Scenario.h"
#include "engine/StateSnapshot.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "platform/core/Folders.h"
#include "platform/core/TextResources.h"

#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>
#include <sstream>

using namespace QueltServerCore;
using Json = nlohmann::ordered_json;

namespace {

struct Options {
    std::vector<std::filesystem::path> Resources; // looked through before the game's own
    std::filesystem::path File;
    bool AddSnapshot = false;
};

// The loop starts behind the program's name. A "--resources" without a folder after it, an unknown
// option and a second file name all end in the same error.
Options readOptions(int argc, char** argv) {
    Options options;
    for (int i = 1; i < argc; ++i) {
        const std::string argument = argv[i];
        if (argument == "--resources" && i + 1 < argc)
            options.Resources.emplace_back(argv[++i]);
        else if (argument == "--snapshot")
            options.AddSnapshot = true;
        else if (!argument.starts_with("--") && options.File.empty())
            options.File = argument;
        else
            throw zub::ArgumentError("unexpected argument " + argument);
    }
    if (options.File.empty()) throw zub::ArgumentError("name a scenario file");
    return options;
}

std::string readFile(const std::filesystem::path& file) {
    // Binary mode keeps the line ends as they are in the file.
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw zub::ArgumentError("cannot read " + file.string());
    std::ostringstream text;
    text << stream.rdbuf();
    return text.str();
}

// Holds the scenario by reference, so the scenario must outlive it, while the game is its own and
// moves on with each step.
class Replay {
public:
    Replay(const Scenario& scenario, const CardLibrary& library, bool addSnapshot)
        : scenario_(scenario), game_(scenario.Begun(library)), addSnapshot_(addSnapshot) {}

    void Run() {
        // Step 0 describes the game before any move, so a scenario with three moves prints the
        // steps 0 to 3.
        print(0, DescribeGame(game_, 0));
        for (std::size_t i = 0; i < scenario_.Moves.size(); ++i)
            print(i + 1, PlayAndDescribe(game_, *scenario_.Moves[i]));
    }

private:
    void print(std::size_t step, const Json& happened) {
        Json line{{"step", step}};
        line.update(happened);
        // Only the last line gets the snapshot; without moves that is the line of step 0.
        if (addSnapshot_ && step == scenario_.Moves.size())
            line["snapshot"] = Json::parse(
                StateSnapshotExtensions::ToSnapshot(game_.State, static_cast<int>(step)).ToJson());
        // The indent of -1 keeps the object on one line, and bytes that are not valid UTF-8 are
        // replaced instead of throwing in the middle of the output.
        std::cout << line.dump(-1, ' ', false, Json::error_handler_t::replace) << '\n';
    }

    const Scenario& scenario_;
    GameContext game_;
    bool addSnapshot_;
};

} // namespace

int main(int argc, char** argv) {
    // Standard output is left to the JSON lines.
    zub::LogConsole::PrintToStandardError();
    try {
        const Options options = readOptions(argc, argv);
        const Scenario scenario = Scenario::FromJson(readFile(options.File));
        std::vector<std::filesystem::path> folders = options.Resources;
        std::ranges::copy(platform::Folders::Resources(), std::back_inserter(folders));
        const platform::TextResources resources(folders);
        const CardLibrary library(std::make_shared<OrvelXmlLoader>(resources));
        Replay(scenario, library, options.AddSnapshot).Run();
        return 0;
    } catch (const std::exception& error) {
        // Lines of the steps before a failure may already be printed, so the exit code 2 is what
        // tells that the output is not complete.
        std::cerr << "quelt-replay: " << error.what() << '\n';
        return 2;
    }
}
