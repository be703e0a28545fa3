#pragma once

#include "Games.h"
#include "online/gloamdraft/core/DraftStatus.h"
#include "online/gloamdraft/core/GloamDraftLogic.h"

namespace standin {

// Two players build their decks from one pool of cards. Each has a numbered list of moves of his own: what he
// is dealt or handed, and what he keeps. A game with both decks follows.
class Drafts {
public:
    Drafts(Accounts& accounts, Games& games, Channels& channels, Wire& net, bool isForPlayers,
           Ledger& ledger);
    void Register(Calls& calls);

    // Gives its number. The server may pick and play for one of them.
    int Start(const Account& first, const Account& second, bool isAsync, std::array<bool, 2> computers = {});
    bool Has(int id) const { return drafts_.contains(id); }
    bool IsRunning(int id) { return Has(id) && Find(id).IsRunning(); }
    // The game that has followed it, or 0.
    int GameOf(int id) { return Find(id).Game; }
    // Whoever has won without a game.
    const Account* WinnerOf(int id) { return Find(id).Winner; }
    // {"status", "winner", "gameid", "missed": [], "decks": [[]]} in JSON, with the numbers that clients
    // know.
    std::string StateOf(int id);
    // As if so many seconds had gone by in this draft.
    void PassTime(int id, double seconds);
    // Those that run, as the list of all that goes on for the player shows them, the newest first. Developers
    // also get those whose game runs, which a client has to cope with; to players these would be the same
    // game twice.
    std::vector<Json> EntriesFor(const Account& player);
    // The one in which the player has the least time left to pick.
    std::optional<NextMatch> NextFor(const Account& player);

private:
    using Time = std::chrono::steady_clock;
    using Move = quelt::GloamDraftMoveData;

    struct Seat {
        const Account* Player;
        std::vector<Move> Moves = {};
        int MissedTurns = 0;
        bool IsComputer = false;

        bool HasPicked() const { return Moves.back().MoveType == quelt::GloamDraftMoveType::send; }
    };
    struct Draft {
        int Id;
        bool IsAsync;
        std::array<Seat, 2> Seats;
        quelt::GloamDraftGameState State;
        // Until then both have to pick.
        Time::time_point EndsAt = {};
        // Since the server has begun anew, until somebody comes back to the draft: the time stands still.
        std::optional<double> SecondsAfterRest = {};
        quelt::DraftStatus Status = quelt::DraftStatus::InProgress;
        const Account* Winner = nullptr;
        int Game = 0;

        bool IsRunning() const { return Status == quelt::DraftStatus::InProgress; }
        double SecondsLeft() const;
        // Without computers.
        std::vector<const Account*> People() const;
    };
    // A draft as one player sees it.
    struct Side {
        Draft& Of;
        Seat &Own, &Other;
    };

    void Write(Ledger::Page& page) const;
    void Restore(const std::string& id, const Json& value);

    // As it is now, with picks for whoever is late.
    Draft& Find(int id);
    Side SideOf(const std::string& id, const Account& player);
    // The newest first.
    std::vector<Side> SidesOf(const Account& player);

    void Take(const Side& side, int order, const Move& pick);
    void PickForTheLate(Draft& draft);
    // When both have picked.
    void GoOn(Draft& draft);
    void OpenHands(Draft& draft);
    void StartClock(Draft& draft, double time);
    void StartGame(Draft& draft);
    void End(Draft& draft, quelt::DraftStatus status, const Account* winner);
    void Tell(Draft& draft);
    void Notify(const Side& side) const;

    static Json StandingOf(const Draft& draft);
    static Json WholeDraft(const Side& side);
    // What has happened from that move on.
    static Json NewsFor(const Side& side, int order);
    static Json EntryFor(const Side& side);

    Reply Load(const Request& request, const Account& caller);
    Reply Add(const Request& request, const Account& caller);
    Reply Concede(const Request& request, const Account& caller);

    Accounts& accounts_;
    Games& games_;
    Channels& channels_;
    Wire& net_;
    bool isForPlayers_;
    // By number.
    std::map<int, Draft> drafts_;
};

} // namespace standin
