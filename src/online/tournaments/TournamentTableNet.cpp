/*
 * Turns each request of the tournament table into an address and hands it to the network helpers.
 * The two table reads and the deck query pass the owner component along and answer through
 * callbacks. Registering and unregistering share change(), which has no callbacks: its answer is a
 * newly opened screen.
 */
#include "online/tournaments/TournamentTableNet.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Format.h"
#include "net/www/DoNetwork.h"
#include "net/www/RecordRequest.h"
#include "net/www/ServerReply.h"
#include "net/www/ZubNetwork.h"
#include "online/tournaments/TournamentTableStarter.h"
#include "shell/nav/Nav2Manager.h"

namespace quelt {

using This = TournamentTableNet;

namespace {

// The call brings its own leading slash and query, as in "/Tournaments/Refresh?tid=7", since
// nothing is put between it and the server's address.
ZubNetworkRequest post(const std::string& call) {
    return ZubNetworkRequest::Post(QueltClientConfig::GameServerUrl() + call,
                                   LoginInfo::Instance()->GetAuthHeaders());
}

// Then the tournament is shown anew, in place of the old screen and the one that waited.
void change(const std::string& call) {
    // The reply action captures nothing, so it does not depend on this object, whose screen is
    // about to go. Open gets neither address nor id and so falls back on the pair that StartScreen
    // stored; false asks the server for a table that already has the change.
    DoNetwork::PushSubmitOnce(post(call), "Please wait", [](const std::string& reply) {
        AcceptedReply(reply);
        Nav2Manager::Instance()->SetupPop(2);
        TournamentTableStarter::Open({}, {}, false);
    });
}

} // namespace

void This::FetchCachedTournamentData(int tournamentId, OnTable onSuccess, OnError onError) {
    // With id 7 the address ends in "t7.json?ts=" and the time. The time makes each address a new
    // one, so that no web cache answers with an old table.
    const std::string url =
        zub::Format("{0}t{1}.json", baseUrl, tournamentId) + "?ts=" + ZubNetwork::Timestamp();
    FetchRecord(ZubNetworkRequest::Get(url, LoginInfo::Instance()->GetAuthHeaders()), *owner,
                std::move(onSuccess), std::move(onError));
}

void This::FetchTournamentDataDirectly(int tournamentId, OnTable onSuccess, OnError onError) {
    FetchRecord(post(zub::Format("{0}?tid={1}", FetchTournamentDirectlyEndpoint, tournamentId)), *owner,
                std::move(onSuccess), std::move(onError));
}

// Without a deck the parameter is left out altogether. Presence decides, not the value: deck 0
// would still be sent as "&deckId=0".
void This::Register(int tournamentId, std::optional<int> deckId) {
    change(zub::Format("{0}?tid={1}", RegisterEndpoint, tournamentId) +
           (deckId ? "&deckId=" + std::to_string(*deckId) : ""));
}

void This::Unregister(int tournamentId) {
    change(zub::Format("{0}?tid={1}", UnregisterEndpoint, tournamentId));
}

void This::GetPlayerDeck(int playerId, int tournamentId, std::function<void(const std::string&)> onSuccess,
                         OnError onError) {
    SubmitAccepted(post(zub::Format("{0}?pid={1}&tid={2}", GetPlayerDeckEndpoint, playerId, tournamentId)),
                   *owner, std::move(onSuccess), onError);
}

} // namespace quelt
