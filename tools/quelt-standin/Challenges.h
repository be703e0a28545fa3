#pragma once

#include "Wishes.h"

namespace standin {

// Games by turns that one player proposes to another.
class Challenges {
public:
    // For players somebody absent accepts at once.
    Challenges(Accounts& accounts, Wishes& wishes, Channels& channels, bool isForPlayers, Ledger& ledger)
        : accounts_(accounts), wishes_(wishes), channels_(channels), isForPlayers_(isForPlayers) {
        ledger.Keep("LastChallenge", lastId_);
    }
    void Register(Calls& calls);

    // Those of the player, on either side, as the list of all that goes on for him shows them.
    std::vector<Json> EntriesFor(const Account& player) const;

private:
    struct Challenge {
        int Id;
        Wish From;
        const Account* To;
        bool IsRejected = false;
    };

    Reply Send(const Request& request, const Account& caller);
    Reply Accept(const Request& request, const Account& caller);
    Reply Reject(const Request& request, const Account& caller);
    // One that waits for the caller's answer.
    Challenge& Find(const Request& request, const Account& caller);

    Accounts& accounts_;
    Wishes& wishes_;
    Channels& channels_;
    bool isForPlayers_;
    // Accepted ones are gone, the game takes their place.
    std::vector<Challenge> challenges_;
    int lastId_ = 0;
};

} // namespace standin
