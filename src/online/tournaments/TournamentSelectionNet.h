/*
 * Declares the component that fetches tournaments over HTTP for the selection screen, behind an
 * interface, so that the controller does not depend on the network code.
 */
#pragma once

#include "online/tournaments/ITournamentSelectionNet.h"
#include "platform/core/scene/Component.h"

namespace quelt {

// Stands where no view hides it: hidden components get no answers.
class TournamentSelectionNet : public platform::Component, public ITournamentSelectionNet {
public:
    // Put directly behind the server's address, hence the slash in front.
    static constexpr const char* FetchAllTournamentsEndpoint = "/TournamentLobby";

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void FetchAllTournaments(std::function<void(const Lobby&)> onSuccess, OnError onError) override;
    // The url is complete, as the lobby gives it; no server address is put before it.
    void FetchTournamentPage(const std::string& url, std::function<void(const Tournaments&)> onSuccess,
                             OnError onError) override;
};

} // namespace quelt
