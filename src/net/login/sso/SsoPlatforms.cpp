#include "net/login/sso/SsoPlatforms.h"

#include "foundation/Base64.h"
#include "foundation/Logging.h"
#include "platform/core/PlatformServices.h"

#include <nlohmann/json.hpp>
#include <optional>

using platform::AccountService;
using platform::PlatformServices;

namespace quelt {

const zub::MemberTable SteamSsoPlatform::Members{"SteamSsoPlatform", &Component::Members};
const zub::MemberTable IosSsoPlatform::Members{"IosSsoPlatform", &Component::Members};
const zub::MemberTable AndroidSsoPlatform::Members{"AndroidSsoPlatform", &Component::Members};
const zub::MemberTable FakeSsoPlatform::Members{"FakeSsoPlatform", &Component::Members};

void SteamSsoPlatform::AuthorizeSocialSso(Fetched onFetchGameCenter, Failed onFail) {
    // Who clicks again gets one answer, not two.
    StopAllRoutines();
    StartRoutine(FetchTicket(std::move(onFetchGameCenter), std::move(onFail)));
}

zub::Routine SteamSsoPlatform::FetchTicket(Fetched onFetchGameCenter, Failed onFail) {
    AccountService& accounts = PlatformServices::Accounts();
    if (!accounts.IsRunning()) co_return;
    zub::ZubLogger::Log("SSO: SteamInitialized: {0}", true);
    co_await zub::Frames(10);
    const auto answer = std::make_shared<std::optional<AccountService::Ticket>>();
    accounts.RequestTicket([answer](const AccountService::Ticket& ticket) { *answer = ticket; });
    const auto isAnswered = zub::Until([answer] { return answer->has_value(); });
    co_await isAnswered;

    const AccountService::Ticket& ticket = **answer;
    if (ticket.Result != "OK") {
        zub::ZubLogger::LogError("Steam token isn't valid");
        if (onFail) onFail(zub::Error(ticket.Result));
        co_return;
    }
    const auto proof = std::make_shared<SteamSsoRequestData>();
    proof->AuthTicket = zub::ToBase64(ticket.Bytes);
    onFetchGameCenter({"steam", proof});
}

void IosSsoPlatform::AuthorizeSocialSso(Fetched onFetchGameCenter, Failed onFail) {
    AccountService& accounts = PlatformServices::Accounts();
    if (!accounts.IsRunning()) return onFail(zub::Error("Error! Social is inactive"));
    accounts.RequestTicket([=, isThere = WhileAlive()](const AccountService::Ticket& ticket) {
        if (!isThere()) return;
        // Without an error of the JSON library: it would quote the proof in the log.
        const auto identity = nlohmann::ordered_json::parse(ticket.Bytes, nullptr, false);
        if (ticket.Result != "OK" || !identity.is_object()) return onFail(zub::Error("Didn't authorize!"));
        const auto proof = std::make_shared<IosSsoRequestData>();
        zub::ReadMembers(*proof, identity);
        onFetchGameCenter({"gamecenter", proof});
    });
}

void AndroidSsoPlatform::AuthorizeSocialSso(Fetched, Failed) {
    throw zub::NotImplementedError("There is no sign-in with this platform");
}
std::string AndroidSsoPlatform::SsoName() const {
    throw zub::NotImplementedError("There is no sign-in with this platform");
}

void FakeSsoPlatform::AuthorizeSocialSso(Fetched, Failed onFail) {
    onFail(zub::Error("This is fake platform"));
}

} // namespace quelt
