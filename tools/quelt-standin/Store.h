#pragma once

#include "Accounts.h"

#include <chrono>
#include <set>

namespace standin {

// Sells cosmetics, deck slots and gold. Offers change at midnight (UTC); for developers the first ones stay
// for a day.
class Store {
public:
    Store(bool isForPlayers, Ledger& ledger);
    void Register(Calls& calls);
    // The next ones come after this time, and each day from then on.
    void ChangeIn(double seconds);

private:
    using Time = std::chrono::system_clock;

    struct Offer {
        const char* Type;
        std::string Id;
        int Quantity;
        int Price;
        int Owned;
        int MostOwned;
    };

    // By this clock the offers change at midnight.
    Time::time_point Now() const { return Time::now() + ahead_; }
    std::chrono::sys_days Today() const { return std::chrono::floor<std::chrono::days>(Now()); }
    Time::duration TimeLeft() const { return Today() + std::chrono::days(1) - Now(); }
    // Since the first offers.
    int DayNumber() const { return static_cast<int>((Today() - firstDay_).count()); }
    std::vector<Offer> OffersFor(const Account& player) const;
    // A number of its kind, and the sentence that says why the offer cannot be bought.
    std::pair<int, std::string> AvailabilityOf(const Offer& offer, const Account& player) const;
    Json RecordOf(const Offer& offer, const Account& player) const;
    Reply List(const Account& player);
    Reply Buy(const Request& request, Account& player);

    Time::duration ahead_{};
    std::chrono::sys_days firstDay_{};
    // The day, the player's id and what he has bought.
    std::set<std::tuple<int, int, std::string>> sold_;
};

} // namespace standin
