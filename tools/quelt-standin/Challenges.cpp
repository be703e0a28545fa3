#include "Challenges.h"

#include "foundation/Text.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace standin {

std::vector<Json> Challenges::EntriesFor(const Account& player) const {
    std::vector<Json> entries;
    for (const Challenge& challenge : challenges_)
        if (challenge.From.Player == &player || challenge.To == &player)
            entries.push_back({{"type", "challenge"},
                               {"timing", "Async"},
                               {"actionneeded", challenge.To == &player && !challenge.IsRejected},
                               {"challengeid", challenge.Id},
                               {"challengername", challenge.From.Player->Name},
                               {"status", challenge.IsRejected ? "Rejected" : "Open"},
                               {"opponentname", challenge.To->Name},
                               {"gametype", challenge.From.Type}});
    return entries;
}

Reply Challenges::Send(const Request& request, const Account& caller) {
    const std::string name = request.FormValue("opponent");
    const Account* opponent = accounts_.Named(name);
    if (!opponent) throw Refused(404, "There is no player named \"" + name + "\".");
    if (opponent == &caller) throw Refused(400, "You cannot challenge yourself.");
    const Wish wish = wishes_.Read(request, "deckslotid", caller);
    if (isForPlayers_ && opponent->IsAbsent) {
        wishes_.Start(wish, wishes_.OfAbsent(opponent), true);
        return OkReply();
    }
    challenges_.push_back({++lastId_, wish, opponent});
    channels_.Notify(*opponent, caller.Name + " has challenged you to a game.", "");
    return OkReply();
}

Challenges::Challenge& Challenges::Find(const Request& request, const Account& caller) {
    const int id = zub::ParseInt(request.FormValue("challengeid"));
    const auto challenge = std::ranges::find_if(challenges_, [&](const Challenge& one) {
        return one.Id == id && one.To == &caller && !one.IsRejected;
    });
    if (challenge == challenges_.end()) throw Refused(404, "This challenge is no longer open.");
    return *challenge;
}

Reply Challenges::Accept(const Request& request, const Account& caller) {
    const Challenge challenge = Find(request, caller);
    wishes_.Start(challenge.From, wishes_.Read(request, "deckslotid", caller), true);
    std::erase_if(challenges_, [&](const Challenge& one) { return one.Id == challenge.Id; });
    return OkReply();
}

Reply Challenges::Reject(const Request& request, const Account& caller) {
    Challenge& challenge = Find(request, caller);
    challenge.IsRejected = true;
    channels_.Notify(*challenge.From.Player, caller.Name + " has declined your challenge.", "");
    return OkReply();
}

void Challenges::Register(Calls& calls) {
    const std::pair<const char*, Reply (Challenges::*)(const Request&, const Account&)> known[] = {
        {"POST /NewMatch/Challenge", &Challenges::Send},
        {"POST /NewMatch/AcceptChallenge", &Challenges::Accept},
        {"POST /NewMatch/RejectChallenge", &Challenges::Reject},
    };
    for (const auto& [call, serve] : known) calls.AddForPlayers(call, std::bind_front(serve, this));
}

} // namespace standin
