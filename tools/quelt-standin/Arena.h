#pragma once

#include "Chests.h"
#include "Drafts.h"
#include "Wishes.h"

#include <chrono>

namespace standin {

// Runs of games that end with the third defeat, and a chest after each. With every run comes the next format.
class Arena {
public:
    Arena(Games& games, Drafts& drafts, Wishes& wishes, Channels& channels, Chests& chests,
          Accounts& accounts, double patience, Ledger& ledger);
    void Register(Calls& calls);

    // How the player's next run shall be. Any format that there is; without one the arena is closed for him.
    void Offer(const Account& player, const std::string& format, int gems);
    // Whether a run waits for him that costs nothing.
    bool IsFreeFor(const Account& player);
    // Does not let him wait any longer in the queue.
    void FindOpponent(const Account& player);

private:
    using Time = std::chrono::steady_clock;

    struct Run {
        // Goes into paths, so that what belongs to an older run is told from what belongs to this one.
        int Number = 0;
        std::string Format;
        int Gems = 0;
        // JSON. The pool is that of dealt cards.
        std::string Deck, Pool;
        bool HasBegun = false;
        int Wins = 0, Losses = 0;
        // While he waits for an opponent.
        std::optional<Time::time_point> WaitsSince = {};
        Time::time_point AskedAt = {};
        int Game = 0;
        // Its game may have begun.
        int Draft = 0;
        std::string Chest;

        static void LastingMembers(auto& run, auto member) {
            member("Number", run.Number);
            member("Format", run.Format);
            member("Gems", run.Gems);
            member("Deck", run.Deck);
            member("Pool", run.Pool);
            member("HasBegun", run.HasBegun);
            member("Wins", run.Wins);
            member("Losses", run.Losses);
            member("Game", run.Game);
            member("Draft", run.Draft);
            member("Chest", run.Chest);
        }
    };

    Run& Of(const Account& player);
    void Begin(Run& run, const std::string& format, int gems);
    // The caller's, if it is the one that the path means.
    Run& Meant(const Request& request, const Account& caller);
    bool IsPlaying(const Run& run) { return run.Game && games_.IsRunning(run.Game); }
    bool HasMatch(const Run& run) { return run.Draft || IsPlaying(run); }
    // Drafts go over into games, or end without one.
    void Follow(Run& run, const Account& player);
    // The answer to somebody who waits: here is his game or draft.
    static Reply Found(const Run& run);
    void TakeResult(const Account& player, int game, bool hasWon);
    void Count(Run& run, const Account& player, bool hasWon);
    // The second one may be absent, and has this deck then.
    void StartGame(const Account& first, const Account& second, const std::string& deck = {});

    Reply Index(const Request& request, Account& caller);
    Reply Start(const Request& request, Account& caller);
    Reply Join(const Request& request, Account& caller);
    Reply Leave(const Request& request, Account& caller);
    Reply ShowDeck(const Request& request, Account& caller);
    Reply SaveDeck(const Request& request, Account& caller);

    Games& games_;
    Drafts& drafts_;
    Wishes& wishes_;
    Channels& channels_;
    Chests& chests_;
    Accounts& accounts_;
    std::chrono::duration<double> patience_;
    // By player.
    std::map<int, Run> runs_;
    int lastNumber_ = 0;
};

} // namespace standin
