#include "Summary.h"

#include <algorithm>
#include <fmt/core.h>
#include <nlohmann/json.hpp>
#include <sys/resource.h>

namespace {

double peakMegabytes() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return static_cast<double>(usage.ru_maxrss) / 1024;
}

double percent(int part, int whole) {
    return whole == 0 ? 0 : 100.0 * part / whole;
}

double rounded(double value) {
    return std::round(value * 1000) / 1000;
}

// 0.5 gives the one in the middle.
float valueAt(double share, std::vector<float> values) {
    if (values.empty()) return 0;
    const auto place = values.begin() + static_cast<std::ptrdiff_t>(share * double(values.size() - 1));
    std::ranges::nth_element(values, place);
    return *place;
}

} // namespace

void Summary::Add(const GameResult& result) {
    ++games_;
    turns_.push_back(static_cast<float>(result.Turns));
    startersWins_ += result.Winner == result.Starter;
    moves_ += result.Moves;
    helped_ += result.Helped;
    ++endings_[result.Ending];
    for (std::size_t seat : {0, 1}) {
        const bool won = result.Winner == static_cast<int>(seat);
        Record& deck = decks_[result.Decks[seat]];
        ++deck.Games;
        deck.Wins += won;
        wins_[seat] += won;
    }
    decisions_.insert(decisions_.end(), result.DecisionMilliseconds.begin(),
                      result.DecisionMilliseconds.end());
    for (const auto& problem : result.Problems) problems_.push_back({result.Seed, problem});
}

std::string Summary::ToJson(double seconds) const {
    using Json = nlohmann::ordered_json;
    Json decks = Json::object(), errors = Json::array();
    for (const auto& [name, record] : decks_) decks[name] = {{"games", record.Games}, {"wins", record.Wins}};
    for (const Problem& problem : problems_)
        errors.push_back({{"seed", problem.Seed}, {"move", problem.What.Move}, {"text", problem.What.Text}});
    return Json{{"games", games_},
                {"wins", wins_},
                {"decks", decks},
                {"endings", endings_},
                {"starter_wins", startersWins_},
                {"turns", valueAt(0.5, turns_)},
                {"moves", rounded(double(moves_) / games_)},
                {"games_per_second", rounded(games_ / seconds)},
                {"decisions_per_second", rounded(double(moves_) / seconds)},
                {"decision_ms",
                 {{"median", rounded(valueAt(0.5, decisions_))},
                  {"p99", rounded(valueAt(0.99, decisions_))},
                  {"max", rounded(valueAt(1, decisions_))}}},
                {"peak_mb", rounded(peakMegabytes())},
                {"errors", errors}}
        .dump(1);
}

std::string Summary::ToTable(double seconds) const {
    std::string text = fmt::format("{} games in {:.1f} s\n\n{:<28}{:>8}{:>8}{:>8}\n", games_, seconds, "",
                                   "games", "wins", "%");
    const auto addRow = [&](const std::string& name, int games, int wins) {
        text += fmt::format("{:<28}{:>8}{:>8}{:>8.1f}\n", name, games, wins, percent(wins, games));
    };
    addRow("player 1", games_, wins_[0]);
    addRow("player 2", games_, wins_[1]);
    addRow("who starts", games_, startersWins_);
    for (const auto& [name, record] : decks_) addRow(name, record.Games, record.Wins);
    text += "\n";
    for (const auto& [ending, count] : endings_)
        text += fmt::format("{:<28}{:>8}\n", "ended: " + ending, count);
    const auto addValue = [&](const char* name, double value) {
        text += fmt::format("{:<28}{:>10.2f}\n", name, value);
    };
    addValue("turns a game, median", valueAt(0.5, turns_));
    addValue("moves a game", double(moves_) / games_);
    addValue("games a second", games_ / seconds);
    addValue("decisions a second", double(moves_) / seconds);
    if (!decisions_.empty()) {
        addValue("decision, median (ms)", valueAt(0.5, decisions_));
        addValue("decision, 99th % (ms)", valueAt(0.99, decisions_));
        addValue("decision, worst (ms)", valueAt(1, decisions_));
        addValue("without a candidate", double(helped_));
    }
    addValue("peak memory (MB)", peakMegabytes());
    for (const Problem& problem : problems_)
        text += fmt::format("\nseed {}, move {}: {}", problem.Seed, problem.What.Move, problem.What.Text);
    return text + (problems_.empty() ? "\nno errors" : "");
}
