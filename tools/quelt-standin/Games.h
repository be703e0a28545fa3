#pragma once

#include "Channels.h"

#include <array>
#include <chrono>
#include <deque>

namespace standin {

struct StoredMove {
    int Order = 0;
    int Sender = 0;     // 1 or 2
    std::string Type;   // "nextplayer1", "win2" and the like
    std::string Data;   // JSON
    std::string Answer; // what its sender was told, not encrypted
};

// Online games: numbered lists of moves with a seed, two decks and clocks. The server knows no rules.
class Games {
public:
    static constexpr const char* SendPath = "/Game/SendMove";
    // Clients append "&MoveOrder=" and more.
    static constexpr const char* PollPath = "/Game/PollMoves?v=1";

    // `socketUrl` is the base address of websockets.
    Games(Channels& channels, std::function<std::string()> socketUrl)
        : channels_(channels), socketUrl_(std::move(socketUrl)) {}
    void Register(Calls& calls);

    // Gives its number.
    int Start(const Account& first, const Account& second, const std::string& type);
    const std::vector<StoredMove>& MovesOf(int id) { return Find(id).Moves; }
    bool IsRunning(int id) { return Find(id).EndReason.empty(); }

private:
    using Time = std::chrono::steady_clock;

    struct Clock {
        double Game;
        double Move;
    };
    struct Game {
        int Id;
        std::string Type;
        std::array<const Account*, 2> Players;
        std::array<Clock, 2> Clocks;
        Time::time_point ClocksAt;
        std::vector<StoredMove> Moves = {};
        // Players are 1 and 2 here, as they are for clients.
        int Next = 1;
        int Winner = 0;
        std::string EndReason = {}; // empty while it runs

        int SeatOf(const Account& player) const;
    };

    // With its clocks as they are now.
    Game& Find(int id);
    Game& FindFor(const std::string& id, const Account& player);
    static void End(Game& game, int winner, const std::string& reason);
    static Json RecordOf(const Game& game);
    std::string Take(Game& game, const Account& player, const Json& sent);

    Reply List(const Request& request, const Account& caller);
    Reply Send(const Request& request, const Account& caller);
    Reply Poll(const Request& request, const Account& caller);

    Channels& channels_;
    std::function<std::string()> socketUrl_;
    // Numbers start at 1. Games stay where they are.
    std::deque<Game> games_;
};

} // namespace standin
