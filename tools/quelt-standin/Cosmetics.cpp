#include "Cosmetics.h"

#include "Accounts.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace standin {

namespace {

// How players see which ones are theirs, and choose one.
void addCalls(Calls& calls, const std::string& kind, const std::string& name,
              std::vector<std::string> Account::*owned, std::string Account::*choice) {
    calls.AddForPlayers("GET /Profiles/" + kind, [=](const Request&, const Account& caller) {
        return OkReply({{kind, caller.*owned}});
    });
    calls.AddForPlayers("POST /Profiles/Set" + name, [=](const Request& request, Account& caller) {
        const std::string value = request.FormValue(name);
        if (std::ranges::find(caller.*owned, value) == (caller.*owned).end())
            throw Failed("You do not own this " + name + ".");
        caller.*choice = value;
        return OkReply();
    });
}

} // namespace

void RegisterCosmetics(Calls& calls) {
    addCalls(calls, "avatars", "avatar", &Account::Avatars, &Account::Avatar);
    addCalls(calls, "playmats", "playmat", &Account::Playmats, &Account::Playmat);
    calls.AddForPlayers("GET /Profiles/UserFoils2", [](const Request&, const Account& caller) {
        Json owned = Json::object();
        for (const auto& [card, count] : caller.Foils) owned[card] = count;
        return OkReply({{"foils", owned}});
    });
}

} // namespace standin
