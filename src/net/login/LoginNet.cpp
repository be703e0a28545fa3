#include "net/login/LoginNet.h"

#include "net/login/NetworkPopup.h"

#include <nlohmann/json.hpp>

namespace quelt {

namespace {

constexpr const char* LoginEndpoint = "Profiles/RemoteLogin";
constexpr const char* SsoLoginEndpoint = "Profiles/SsoLogin";
constexpr const char* LinkSsoAccountEndpoint = "Profiles/Link";

const zub::Member members[] = {platform::Required(zub::Field<&LoginNet::networkExecutor>("networkExecutor"))};

} // namespace

const zub::MemberTable LoginNet::Members{"LoginNet", &Component::Members, members};

void LoginNet::Login(const LoginRequestData& loginData, LoginTools::LoggedIn onSuccess,
                     LoginTools::Failed onError) {
    const auto request =
        ZubNetworkRequest::FormPost(LoginTools::BuildUrl(LoginEndpoint), LoginTools::GetHeaders(),
                                    {{"username", loginData.Username}, {"password", loginData.Password}});
    networkExecutor->SubmitOnce(request, "Login", LoginTools::ReadLogin(std::move(onSuccess), onError),
                                onError);
}

void LoginNet::SsoLogin(const SsoRequestData& ssoData, LoginTools::LoggedIn onSuccess,
                        LoginTools::Failed onFailure) {
    LoginTools::PostJson(*networkExecutor, SsoLoginEndpoint, "Login", {{"sso", ssoData.ToJson()}},
                         std::move(onSuccess), std::move(onFailure));
}

void LoginNet::LinkSsoAccount(const SsoRequestData& ssoData, const LoginRequestData& loginData,
                              LoginTools::LoggedIn onSuccess, LoginTools::Failed onFailure) {
    LoginTools::PostJson(*networkExecutor, LinkSsoAccountEndpoint, "Linking account",
                         {{"login", loginData.ToJson()}, {"sso", ssoData.ToJson()}}, std::move(onSuccess),
                         std::move(onFailure));
}

} // namespace quelt
