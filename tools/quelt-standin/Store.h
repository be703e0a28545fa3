#pragma once

#include "Accounts.h"

#include <chrono>
#include <set>

namespace standin {

// Sells cosmetics, deck slots and gold. Offers change once a day.
class Store {
public:
    void Register(Calls& calls);
    // The next ones come after this time, and each day from then on.
    void ChangeIn(double seconds);

private:
    using Time = std::chrono::steady_clock;

    struct Offer {
        const char* Type;
        std::string Id;
        int Quantity;
        int Price;
        int Owned;
        int MostOwned;
    };

    void KeepTime();
    std::vector<Offer> OffersFor(const Account& player) const;
    // A number of its kind, and the sentence that says why the offer cannot be bought.
    std::pair<int, std::string> AvailabilityOf(const Offer& offer, const Account& player) const;
    Json RecordOf(const Offer& offer, const Account& player) const;
    Reply List(const Account& player);
    Reply Buy(const Request& request, Account& player);

    std::size_t day_ = 0;
    Time::time_point changesAt_ = Time::now() + std::chrono::hours(24);
    // Today, as the player's id and what he has bought.
    std::set<std::pair<int, std::string>> sold_;
};

} // namespace standin
