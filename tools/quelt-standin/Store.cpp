#include "Store.h"

#include "Control.h"
#include "foundation/Text.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace standin {

namespace {

// One row a day.
struct Day {
    std::pair<const char*, int> Foils[3]; // with their prices
    const char* Avatar;
    const char* Playmat;
};
constexpr Day days[] = {
    {{{"ice_drake", 400}, {"steel_golem", 250}, {"gold_dragon", 1500}}, "Druid", "wild2"},
    {{{"soul_hunter", 650}, {"amnesia", 200}, {"angel_of_death", 1500}}, "OldKing", "sage2"},
    {{{"time_walker", 650}, {"necromancer_lord", 650}, {"dark_leader", 250}}, "Witch", "evil2"},
};
constexpr std::pair<int, int> goldForGems[] = {{1000, 10}, {2750, 25}, {6000, 50}, {13000, 100}};

constexpr int slotsOfPack = 4, firstSlots = 8;
constexpr int noLimit = 1'000'000;

enum Availability { Available, NotEnoughCurrency, AlreadyPurchasedToday, MaxItemsOwned };

bool isGold(const char* type) {
    return std::string_view(type) == "Gold";
}

int countOf(const std::vector<std::string>& owned, const char* name) {
    return static_cast<int>(std::ranges::count(owned, name));
}

} // namespace

Store::Store(bool isForPlayers, Ledger& ledger) {
    if (!isForPlayers) {
        ahead_ = Today() - Now();
        firstDay_ = DayNumber();
    }
    ledger.Keep("Sold", sold_);
}

void Store::ChangeIn(double seconds) {
    ahead_ += TimeLeft() - std::chrono::duration_cast<Time::duration>(std::chrono::duration<double>(seconds));
}

std::vector<Store::Offer> Store::OffersFor(const Account& player) const {
    const Day& day = days[(DayNumber() - firstDay_) % std::size(days)];
    std::vector<Offer> offers;
    for (const auto& [card, price] : day.Foils) {
        const auto owned = player.Foils.find(card);
        offers.push_back(
            {"Foil", card, 1, price, owned == player.Foils.end() ? 0 : owned->second, Account::MostFoils});
    }
    offers.push_back({"Avatar", day.Avatar, 1, 300, countOf(player.Avatars, day.Avatar), 1});
    offers.push_back({"Playmat", day.Playmat, 1, 500, countOf(player.Playmats, day.Playmat), 1});
    offers.push_back({"DeckSlots", "deck-slots", 1, 800,
                      (static_cast<int>(player.DeckSlots) - firstSlots) / slotsOfPack, 10});
    for (const auto& [gold, gems] : goldForGems)
        offers.push_back({"Gold", "gold-" + std::to_string(gold), gold, gems, 0, noLimit});
    return offers;
}

std::pair<int, std::string> Store::AvailabilityOf(const Offer& offer, const Account& player) const {
    if (offer.Owned >= offer.MostOwned) return {MaxItemsOwned, "You cannot have any more of these."};
    if (sold_.contains({DayNumber(), player.Id, offer.Id}))
        return {AlreadyPurchasedToday, "You have already bought this today. Come back tomorrow."};
    if (offer.Price > (isGold(offer.Type) ? player.Gems : player.Gold))
        return {NotEnoughCurrency, isGold(offer.Type) ? "You don't have enough gems for this."
                                                      : "You don't have enough gold for this."};
    return {Available, ""};
}

Json Store::RecordOf(const Offer& offer, const Account& player) const {
    const auto [availability, reason] = AvailabilityOf(offer, player);
    return {{"stringid", offer.Id},
            {"availability", availability},
            {"unabletobuyreason", reason},
            {"type", offer.Type},
            {"quantity", offer.Quantity},
            {"price", offer.Price},
            {"pricetype", isGold(offer.Type) ? "Gems" : "Gold"},
            {"owned", offer.Owned}};
}

Reply Store::List(const Account& player) {
    Json items = Json::array(), exchanges = Json::array();
    for (const Offer& offer : OffersFor(player))
        (isGold(offer.Type) ? exchanges : items).push_back(RecordOf(offer, player));
    const std::chrono::duration<double> left = TimeLeft();
    return OkReply({{"goldleft", player.Gold},
                    {"gemsleft", player.Gems},
                    {"timeruntilupdate", std::to_string(left.count())},
                    {"items", items},
                    {"exchanges", exchanges}});
}

Reply Store::Buy(const Request& request, Account& player) {
    const auto answer = [&](const std::string& error) {
        return JsonReply({{"result", error.empty() ? "ok" : "err"},
                          {"Error", error},
                          {"GoldLeft", player.Gold},
                          {"GemsLeft", player.Gems}});
    };
    const std::vector<Offer> offers = OffersFor(player);
    const auto offer = std::ranges::find_if(offers, [&](const Offer& candidate) {
        return candidate.Id == request.QueryValue("item") &&
               candidate.Type == request.QueryValue("itemType") &&
               std::to_string(candidate.Quantity) == request.QueryValue("amount");
    });
    if (offer == offers.end()) return answer("This offer has ended.");
    const std::string reason = AvailabilityOf(*offer, player).second;
    if (!reason.empty()) return answer(reason);

    (isGold(offer->Type) ? player.Gems : player.Gold) -= offer->Price;
    const std::string_view type = offer->Type;
    if (type == "Foil") ++player.Foils[offer->Id];
    if (type == "Avatar") player.Avatars.push_back(offer->Id);
    if (type == "Playmat") player.Playmats.push_back(offer->Id);
    if (type == "DeckSlots") player.DeckSlots += slotsOfPack;
    if (type == "Gold") player.Gold += offer->Quantity;
    if (type == "Foil") {
        std::erase_if(sold_, [this](const auto& sale) { return std::get<0>(sale) != DayNumber(); });
        sold_.emplace(DayNumber(), player.Id, offer->Id);
    }
    return answer("");
}

void Store::Register(Calls& calls) {
    calls.AddForPlayers("GET /Store", [this](const Request&, const Account& caller) { return List(caller); });
    calls.AddForPlayers("POST /Store/Buy",
                        [this](const Request& request, Account& caller) { return Buy(request, caller); });
    calls.Add(std::string("POST ") + controlPath + "offers", [this](const Request& request) {
        ChangeIn(zub::ParseDouble(request.FormValue("seconds")));
        return OkReply();
    });
}

} // namespace standin
