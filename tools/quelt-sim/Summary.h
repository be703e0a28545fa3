#pragma once

#include "ai/SimulatedGame.h"

#include <array>
#include <map>
#include <string>
#include <vector>

// What one game adds to the table.
struct GameResult {
    int Seed = 0;
    std::array<std::string, 2> Decks;
    std::array<std::shared_ptr<const QueltServerCore::DeckOptions>, 2> Cards;
    int Winner = -1, Starter = 0;
    std::string Ending;
    int Turns = 0, Moves = 0, Helped = 0;
    std::vector<float> DecisionMilliseconds;
    std::vector<QueltServerCore::SimulatedGame::Problem> Problems;
};

// The results of all games, added in the order of their seeds.
class Summary {
public:
    void Add(const GameResult& result);
    std::string ToJson(double seconds) const;
    std::string ToTable(double seconds) const;
    bool HasProblems() const { return !problems_.empty(); }

private:
    struct Record {
        int Games = 0, Wins = 0;
    };
    struct Problem {
        int Seed;
        QueltServerCore::SimulatedGame::Problem What;
    };

    int games_ = 0;
    long long moves_ = 0, helped_ = 0;
    std::array<int, 2> wins_{};
    int startersWins_ = 0;
    std::map<std::string, Record> decks_;
    std::map<std::string, int> endings_;
    std::vector<float> decisions_, turns_;
    std::vector<Problem> problems_;
};
