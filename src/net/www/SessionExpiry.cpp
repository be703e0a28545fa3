/*
 * Records that the session has expired when the game server answers 401 to a request that carried
 * the session's present token.
 */
#include "net/www/SessionExpiry.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "net/www/HttpStatusException.h"
#include "platform/core/WebRequest.h"

#include <algorithm>

namespace quelt {

void EndForgottenSession(std::int64_t status, const std::string& url, const platform::WebPairs& headers) {
    if (status != HttpStatusException::UnknownToken || !LoginInfo::IsSignedIn() ||
        !platform::WebRequest::IsSameServer(url, QueltClientConfig::GameServerUrl()))
        return;
    LoginInfo& session = *LoginInfo::Instance();
    const platform::WebPairs::value_type own{"Auth", session.UserToken()};
    // If the request was sent with token "A" and the session now holds "B", nothing matches and
    // the newer session stays.
    if (std::ranges::find(headers, own) != headers.end()) session.RecordExpiry();
}

} // namespace quelt
