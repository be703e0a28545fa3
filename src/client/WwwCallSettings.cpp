/*
 * Chooses the server for web requests and the headers they carry. Post has PreCall fill the
 * headers before it builds the request. The two derived kinds take their address from
 * QueltClientConfig rather than from the fields here, and their headers from the session.
 */
#include "client/WwwCallSettings.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "platform/core/Build.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    zub::Field<&WwwCallSettings::ServerUrl>("ServerUrl"),
    zub::Field<&WwwCallSettings::DevServerUrl>("DevServerUrl"),
    zub::Field<&WwwCallSettings::forceProductionInEditor>("forceProductionInEditor")};

// Empty both when there is no session object and when nobody is signed in, so callers need one
// test.
std::string userToken() {
    const auto login = LoginInfo::Instance();
    return login ? login->UserToken() : std::string();
}

} // namespace

const zub::MemberTable WwwCallSettings::Members{"WwwCallSettings", nullptr, members};
const zub::MemberTable WwwQueltSettings::Members{"WwwQueltSettings", &WwwCallSettings::Members};
const zub::MemberTable WwwQueltNotifySettings::Members{"WwwQueltNotifySettings", &WwwCallSettings::Members};

bool WwwCallSettings::IsDevEnvironment() {
    return platform::IsDevelopmentBuild() || platform::ThisBuild.IsEditor;
}

std::string WwwCallSettings::GetServerUrl() const {
    const bool isForced = platform::ThisBuild.IsEditor && forceProductionInEditor;
    // The development address needs a development build or the editor, and must not be empty.
    // forceProductionInEditor counts in the editor alone; other development builds ignore it.
    return IsDevEnvironment() && !isForced && !DevServerUrl.empty() ? DevServerUrl : ServerUrl;
}

platform::Www WwwCallSettings::Post(const std::string& url, const platform::WebPairs& formPost) const {
    Headers headers;
    PreCall(headers);
    // An empty form has a body, too: without one it would be no post.
    return platform::Www(url, formPost.empty() ? "A" : platform::EncodeForm(formPost), headers);
}

std::string WwwQueltSettings::GetServerUrl() const {
    return QueltClientConfig::GameServerUrl();
}

void WwwQueltSettings::PreCall(Headers& headers) const {
    // A token that is not empty proves that there is a session object, so the next line uses it
    // without a test.
    if (userToken().empty()) return;
    for (const auto& [name, value] : LoginInfo::Instance()->GetAuthHeaders()) headers[name] = value;
}

std::string WwwQueltNotifySettings::GetServerUrl() const {
    return QueltClientConfig::NotificationServerUrl();
}

void WwwQueltNotifySettings::PreCall(Headers& headers) const {
    const std::string token = userToken();
    if (!token.empty()) headers["token"] = token;
}

} // namespace quelt
