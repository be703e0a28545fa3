#pragma once

#include "ai/IQueltAi.h"
#include "engine/Scenario.h"

#include <array>
#include <optional>
#include <string>
#include <vector>

namespace QueltServerCore {

// A whole game between computer players, written down while it is played. Serves tests, balance and speed
// measurements.
class SimulatedGame {
public:
    // Something that must not happen, and the number of the move at which it did.
    struct Problem {
        int Move;
        std::string Text;
    };

    // The kinds of players by name: see MakeComputerPlayer.
    using Players = std::array<std::string, 2>;

    // The start's seed decides everything, also what players leave to chance.
    SimulatedGame(Scenario start, const CardLibrary& library, const Players& players = {"search", "search"});

    // To the end of the game, or to the first problem. `keepStates` is needed by Verify.
    void Play(bool keepStates = false);
    // Plays the written game again, once from its moves and once from a snapshot taken in the middle, and
    // tells the first difference. Also asks for each move whether the rules accept it from another player.
    std::optional<Problem> Verify() const;

    const Scenario& Record() const { return record_; } // with the moves made so far
    const GameState& State() const { return game_.State; }
    const std::optional<Problem>& Failure() const { return failure_; }
    // Decisions in which a player failed, so that the first legal move was taken.
    const std::vector<Problem>& FailedDecisions() const { return failedDecisions_; }
    int Turns() const;
    // The processor time of each decision, except those of random players: to look at the clock takes longer.
    const std::vector<float>& DecisionMilliseconds() const { return decisionMilliseconds_; }
    // How often the search had no candidate and the first legal move was taken.
    int Helped() const { return helped_; }

private:
    Scenario record_;
    const CardLibrary& library_;
    std::array<std::unique_ptr<IQueltAi>, 2> players_;
    std::array<bool, 2> isTimed_;
    GameContext game_;
    std::vector<GameState> states_; // before the first move and after each
    std::optional<Problem> failure_;
    std::vector<Problem> failedDecisions_;
    std::vector<float> decisionMilliseconds_;
    int helped_ = 0;

    GameMovePtr nextMove();
    std::optional<Problem> replay(const Scenario& start, std::size_t firstMove) const;
    std::optional<std::size_t> snapshotMove() const;
};

} // namespace QueltServerCore
