#pragma once

#include "ai/SimulatedGame.h"

#include <array>
#include <filesystem>
#include <optional>
#include <string>

// What the command line asks for.
struct Options {
    int Games = 100;
    int Seed = 1;
    int Threads = 1;
    std::array<std::string, 2> Decks; // a name or a file; empty: all decks in turn
    QueltServerCore::SimulatedGame::Players Players{"search", "search"};
    // Who drafts both decks from one pool; without them nobody does.
    enum class Drafter { Scores, Random };
    std::optional<std::array<Drafter, 2>> Drafters;
    std::string Campaign; // whose mission is played, in place of two decks; empty: none
    int Mission = 0;
    std::filesystem::path Record; // a folder; empty: nothing is written
    std::filesystem::path Scores; // the same for a file with what the cards are worth
    bool Verify = false, Json = false;

    static constexpr const char* Usage =
        "quelt-sim [--games N] [--seed S] [--threads T] [--deck1 NAME|FILE] [--deck2 NAME|FILE]\n"
        "          [--player1 KIND] [--player2 KIND] [--record DIR] [--verify] [--json]\n"
        "          [--mission CAMPAIGN:NUMBER] [--draft scores|random:scores|random] [--scores FILE]\n"
        "KIND is search, random, VaskAi, NewQueltAi or a file with a Lua script\n";

    // Throws an ArgumentError that says what is wrong.
    static Options Read(int argc, char** argv);
};
