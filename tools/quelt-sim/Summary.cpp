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

} // namespace

void Summary::Add(const GameResult& result) {
    ++games_;
    turns_ += result.Turns;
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

float Summary::decisionAt(double share) const {
    if (decisions_.empty()) return 0;
    std::vector<float> sorted = decisions_;
    const auto place = sorted.begin() + static_cast<std::ptrdiff_t>(share * double(sorted.size() - 1));
    std::ranges::nth_element(sorted, place);
    return *place;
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
                {"turns", rounded(double(turns_) / games_)},
                {"moves", rounded(double(moves_) / games_)},
                {"games_per_second", rounded(games_ / seconds)},
                {"decisions_per_second", rounded(double(moves_) / seconds)},
                {"decision_ms",
                 {{"median", rounded(decisionAt(0.5))},
                  {"p99", rounded(decisionAt(0.99))},
                  {"max", rounded(decisionAt(1))}}},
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
    for (const auto& [name, record] : decks_) addRow(name, record.Games, record.Wins);
    text += "\n";
    for (const auto& [ending, count] : endings_)
        text += fmt::format("{:<28}{:>8}\n", "ended: " + ending, count);
    const auto addValue = [&](const char* name, double value) {
        text += fmt::format("{:<28}{:>10.2f}\n", name, value);
    };
    addValue("turns a game", double(turns_) / games_);
    addValue("moves a game", double(moves_) / games_);
    addValue("games a second", games_ / seconds);
    addValue("decisions a second", double(moves_) / seconds);
    if (!decisions_.empty()) {
        addValue("decision, median (ms)", decisionAt(0.5));
        addValue("decision, 99th % (ms)", decisionAt(0.99));
        addValue("decision, worst (ms)", decisionAt(1));
        addValue("without a candidate", double(helped_));
    }
    addValue("peak memory (MB)", peakMegabytes());
    for (const Problem& problem : problems_)
        text += fmt::format("\nseed {}, move {}: {}", problem.Seed, problem.What.Move, problem.What.Text);
    return text + (problems_.empty() ? "\nno errors" : "");
}
