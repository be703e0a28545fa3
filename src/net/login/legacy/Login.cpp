#include "net/login/legacy/Login.h"

#include "client/QueltClientConfig.h"
#include "foundation/Base64.h"
#include "foundation/Format.h"
#include "foundation/Logging.h"
#include "net/login/LoginTools.h"
#include "platform/core/Build.h"
#include "platform/core/PlatformServices.h"
#include "platform/ui/Label.h"

using platform::AccountService;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&Login::statusField>("statusField")),
    Required(Field<&Login::platformField>("platformField")),
};

} // namespace

const zub::MemberTable Login::Members{"Login", &Component::Members, members};

void Login::Authorize() {
    platformField->SetText("Platform: " + std::string(platform::ThisBuild.PlatformName));
    AccountService& accounts = platform::PlatformServices::Accounts();
    if (!accounts.IsRunning()) return statusField->SetText("Social platform doesn't exist for you!");
    statusField->SetText("Social platform exists.");
    accounts.RequestTicket([this, isThere = WhileAlive()](const AccountService::Ticket& ticket) {
        if (!isThere()) return;
        if (ticket.Result != "OK")
            return statusField->SetText("You didn't authorize ErrorText:" + ticket.Result);
        AuthGooglePlay(zub::ToBase64(ticket.Bytes));
        statusField->SetText("Player ID: " + platform::PlatformServices::Accounts().DisplayName());
    });
}

void Login::AuthGooglePlay(const std::string& serverCode) {
    Post("/googleplay/login", {{"serverCode", serverCode}});
}

void Login::AuthGameCenter(const GCIdentityPlugin::IdentityResult& identity) {
    Post("/gamecenter/login", LoginTools::GetIdentityData(identity));
}

void Login::Post(const char* path, platform::WebPairs proof) {
    ZubNetworkExtensions::SubmitOnce(
        ZubNetworkRequest::FormPost(QueltClientConfig::GameServerUrl() + path, {}, std::move(proof)), *this,
        [path](const std::string&) { zub::ZubLogger::Log("{0} has succeeded", path); },
        [](const HttpStatusException& failure) { zub::ZubLogger::Log("Exception: " + failure.Message()); });
}

} // namespace quelt
