#pragma once

#include "online/tournaments/TournamentTableRecords.h"

#include <functional>

namespace quelt {

class HttpStatusException;

// What the screen of a tournament asks the game server.
class ITournamentTableNet {
public:
    using OnTable = std::function<void(const Screens::TournamentTable::Net::JsonTournamentsTable_Root&)>;
    using OnError = std::function<void(const HttpStatusException&)>;

    virtual ~ITournamentTableNet() = default;
    // A file that may be some seconds old, and costs the server nothing.
    virtual void FetchCachedTournamentData(int tournamentId, OnTable onSuccess, OnError onError) = 0;
    virtual void FetchTournamentDataDirectly(int tournamentId, OnTable onSuccess, OnError onError) = 0;
    // These two lead to a new screen of the tournament. The deck is told by its slot.
    virtual void Register(int tournamentId, std::optional<int> deckId) = 0;
    virtual void Unregister(int tournamentId) = 0;
    // Gives the text by which decks are shared.
    virtual void GetPlayerDeck(int playerId, int tournamentId,
                               std::function<void(const std::string& deck)> onSuccess, OnError onError) = 0;
};

} // namespace quelt
