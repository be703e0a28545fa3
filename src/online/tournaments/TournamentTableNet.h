/*
 * Serves the table screen from two places: the cached table is read below baseUrl, everything else
 * goes to the endpoints on the game server. Reads report through their callbacks, while Register
 * and Unregister have none because their reply replaces the screen. No tournament is remembered
 * here, so each call names its own.
 */
#pragma once

#include "online/tournaments/ITournamentTableNet.h"
#include "platform/core/scene/Component.h"

namespace quelt {

class TournamentTableNet : public ITournamentTableNet {
public:
    static constexpr const char* FetchTournamentDirectlyEndpoint = "/Tournaments/Refresh";
    static constexpr const char* RegisterEndpoint = "/Tournaments/Register";
    static constexpr const char* UnregisterEndpoint = "/Tournaments/UnRegister";
    static constexpr const char* GetPlayerDeckEndpoint = "/Tournaments/GetPlayerDeck";

    // The owner is needed for what is asked while the screen stays; the address is where the tables lie.
    TournamentTableNet(platform::Handle<platform::Component> owner, std::string baseUrl)
        : owner(std::move(owner)), baseUrl(std::move(baseUrl)) {}

    void FetchCachedTournamentData(int tournamentId, OnTable onSuccess, OnError onError) override;
    void FetchTournamentDataDirectly(int tournamentId, OnTable onSuccess, OnError onError) override;
    void Register(int tournamentId, std::optional<int> deckId) override;
    void Unregister(int tournamentId) override;
    void GetPlayerDeck(int playerId, int tournamentId, std::function<void(const std::string&)> onSuccess,
                       OnError onError) override;

private:
    platform::Handle<platform::Component> owner;
    // Has to end with its own separator, because the file name follows directly.
    std::string baseUrl;
};

} // namespace quelt
