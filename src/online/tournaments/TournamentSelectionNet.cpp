/*
 * Sends the two requests behind the list of tournaments and has their answers read into records.
 * The lobby comes from a fixed path on the game server, and the addresses in it are what
 * FetchTournamentPage is then called with.
 */
#include "online/tournaments/TournamentSelectionNet.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "net/www/RecordRequest.h"
#include "net/www/ZubNetwork.h"

namespace quelt {

using This = TournamentSelectionNet;

const zub::MemberTable This::Members{"TournamentSelectionNet", &Component::Members};

void This::FetchAllTournaments(std::function<void(const Lobby&)> onSuccess, OnError onError) {
    FetchRecord(ZubNetworkRequest::Get(QueltClientConfig::GameServerUrl() + FetchAllTournamentsEndpoint,
                                       LoginInfo::Instance()->GetAuthHeaders()),
                *this, std::move(onSuccess), std::move(onError));
}

void This::FetchTournamentPage(const std::string& url, std::function<void(const Tournaments&)> onSuccess,
                               OnError onError) {
    // The timestamp makes the address differ from earlier ones, so a cache on the way does not
    // answer with an old list. As it begins with "?", the address must not have a query of its
    // own.
    FetchRecord(ZubNetworkRequest::Get(url + "?ts=" + ZubNetwork::Timestamp(),
                                       LoginInfo::Instance()->GetAuthHeaders()),
                *this, std::move(onSuccess), std::move(onError));
}

} // namespace quelt
