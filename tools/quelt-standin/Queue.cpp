#include "Queue.h"

#include <nlohmann/json.hpp>

namespace standin {

namespace {

enum Status { InQueue, InGame, LeftQueue };

// Clients ask every 15 seconds. Whoever misses that twice has gone, or has long read of his game.
constexpr auto patience = std::chrono::seconds(35);

Reply statusReply(Status status, int game = 0) {
    return JsonReply({{"status", static_cast<int>(status)},
                      {"gameid", game ? Json(game) : Json()},
                      {"draftid", nullptr},
                      {"message", ""}});
}

} // namespace

void Queue::ForgetOldPlaces() {
    std::erase_if(places_, [](const auto& entry) { return Time::now() - entry.second.AskedAt > patience; });
}

Reply Queue::Join(const Request& request, const Account& caller) {
    ForgetOldPlaces();
    Place& own = places_[&caller];
    // Told again, since the answer may have been lost, but not for ever: the next join is for a new game.
    if (own.Game && games_.IsRunning(own.Game)) return statusReply(InGame, own.Game);
    own = {request.FormValue("mmdata"), Time::now()};
    for (auto& [other, place] : places_) {
        if (other == &caller || place.Game || place.Wish != own.Wish) continue;
        own.Game = place.Game = games_.Start(*other, caller, own.Wish);
        const std::string extra = Json{{"gameid", std::to_string(own.Game)}}.dump();
        channels_.Notify(*other, "Your game with " + caller.Name + " begins.", extra);
        channels_.Notify(caller, "Your game with " + other->Name + " begins.", extra);
        return statusReply(InGame, own.Game);
    }
    return statusReply(InQueue);
}

Reply Queue::Leave(const Account& caller) {
    ForgetOldPlaces();
    const auto own = places_.find(&caller);
    if (own != places_.end() && own->second.Game) return statusReply(InGame, own->second.Game);
    if (own != places_.end()) places_.erase(own);
    return statusReply(LeftQueue);
}

void Queue::Register(Calls& calls) {
    calls.AddForPlayers(
        "POST /newmatch/JoinRealTimeQueue3",
        [this](const Request& request, const Account& caller) { return Join(request, caller); });
    for (const char* call : {"POST /newmatch/LeaveRealTimeQueue2", "POST /newmatch/LeaveRealTimeQueue3"})
        calls.AddForPlayers(call, [this](const Request&, const Account& caller) { return Leave(caller); });
}

} // namespace standin
