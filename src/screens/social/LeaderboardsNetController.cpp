/*
 * Gets the list of leaderboards and single pages of them from the game server. Both public calls
 * only build the address and leave the rest to fetch, which sends the request with the player's
 * headers, parses the reply into the record that the callback takes, and turns to the login when
 * the server does not know the token.
 */
#include "screens/social/LeaderboardsNetController.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Format.h"
#include "net/login/LoginStarter.h"
#include "net/www/HttpStatusException.h"
#include "net/www/RecordRequest.h"
#include "net/www/ZubNetwork.h"

namespace quelt {

const zub::MemberTable LeaderboardsNetController::Members{"LeaderboardsNetController", &Component::Members};

namespace {

// The callers do not name Record: it is deduced from the parameter of onReceived.
template <class Record>
void fetch(platform::Component& owner, const std::string& address,
           std::function<void(const Record&)> onReceived) {
    const auto read = [](const std::string& reply) {
        Record record;
        // Thrown, so that a record which could not be read is not returned half filled.
        if (const auto failure = ReadReply(record, reply)) throw *failure;
        return record;
    };
    // Without a session it would be tried in vain.
    SubmitOptions options{.errorStatusCode = HttpStatusException::UnknownToken,
                          .errorCallback = &LoginStarter::SignInAndReturn};
    ZubNetworkExtensions::Submit<Record>(ZubNetworkRequest::Get(QueltClientConfig::GameServerUrl() + address,
                                                                LoginInfo::Instance()->GetAuthHeaders()),
                                         owner, read, std::move(onReceived), std::move(options));
}

} // namespace

void LeaderboardsNetController::FetchAllLeaderboards(
    const std::string& path, std::function<void(const JsonLeaderboardRoot&)> onReceived) {
    fetch(*this, path + "?ts=" + ZubNetwork::Timestamp(), std::move(onReceived));
}

void LeaderboardsNetController::FetchLeaderboardsAtUrl(
    const std::string& path, int firstRow, int pageSize,
    std::function<void(const JsonLeaderboardsAtUrlRoot&)> onReceived) {
    // The path must bring no query of its own. Row 40 with a page size of 20 gives
    // "?from=40&pagesize=20&ts=" and the timestamp.
    fetch(*this,
          path + zub::Format("?from={0}&pagesize={1}&ts={2}", firstRow, pageSize, ZubNetwork::Timestamp()),
          std::move(onReceived));
}

} // namespace quelt
