#pragma once

#include "Drafts.h"

namespace standin {

// Games and drafts alike, by their numbers.
class Matches {
public:
    Matches(Games& games, Drafts& drafts) : games_(games), drafts_(drafts) {}
    void Register(Calls& calls);

    bool IsDraft(int id) const { return drafts_.Has(id); }
    bool IsRunning(int id) { return IsDraft(id) ? drafts_.IsRunning(id) : games_.IsRunning(id); }
    std::string StateOf(int id) { return IsDraft(id) ? drafts_.StateOf(id) : games_.StateOf(id); }
    void PassTime(int id, double seconds) {
        IsDraft(id) ? drafts_.PassTime(id, seconds) : games_.PassTime(id, seconds);
    }
    // The player's, as the list of all that goes on for him shows them.
    std::vector<Json> EntriesFor(const Account& player);

private:
    Reply Next(const Request& request, const Account& caller);

    Games& games_;
    Drafts& drafts_;
};

} // namespace standin
