#include "Queue.h"

#include "foundation/Text.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace standin {

Reply QueueReply(QueueStatus status, int game, int draft) {
    return JsonReply({{"status", static_cast<int>(status)},
                      {"gameid", game ? Json(game) : Json()},
                      {"draftid", draft ? Json(draft) : Json()},
                      {"message", ""}});
}

std::vector<Json> Queue::EntriesFor(const Account& player) {
    ForgetOldPlaces();
    std::vector<Json> entries;
    for (const Place& place : places_)
        if (place.What.Player == &player && !place.Match)
            entries.push_back({{"type", "queue"},
                               {"timing", place.IsAsync ? "Async" : "RealTime"},
                               {"actionneeded", false},
                               {"queueid", place.Id},
                               {"gametype", place.What.Type}});
    return entries;
}

void Queue::ForgetOldPlaces() {
    std::erase_if(places_, [](const Place& place) {
        return place.IsAsync ? place.Match != 0 : Time::now() - place.AskedAt > LongestSilence;
    });
}

Queue::Place* Queue::PlaceOf(const Account& player) {
    ForgetOldPlaces();
    const auto place = std::ranges::find_if(
        places_, [&](const Place& one) { return !one.IsAsync && one.What.Player == &player; });
    return place == places_.end() ? nullptr : &*place;
}

int Queue::Wait(const Wish& wish, bool isAsync) {
    const auto isOwn = [&](const Place& place) {
        return place.What.Player == wish.Player && place.IsAsync == isAsync &&
               (!isAsync || place.What.Type == wish.Type);
    };
    auto own = std::ranges::find_if(places_, isOwn);
    const bool waitsAlready = own != places_.end() && !own->Match;
    if (own == places_.end()) own = places_.insert(own, {++lastId_, {}, isAsync});
    *own = {own->Id, wish, isAsync};
    for (Place& place : places_) {
        if (place.What.Player == wish.Player || place.IsAsync != isAsync || place.Match ||
            place.What.TypeWith(wish).empty())
            continue;
        return own->Match = place.Match = wishes_.Start(place.What, wish, isAsync);
    }
    if (patience_ && isAsync)
        FindOpponent(own->Id);
    else if (patience_ && !waitsAlready)
        net_.After(*patience_, [this, id = own->Id] { FindOpponent(id); });
    return 0;
}

void Queue::FindOpponent(int id) {
    ForgetOldPlaces();
    const auto place = std::ranges::find(places_, id, &Place::Id);
    if (place == places_.end() || place->Match) return;
    place->Match = wishes_.Start(place->What, wishes_.OfAbsent(), place->IsAsync);
}

Reply Queue::Found(int match) const {
    return matches_.IsDraft(match) ? QueueReply(QueueStatus::InGame, 0, match)
                                   : QueueReply(QueueStatus::InGame, match);
}

Reply Queue::Join(const Request& request, const Account& caller) {
    const Place* own = PlaceOf(caller);
    // Told again, since the answer may have been lost, but not for ever: the next join is for a new game.
    if (own && own->Match && matches_.IsRunning(own->Match)) return Found(own->Match);
    const int match = Wait(wishes_.Read(request, "deckslotnumber", caller), false);
    return match ? Found(match) : QueueReply(QueueStatus::InQueue);
}

Reply Queue::JoinAsync(const Request& request, const Account& caller) {
    Wait(wishes_.Read(request, "deckslotnumber", caller), true);
    return OkReply();
}

Reply Queue::Leave(const Request&, const Account& caller) {
    const Place* own = PlaceOf(caller);
    if (own && own->Match) return Found(own->Match);
    if (own) places_.erase(places_.begin() + (own - places_.data()));
    return QueueReply(QueueStatus::LeftQueue);
}

// Who has left already, or has got his game, hears the same.
Reply Queue::LeavePlace(const Request& request, const Account& caller) {
    std::erase_if(places_, [&, id = zub::ParseInt(request.FormValue("queueid"))](const Place& place) {
        return place.Id == id && place.What.Player == &caller && !place.Match;
    });
    return OkReply();
}

void Queue::Register(Calls& calls) {
    const std::pair<const char*, Reply (Queue::*)(const Request&, const Account&)> known[] = {
        {"POST /newmatch/JoinRealTimeQueue3", &Queue::Join},
        {"POST /newmatch/LeaveRealTimeQueue2", &Queue::Leave},
        {"POST /newmatch/LeaveRealTimeQueue3", &Queue::Leave},
        {"POST /NewMatch/JoinAsyncQueue", &Queue::JoinAsync},
        {"POST /NewMatch/LeaveQueue", &Queue::LeavePlace},
    };
    for (const auto& [call, serve] : known) calls.AddForPlayers(call, std::bind_front(serve, this));
}

} // namespace standin
