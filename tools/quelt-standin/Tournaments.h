#pragma once

#include "Drafts.h"
#include "foundation/DateTime.h"
#include "Wishes.h"

#include <deque>
#include <random>

namespace standin {

// Those that are open can be entered and played to their end. Who has an opponent that is not there plays
// against the server; what absent players have among themselves is up to chance.
//
// Players always find some that begin within minutes, and what they take part in. Developers and tests find
// tournaments in every state. None outlasts the server: who has paid for one that was cut off has his money
// back.
class Tournaments {
public:
    // `url` is the server's own address.
    Tournaments(Accounts& accounts, Games& games, Drafts& drafts, Wishes& wishes, Channels& channels,
                Wire& net, std::function<std::string()> url, bool isForPlayers, Ledger& ledger);
    void Register(Calls& calls);
    // Begins it, or ends its round, whoever still plays: games that run on count no more.
    void MoveOn(int id);

private:
    // As clients number them.
    enum State {
        Scheduled,
        Open,
        NotificationsSent,
        RoundPrepared,
        RoundNotificationsSent,
        Playing,
        CreatingGames,
        RoundEnded,
        Finished,
        Archived
    };
    struct Entrant {
        const Account* Player;
        // JSON; empty where nobody brings his own.
        std::string Deck;
        int Points = 0, WinsAsFirst = 0, Byes = 0;
        std::vector<const Account*> Met = {};
    };
    struct Pairing {
        const Account* First;
        // Null when the first one has the round free.
        const Account* Second;
        int Winner = -1;
        int Game = -1;
        // Comes before the game.
        int Draft = -1;

        bool IsPlayed() const { return Winner == -1 && (Game != -1 || Draft != -1); }
    };
    struct Plan;
    struct Tournament {
        const Plan& From;
        int Id;
        std::string Name, Format;
        int Fee; // gold
        State Is;
        zub::DateTime Start;
        int CoreVersion;
        std::vector<Entrant> Players = {}; // the best one first
        std::vector<std::vector<Pairing>> Rounds = {};

        // Null when he takes no part.
        Entrant* Of(const Account* player);
        bool HasPlayers() const;
    };

    void Add(const Plan& plan);
    void SetStart(Tournament& one);
    // Begins those whose hour has come.
    void KeepTime();
    // The next one takes its place. Where only absent players would play, it begins later.
    void BeginForPlayers(Tournament& one);
    // What players have paid for tournaments that are not over, by player.
    std::map<int, int> FeesAtStake() const;
    Tournament& Find(const std::string& id);

    void BeginRound(Tournament& one);
    void Pair(Tournament& one);
    void StartGame(Tournament& one, Pairing& pairing);
    void EndRoundIn(const Tournament& one, double seconds);
    // By chance, what is still open.
    void Decide(Tournament& one);
    void EndRound(Tournament& one);
    static void Win(Tournament& one, Pairing& pairing, int winner);
    void TakeResult(const GameEnd& end);
    // To its game, when the draft is done.
    void Follow(Tournament& one, Pairing& pairing);
    void EndRoundWhenPlayed(const Tournament& one);

    // On the player's clock in his last game. What absent players do among themselves is made up.
    int SecondsLeft(const Tournament& one, const Account& player);
    Json RecordOf(const Tournament& one) const;
    Reply List(const std::string& format, const Account& caller);
    Reply Table(Tournament& one, const Account& caller);
    Reply Enter(const Request& request, Account& caller);
    Reply Leave(const Request& request, Account& caller);

    Accounts& accounts_;
    Games& games_;
    Drafts& drafts_;
    Wishes& wishes_;
    Channels& channels_;
    Wire& net_;
    std::function<std::string()> url_;
    bool isForPlayers_;
    // By number, from 1.
    std::deque<Tournament> all_;
    // Tests find the same after every start.
    std::mt19937 chance_;
};

} // namespace standin
