#pragma once

#include "Matches.h"
#include "Wishes.h"

namespace standin {

// Clients ask every 15 seconds. Whoever misses that twice has gone, or has long read of his game.
constexpr auto LongestSilence = std::chrono::seconds(35);

// How a player stands who waits for an opponent, as clients number it.
enum class QueueStatus { InQueue, InGame, LeftQueue };
// Names the game or draft that he has got.
Reply QueueReply(QueueStatus status, int game = 0, int draft = 0);

// Where players wait for an opponent. In real time they keep asking, by turns they come back some day.
class Queue {
public:
    // Who waits for more than `patience` seconds, or by turns at all, plays against the server. Without that
    // everybody waits until somebody else comes.
    Queue(Matches& matches, Wishes& wishes, Wire& net, std::optional<double> patience, Ledger& ledger)
        : matches_(matches), wishes_(wishes), net_(net), patience_(patience) {
        ledger.Keep("LastPlace", lastId_);
    }
    void Register(Calls& calls);

    // The player's places as the list of all that goes on for him shows them.
    std::vector<Json> EntriesFor(const Account& player);

private:
    using Time = std::chrono::steady_clock;

    struct Place {
        int Id;
        Wish What;
        bool IsAsync;
        Time::time_point AskedAt = Time::now();
        int Match = 0; // once there is an opponent
    };

    Reply Join(const Request& request, const Account& caller);
    Reply JoinAsync(const Request& request, const Account& caller);
    Reply Leave(const Request& request, const Account& caller);
    Reply LeavePlace(const Request& request, const Account& caller);
    // Takes a place, or keeps it, and gives the number of the match if somebody else waits for the same.
    int Wait(const Wish& wish, bool isAsync);
    // Somebody absent, for who still waits there.
    void FindOpponent(int place);
    Reply Found(int match) const;
    // The one in real time; null when he has none.
    Place* PlaceOf(const Account& player);
    void ForgetOldPlaces();

    Matches& matches_;
    Wishes& wishes_;
    Wire& net_;
    std::optional<double> patience_;
    std::vector<Place> places_;
    int lastId_ = 0;
};

} // namespace standin
