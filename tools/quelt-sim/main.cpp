// Plays thousands of games between computer players: for balance, speed and endurance. See docs/tools.md.

#include "cards/XmlLoaders.h"
#include "CardScores.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "Missions.h"
#include "Options.h"
#include "SimDecks.h"
#include "SimDrafts.h"
#include "Summary.h"

#include <atomic>
#include <chrono>
#include <fmt/core.h>
#include <fstream>
#include <iostream>
#include <thread>

using namespace QueltServerCore;

namespace {

class Simulation {
public:
    explicit Simulation(const Options& options)
        : options_(options), library_(std::make_shared<OrvelXmlLoader>()),
          decks_(BuiltInDecks(*library_.Loader)), results_(static_cast<std::size_t>(options.Games)) {
        for (std::size_t seat : {0, 1})
            seatDecks_[seat] =
                options.Decks[seat].empty() ? decks_ : std::vector{FindDeck(decks_, options.Decks[seat])};
        if (!options.Campaign.empty()) missions_ = Battles(options, *library_.Loader);
        if (options.Drafters) drafts_.emplace(*options.Drafters, library_);
        if (!options.Record.empty()) std::filesystem::create_directories(options.Record);
    }

    void Run() {
        std::vector<std::jthread> threads;
        for (int i = 0; i < options_.Threads; ++i)
            threads.emplace_back([this] {
                for (int game; (game = next_++) < options_.Games; ++done_)
                    results_[static_cast<std::size_t>(game)] = play(options_.Seed + game);
            });
        showProgress();
    }

    double Seconds() const {
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start_).count();
    }

    CardScores Scores() const {
        CardScores scores;
        for (const GameResult& result : results_)
            for (std::size_t seat : {0, 1})
                scores.Add(result.Cards[seat], result.Winner == static_cast<int>(seat));
        return scores;
    }

    Summary Results() const {
        Summary summary;
        for (const GameResult& result : results_) summary.Add(result);
        return summary;
    }

private:
    const Options& options_;
    CardLibrary library_;
    std::vector<SimDeck> decks_;
    std::array<std::vector<SimDeck>, 2> seatDecks_; // the seed tells which one is played
    std::optional<SimDrafts> drafts_;               // makes the decks instead
    std::vector<Scenario> missions_;                // one for each game, when a mission is played
    std::vector<GameResult> results_;
    std::atomic<int> next_ = 0, done_ = 0;
    std::chrono::steady_clock::time_point start_ = std::chrono::steady_clock::now();

    std::array<SimDeck, 2> readyDecks(int seed) const {
        const std::size_t first = seatDecks_[0].size(), second = seatDecks_[1].size();
        return {seatDecks_[0][static_cast<std::size_t>(seed) % first],
                seatDecks_[1][static_cast<std::size_t>(seed) / first % second]};
    }

    // The game of two decks, with the names of these.
    std::pair<Scenario, std::array<std::string, 2>> duel(int seed) const {
        const auto [deck1, deck2] = drafts_ ? drafts_->Decks(seed) : readyDecks(seed);
        Scenario start;
        start.Seed = seed;
        start.GameType = GameType::AI;
        start.Players = {{.Name = "Player 1", .IsAi = true, .Deck = deck1.Cards},
                         {.Name = "Player 2", .IsAi = true, .Deck = deck2.Cards}};
        return {std::move(start), {deck1.Name, deck2.Name}};
    }

    std::pair<Scenario, std::array<std::string, 2>> mission(int seed) const {
        const Scenario& start = missions_[static_cast<std::size_t>(seed - options_.Seed)];
        return {start, {start.Players[0].Name, start.Players[1].Name}};
    }

    GameResult play(int seed) {
        auto [start, names] = missions_.empty() ? duel(seed) : mission(seed);
        SimulatedGame game(std::move(start), library_, options_.Players);
        const int starter = game.State().CurrentPlayerId();
        game.Play(options_.Verify);
        GameResult result{seed, names};
        for (std::size_t seat : {0, 1}) result.Cards[seat] = game.Record().Players[seat].Deck;
        result.Starter = starter;
        result.Winner = game.State().WinnerId();
        result.Ending = game.State().GameEnded() ? zub::ToText(game.State().EndGameReason()) : "broken off";
        result.Turns = game.Turns();
        result.Moves = static_cast<int>(game.Record().Moves.size());
        result.Helped = game.Helped();
        result.DecisionMilliseconds = game.DecisionMilliseconds();
        result.Problems = game.FailedDecisions();
        if (game.Failure())
            result.Problems.push_back(*game.Failure());
        else if (options_.Verify)
            if (const auto difference = game.Verify()) result.Problems.push_back(*difference);
        if (!options_.Record.empty())
            std::ofstream(options_.Record / fmt::format("game-{}.json", seed)) << game.Record().ToJson();
        return result;
    }

    void showProgress() const {
        using namespace std::chrono_literals;
        for (auto shown = start_; done_ < options_.Games; std::this_thread::sleep_for(1ms)) {
            if (std::chrono::steady_clock::now() - shown < 500ms) continue;
            shown = std::chrono::steady_clock::now();
            std::cerr << fmt::format("\r{} of {} games, {:.0f} a second ", done_.load(), options_.Games,
                                     done_ / Seconds());
        }
        std::cerr << '\r';
    }
};

} // namespace

int main(int argc, char** argv) {
    zub::LogConsole::PrintToStandardError();
    zub::LogConsole::PrintFrom(zub::LogLevel::Warning);
    try {
        const Options options = Options::Read(argc, argv);
        Simulation simulation(options);
        simulation.Run();
        const double seconds = simulation.Seconds();
        if (!options.Scores.empty()) std::ofstream(options.Scores) << simulation.Scores().ToFile();
        const Summary summary = simulation.Results();
        std::cout << (options.Json ? summary.ToJson(seconds) : summary.ToTable(seconds)) << '\n';
        return summary.HasProblems() ? 1 : 0;
    } catch (const std::exception& error) {
        std::cerr << "quelt-sim: " << error.what() << '\n' << Options::Usage;
        return 2;
    }
}
