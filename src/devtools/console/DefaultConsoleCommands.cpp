/*
 * Changes the game server, opens a screen by name or takes up a session, through the shared login,
 * configuration and navigation objects. The operations are registered by name in the member table.
 * They use no state of the component, so other code can call them on a temporary object.
 */
#include "devtools/console/DefaultConsoleCommands.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/TextResources.h"
#include "shell/nav/Nav2Manager.h"

namespace quelt {

using platform::Operation;
using This = DefaultConsoleCommands;

namespace {

const zub::Member members[] = {
    Operation<&This::SetServerUrl>("SetServerUrl"),
    Operation<&This::PushScreen>("PushScreen"),
    Operation<&This::Login>("Login"),
};

} // namespace

const zub::MemberTable This::Members{"DefaultConsoleCommands", &Component::Members, members};

void This::SetServerUrl(std::string address) {
    zub::ZubLogger::Log("Set Game Server URL to " + address);
    // Signing out comes first, so the old session is not paired with the new address.
    LoginInfo::Instance()->RecordLogout();
    QueltClientConfig::SetGameServerUrl(address.empty() ? std::nullopt : std::optional(std::move(address)));
}

void This::PushScreen(std::string name) {
    // The screen of now would be gone all the same.
    if (!platform::SceneManager::Current().Texts().Exists("scenes/" + name))
        return zub::ZubLogger::LogWarning("There is no screen " + name);
    zub::ZubLogger::Log("Pushing screen " + name);
    Nav2Manager::Instance()->PushScreen(std::move(name));
}

void This::Login(std::string session) {
    const std::vector<std::string_view> parts = zub::Split(session, '&');
    // An input of two parts is ignored; a fourth part would be dropped.
    if (parts.size() < 3) return;
    LoginInfo::Instance()->RecordLogin(std::string(parts[0]), std::string(parts[1]), std::string(parts[2]));
}

} // namespace quelt
