#pragma once

#include "Channels.h"
#include "foundation/Aes128Key.h"
#include "Table.h"

#include <array>
#include <chrono>
#include <map>
#include <ranges>
#include <set>

namespace standin {

struct StoredMove {
    int Order = 0;
    int Sender = 0;     // 1 or 2
    std::string Type;   // "nextplayer1", "win2" and the like
    std::string Data;   // JSON
    std::string Answer; // what its sender was told, not encrypted

    static void LastingMembers(auto& move, auto member) {
        member("Order", move.Order);
        member("Sender", move.Sender);
        member("Type", move.Type);
        member("Data", move.Data);
        member("Answer", move.Answer);
    }
};

// How an online game begins. What is left out is up to chance.
struct GameStart {
    std::string Type = "Random30";
    // By turns: days for a move, and the players come and go.
    bool IsAsync = false;
    std::optional<int> Seed = {};
    // As JSON.
    std::array<std::string, 2> Decks = {};
    // Without them any move counts, and its "MoveType" tells who is next.
    bool HasRules = true;
    // For whom the server itself plays.
    std::array<bool, 2> Computers = {};
    bool IsOfArena = false;

    static void LastingMembers(auto& start, auto member) {
        member("Type", start.Type);
        member("IsAsync", start.IsAsync);
        member("Seed", start.Seed);
        member("Decks", start.Decks);
        member("HasRules", start.HasRules);
        member("Computers", start.Computers);
        member("IsOfArena", start.IsOfArena);
    }
};

struct GameEnd {
    int Game;
    std::string Type;
    const Account *Winner, *Loser;
};

// A game or draft that waits for a player, as he is told when he asks for the next.
struct NextMatch {
    double SecondsLeft;
    Reply Answer;
};

// Of the games or drafts that are over each player keeps the last ones.
template <class Match>
void ForgetOld(std::map<int, Match>& matches) {
    constexpr int mostOver = 10;
    std::map<const Account*, int> over;
    std::set<int> kept;
    for (const auto& [id, match] : std::views::reverse(matches))
        if (match.IsRunning() || std::ranges::count_if(match.People(), [&](const Account* player) {
                return ++over[player] <= mostOver;
            }))
            kept.insert(id);
    std::erase_if(matches, [&](const auto& match) { return !kept.contains(match.first); });
}

// Online games: numbered lists of moves with a seed, two decks and clocks.
class Games {
public:
    static constexpr const char* SendPath = "/Game/SendMove";
    // Clients append "&MoveOrder=" and more.
    static constexpr const char* PollPath = "/Game/PollMoves?v=1";
    // For a whole game that is not by turns.
    static constexpr double SecondsOfPlayer = 20 * 60;

    // `key` is that of the messages, `socketUrl` the base address of websockets.
    Games(zub::Aes128Key key, Accounts& accounts, Channels& channels, Wire& net,
          std::function<std::string()> socketUrl, Ledger& ledger);
    void Register(Calls& calls);
    // Is told of each game that ends.
    void OnEnd(std::function<void(const GameEnd&)> listener) { listeners_.push_back(std::move(listener)); }

    // Games and drafts are numbered in one row: notifications name either by its number alone.
    int NewNumber() { return ++lastNumber_; }
    // Whoever keeps one that has this number says so.
    void TakeNumber(int number) { lastNumber_ = std::max(lastNumber_, number); }
    // Gives its number.
    int Start(const Account& first, const Account& second, GameStart start);
    const std::vector<StoredMove>& MovesOf(int id) { return Find(id).Moves; }
    // As DescribeState tells it, in JSON.
    std::string StateOf(int id);
    // As if so many seconds had gone by in this game.
    void PassTime(int id, double seconds);
    // On the player's clock. Nothing for a game that there is not (any more).
    std::optional<double> SecondsLeft(int id, const Account& player);
    bool IsRunning(int id) { return games_.contains(id) && Find(id).IsRunning(); }
    // The player's games as the list of all that goes on for him shows them, the newest first.
    std::vector<Json> EntriesFor(const Account& player);
    // The one in which the player has the least time left to move.
    std::optional<NextMatch> NextFor(const Account& player);

private:
    using Time = std::chrono::steady_clock;

    struct Clock {
        double Game;
        double Move;
        double Left() const { return std::min(Game, Move); }

        static void LastingMembers(auto& clock, auto member) {
            member("Game", clock.Game);
            member("Move", clock.Move);
        }
    };
    struct Game {
        int Id;
        GameStart Start;
        std::array<const Account*, 2> Players;
        // None without rules, nor for games that were over before the server began.
        std::optional<standin::Table> Table;
        std::array<Clock, 2> Clocks;
        // Empty after a restart: the clocks stand still, and the server plays for nobody, until somebody
        // comes back to the game.
        std::optional<Time::time_point> ClocksAt = {};
        std::vector<StoredMove> Moves = {};
        // So many the server before has kept.
        std::size_t KeptMoves = 0;
        // Players are 1 and 2 here, as they are for clients.
        int Next = 1;
        int Winner = 0;
        std::string EndReason = {}; // empty while it runs

        static void LastingMembers(auto& game, auto member) {
            member("Id", game.Id);
            member("Start", game.Start);
            member("Clocks", game.Clocks);
            member("Next", game.Next);
            member("Winner", game.Winner);
            member("EndReason", game.EndReason);
        }

        bool IsRunning() const { return EndReason.empty(); }
        void DealTable();
        // Without computers.
        std::vector<const Account*> People() const;
        int SeatOf(const Account& player) const;
        bool WaitsFor(const Account& player) const;
        Clock FullClock() const;
        // Of whoever has to move.
        double SecondsLeft() const { return Clocks[Next - 1].Left(); }
    };

    void Write(Ledger::Page& page) const;
    void Restore(const std::string& key, const Json& value);
    // Plays a game that was kept up to where it stands. False when the rules no longer allow that, or moves
    // have got lost.
    static bool Resume(Game& game);

    // With its clocks as they are now.
    Game& Find(int id);
    Game& FindFor(const std::string& id, const Account& player);
    void End(Game& game, int winner, const std::string& reason);
    static Json RecordOf(const Game& game);
    Json WholeGame(const Game& game) const;
    static Json EntryFor(const Account& player, const Game& game);
    std::string Take(Game& game, const Account& player, const Json& sent);
    // A move that the rules allow: the clocks change hands, and both players hear of it.
    void Keep(Game& game, StoredMove move);
    // Starts the search for a move when it is the server's turn. More follow until it no longer is.
    void PlayForComputers(const Game& game);
    // The move that was found, empty when the computer gives up, and the table after it.
    void PlayFound(Game& game, const std::string& move, const standin::Table& table);
    void TellOpponent(const Game& game, int seat);
    std::string Encrypted(int salt, const Json& json) const;

    Reply List(const Request& request, const Account& caller);
    Reply Send(const Request& request, const Account& caller);
    Reply Poll(const Request& request, const Account& caller);
    Reply Concede(const Request& request, const Account& caller);

    const zub::Aes128Key key_;
    Accounts& accounts_;
    Channels& channels_;
    Wire& net_;
    std::function<std::string()> socketUrl_;
    // By number.
    std::map<int, Game> games_;
    int lastNumber_ = 0;
    std::vector<std::function<void(const GameEnd&)>> listeners_;
};

} // namespace standin
