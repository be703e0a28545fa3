#pragma once

#include "Decks.h"
#include "Failures.h"
#include "Games.h"

#include <memory>

namespace standin {

struct StandInOptions {
    int Port = 0; // 0: any that is free
    // Keeps all that lasts; may be missing at first. Without one nothing outlasts the server.
    std::filesystem::path DataFile = {};
    // Players make their accounts themselves, and find nothing that is meant for developers and tests.
    bool IsForPlayers = false;
    // Seconds until who waits for an opponent plays against the server: players anywhere, others in the
    // arena.
    double Patience = 10;
};

// A small game server for tests and developers, on this machine alone. docs/tools.md lists its accounts and
// calls. It runs on a thread of its own; all members may be called from any other.
class StandIn {
public:
    explicit StandIn(StandInOptions options = {});
    ~StandIn();

    int Port() const;
    // "http://127.0.0.1:12345", for "game-server" and the services beside it.
    std::string Url() const;
    // "ws://127.0.0.1:12345", for "notification-server".
    std::string SocketUrl() const;
    // For "network-key".
    std::string NetworkKey() const;

    void AddFailure(const Failure& failure);
    void ClearFailures();
    // The same seed and the same requests give the same failures.
    void SeedFailures(unsigned seed);

    // Everything that developers and tests have asked so far, also what then failed; with a part of an
    // address only what went there.
    std::vector<Request> Requests(const std::string& addressPart = {}) const;
    void ForgetRequests();

    // The "Auth" of a player, and what the server keeps of him.
    std::string TokenOf(const std::string& player) const;
    std::vector<DeckSlot> DecksOf(const std::string& player) const;
    Account AccountOf(const std::string& player) const;
    void ChangeAccount(const std::string& player, const std::function<void(Account&)>& change);
    // When the store has new offers.
    void ChangeOffersIn(double seconds);

    // An online game of two players; gives its number.
    int StartGame(const std::string& first, const std::string& second, GameStart start = {});
    std::vector<StoredMove> MovesOf(int game) const;
    // A draft of two players; gives its number.
    int StartDraft(const std::string& first, const std::string& second, bool isAsync = false);
    // Where a game stands, as the rules describe it (DescribeState), or a draft (Drafts::StateOf), in JSON.
    std::string StateOf(int match) const;
    // As if so many seconds had gone by in a game or draft.
    void PassTime(int match, double seconds);

    // Begins a tournament, or its next round; the last one ends it.
    void MoveTournamentOn(int id);

    // The player's next run in the arena; without a format there is none.
    void OfferRun(const std::string& player, const std::string& format, int gems = 0);
    // For who waits there.
    void FindOpponent(const std::string& player);

    // A notification for a player, `extra` being a JSON object as text or empty, and a line for everybody's
    // radar. They reach the websockets that are open now, and tell how many these are.
    int Notify(const std::string& player, const std::string& message, const std::string& extra = {});
    int SendRadar(const std::string& message);

private:
    struct State;
    std::unique_ptr<State> state_;
};

} // namespace standin

using standin::StandIn;
