#include "net/login/LoginTools.h"

#include "client/IOverlayManager.h"
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Errors.h"
#include "foundation/ObjectExtensions.h"
#include "net/login/NetworkPopup.h"
#include "platform/core/Build.h"
#include "platform/core/PlatformServices.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/nav/Nav2Manager.h"

#include <nlohmann/json.hpp>

using platform::ThisBuild;

namespace quelt {

namespace {

constexpr const char* noLoginResponse = "Unable to parse result";

} // namespace

std::string LoginTools::BuildUrl(std::string_view endpoint) {
    return QueltClientConfig::GameServerUrl() + "/" + std::string(endpoint);
}

platform::WebPairs LoginTools::GetHeaders() {
    platform::WebPairs headers = LoginInfo::Instance()->GetAuthHeaders();
    std::erase_if(headers, [](const auto& header) { return header.first != "coreversion"; });
    return headers;
}

LoginResponse LoginTools::ParseLoginResponse(const std::string& text) {
    LoginResponse response;
    try {
        zub::ReadMembers(response, zub::ObjectExtensions::ParseJson(text));
    } catch (...) {
        // Without the reason: it quotes the reply, and that may be the token.
        throw zub::FormatError(noLoginResponse);
    }
    // The token must fit into the header of every request.
    const auto isSign = [](unsigned char letter) { return letter > ' ' && letter != 127; };
    if (!response.Login || !response.Profile || response.Login->AccessToken.empty() ||
        !std::ranges::all_of(response.Login->AccessToken, isSign))
        throw zub::FormatError(noLoginResponse);
    return response;
}

ZubNetworkExtensions::Success LoginTools::ReadLogin(LoggedIn onSuccess, Failed onFailure) {
    return [onSuccess = std::move(onSuccess), onFailure = std::move(onFailure)](const std::string& text) {
        std::optional<LoginResponse> response;
        try {
            response = ParseLoginResponse(text);
        } catch (const zub::FormatError& error) {
            return onFailure(HttpStatusException(200, error.Message()));
        }
        onSuccess(*response);
    };
}

void LoginTools::PostJson(NetworkPopup& popup, std::string_view endpoint, std::string title,
                          const nlohmann::ordered_json& body, const LoggedIn& onSuccess,
                          const Failed& onFailure) {
    popup.SubmitOnce(ZubNetworkRequest::JsonPost(BuildUrl(endpoint), GetHeaders(), body.dump(2)),
                     std::move(title), ReadLogin(onSuccess, onFailure), onFailure);
}

void LoginTools::StoreLogin(const LoginResponse& response) {
    const platform::Handle<LoginInfo> session = LoginInfo::Instance();
    session->RecordLogin(response.Login->UserName, response.Login->AccessToken,
                         std::to_string(response.Login->UserId));
    UserProfile profile = *response.Profile;
    if (response.Avatar) profile.UserAvatar = response.Avatar;
    if (response.Playmat) profile.UserPlaymat = response.Playmat;
    session->SetProfile(std::move(profile));
    session->RecordAccess(response.Login->IsDeveloper);
}

void LoginTools::EnterGame(const LoginResponse& response, int screensToPop,
                           const std::function<void()>& onSuccess) {
    StoreLogin(response);
    if (const auto overlay = platform::Find<IOverlayManager>()) overlay->InitializeOverlay();
    Nav2Manager::Instance()->SetupPop(screensToPop);
    if (onSuccess) onSuccess();
}

SsoPlatform LoginTools::GetSsoPlatform() {
    if (IsSteam()) return SsoPlatform::Steam;
    return IsIos() ? SsoPlatform::GameCenter : SsoPlatform::FakeSso;
}

bool LoginTools::IsSteam() {
    return !ThisBuild.IsEditor && !ThisBuild.IsMobile && platform::PlatformServices::Accounts().IsRunning();
}

bool LoginTools::IsIos() {
    return !ThisBuild.IsEditor && ThisBuild.IsIphone;
}

} // namespace quelt
