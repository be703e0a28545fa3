#pragma once

#include "engine/Scenario.h"

#include <filesystem>
#include <random>
#include <string>
#include <vector>

// One game against the computer, played by a process of its own that is killed and started again. What the
// player had seen must be there each time, and the game must stand where the same moves lead without a kill.
class KilledGame {
public:
    struct Counts {
        int Kills = 0, HalfWritten = 0, UnseenMoves = 0, CutMoves = 0;
    };

    KilledGame(int seed, const QueltServerCore::CardLibrary& library, std::filesystem::path folder);

    // To the end of the game; the answer tells what went wrong, if anything.
    std::string Play();
    const Counts& Counted() const { return counts_; }

private:
    const QueltServerCore::CardLibrary& library_;
    std::filesystem::path folder_;
    std::mt19937 random_;
    QueltServerCore::Scenario start_;
    std::vector<std::string> seen_; // the records of the moves that were shown
    bool hasBegun_ = false, isOver_ = false;
    Counts counts_;

    int pick(int below) { return static_cast<int>(random_() % static_cast<unsigned>(below)); }
    // When the process is killed: so long after it has shown so many moves.
    struct Moment {
        int Moves, Microseconds;
    };
    Moment pickMoment();
    // What the process told before it ended, line by line.
    std::vector<std::string> runUntil(Moment moment, int attempt);
    std::string check(const std::vector<std::string>& lines);
    std::string stateAfter(const std::vector<std::string>& moves) const;
    void inspectFiles();
};
