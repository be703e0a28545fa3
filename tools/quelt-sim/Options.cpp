#include "Options.h"

#include "ai/ComputerPlayers.h"
#include "foundation/Errors.h"

#include <algorithm>
#include <charconv>

namespace {

int toNumber(const std::string& option, const std::string& text, int least) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || number < least)
        throw zub::ArgumentError(option + " needs a number from " + std::to_string(least) + ", not " + text);
    return number;
}

Options::Drafter toDrafter(const std::string& text) {
    if (text == "scores") return Options::Drafter::Scores;
    if (text == "random") return Options::Drafter::Random;
    throw zub::ArgumentError("decks are drafted by scores or random, not " + text);
}

std::array<std::string, 2> splitAtColon(const std::string& text) {
    const std::size_t colon = std::min(text.find(':'), text.size());
    return {text.substr(0, colon), text.substr(std::min(colon + 1, text.size()))};
}

} // namespace

Options Options::Read(int argc, char** argv) {
    Options options;
    for (int i = 1; i < argc; ++i) {
        const std::string option = argv[i];
        const auto value = [&]() -> std::string {
            if (i + 1 >= argc) throw zub::ArgumentError(option + " needs a value");
            return argv[++i];
        };
        if (option == "--games")
            options.Games = toNumber(option, value(), 1);
        else if (option == "--seed")
            options.Seed = toNumber(option, value(), 0);
        else if (option == "--threads")
            options.Threads = toNumber(option, value(), 1);
        else if (option == "--deck1" || option == "--deck2")
            options.Decks[option == "--deck2"] = value();
        else if (option == "--player1" || option == "--player2")
            QueltServerCore::MakeComputerPlayer(options.Players[option == "--player2"] = value(), 0);
        else if (option == "--mission") {
            const auto [campaign, number] = splitAtColon(value());
            options.Campaign = campaign;
            options.Mission = toNumber(option, number, 1);
        } else if (option == "--draft") {
            const auto [first, second] = splitAtColon(value());
            options.Drafters = {toDrafter(first), toDrafter(second)};
        } else if (option == "--scores")
            options.Scores = value();
        else if (option == "--record")
            options.Record = value();
        else if (option == "--verify")
            options.Verify = true;
        else if (option == "--json")
            options.Json = true;
        else
            throw zub::ArgumentError("unknown option " + option);
    }
    return options;
}
