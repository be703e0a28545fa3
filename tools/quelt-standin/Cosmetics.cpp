#include "Cosmetics.h"

#include "Accounts.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace standin {

namespace {

const std::vector<std::string> avatars{
    "MurderousNecromancer", "Succubus", "Knight", "Follower", "ElfQueen", "Count", "SunPriest", "Owl"};
const std::vector<std::string> playmats{"good1", "good2", "sage1", "wild1", "evil1"};

// How players see which ones are theirs, and choose one.
void addCalls(Calls& calls, const std::string& kind, const std::string& name,
              const std::vector<std::string>& owned, std::string Account::*choice) {
    calls.AddForPlayers("GET /Profiles/" + kind, [=](const Request&, const Account&) {
        return OkReply({{kind, owned}});
    });
    calls.AddForPlayers("POST /Profiles/Set" + name, [=](const Request& request, Account& caller) {
        const std::string value = request.FormValue(name);
        if (std::ranges::find(owned, value) == owned.end()) throw Failed("You do not own this " + name + ".");
        caller.*choice = value;
        return OkReply();
    });
}

} // namespace

void RegisterCosmetics(Calls& calls) {
    addCalls(calls, "avatars", "avatar", avatars, &Account::Avatar);
    addCalls(calls, "playmats", "playmat", playmats, &Account::Playmat);
}

} // namespace standin
