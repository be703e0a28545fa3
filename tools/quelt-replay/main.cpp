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
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw zub::ArgumentError("cannot read " + file.string());
    std::ostringstream text;
    text << stream.rdbuf();
    return text.str();
}

class Replay {
public:
    Replay(const Scenario& scenario, const CardLibrary& library, bool addSnapshot)
        : scenario_(scenario), game_(scenario.Begun(library)), addSnapshot_(addSnapshot) {}

    void Run() {
        print(Json{{"step", 0}}, 0, scenario_.Moves.empty());
        for (std::size_t i = 0; i < scenario_.Moves.size(); ++i)
            play(*scenario_.Moves[i], static_cast<int>(i) + 1, i + 1 == scenario_.Moves.size());
    }

private:
    void play(const GameMove& move, int step, bool isLast) {
        Json line{{"step", step}};
        const std::size_t logged = game_.State.LogSize();
        game_.ClearActions();
        try {
            if (move.SenderIdx != 0) line["valid"] = zub::ToText(move.MoveValid(game_, false));
            game_ = move.ProcessMove(game_);
        } catch (const std::exception& error) {
            line["error"] = error.what();
        }
        print(std::move(line), logged, isLast);
    }

    void print(Json line, std::size_t firstLogLine, bool isLast) {
        line.update(DescribeState(game_.State));
        line["log"] = DescribeLog(game_.State, firstLogLine);
        line["views"] = DescribeActions(game_);
        if (isLast && addSnapshot_)
            line["snapshot"] = Json::parse(
                StateSnapshotExtensions::ToSnapshot(game_.State, static_cast<int>(scenario_.Moves.size()))
                    .ToJson());
        std::cout << line.dump(-1, ' ', false, Json::error_handler_t::replace) << '\n';
    }

    const Scenario& scenario_;
    GameContext game_;
    bool addSnapshot_;
};

} // namespace

int main(int argc, char** argv) {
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
        std::cerr << "quelt-replay: " << error.what() << '\n';
        return 2;
    }
}
