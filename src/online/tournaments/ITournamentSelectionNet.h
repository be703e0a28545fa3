#pragma once

#include "online/tournaments/TournamentSelectionRecords.h"

#include <functional>

namespace quelt {

class HttpStatusException;

// What the list of tournaments asks the game server.
class ITournamentSelectionNet {
public:
    using Lobby = Screens::TournamentSelection::Net::JsonTournamentsSelection_Root;
    using Tournaments = std::vector<Screens::TournamentSelection::Net::TournamentJson>;
    using OnError = std::function<void(const HttpStatusException&)>;

    virtual ~ITournamentSelectionNet() = default;
    virtual void FetchAllTournaments(std::function<void(const Lobby&)> onSuccess, OnError onError) = 0;
    // Those of one kind; the lobby names its address.
    virtual void FetchTournamentPage(const std::string& url,
                                     std::function<void(const Tournaments&)> onSuccess, OnError onError) = 0;
};

} // namespace quelt
