#pragma once

#include "net/login/LoginRecords.h"
#include "net/login/sso/GCIdentityPlugin.h"
#include "net/login/sso/SsoPlatforms.h"
#include "net/www/ZubNetworkExtensions.h"

#include <functional>
#include <string>
#include <string_view>

namespace quelt {

class NetworkPopup;

// What all account screens do alike.
class LoginTools {
public:
    using LoggedIn = std::function<void(const LoginResponse&)>;
    using Failed = ZubNetworkExtensions::Failure;

    static std::string BuildUrl(std::string_view endpoint);
    // Without the token: who asks here has none, or wants another.
    static platform::WebPairs GetHeaders();
    // Throws a FormatError when the text is no such answer.
    static LoginResponse ParseLoginResponse(const std::string& text);
    // Reads the answer and hands it on; what is none counts as a failed request.
    static ZubNetworkExtensions::Success ReadLogin(LoggedIn onSuccess, Failed onFailure);
    // Posts a JSON object and reads the answer. The body may hold a password: it is never logged.
    static void PostJson(NetworkPopup& popup, std::string_view endpoint, std::string title,
                         const nlohmann::ordered_json& body, const LoggedIn& onSuccess,
                         const Failed& onFailure);
    // From here on the player is signed in.
    static void StoreLogin(const LoginResponse& response);
    // The same with all that follows: the next screen takes the place of as many as are told here.
    // `onSuccess` may be missing.
    static void EnterGame(const LoginResponse& response, int screensToPop,
                          const std::function<void()>& onSuccess);
    static platform::WebPairs GetIdentityData(const GCIdentityPlugin::IdentityResult& identity) {
        return identity.ToDictionary();
    }

    static SsoPlatform GetSsoPlatform();
    static bool IsSteam();
    static bool IsIos();
    static bool IsAndroid() { return false; }
};

} // namespace quelt
