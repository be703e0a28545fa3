/*
 * Finds the addresses of the client's servers, parses the message key and passes a few user
 * options on. Most server addresses go through one lookup that adds "-dev" to the name while
 * IsDevEnvironment is on. The game server and the password page can also be overridden in memory,
 * and the override then wins in both environments.
 */
#include "client/QueltClientConfig.h"

#include "client/QueltPlayerPrefs.h"
#include "foundation/Clock.h"
#include "foundation/Configuration.h"
#include "foundation/Errors.h"
#include "foundation/FramePace.h"

#include <sstream>

namespace quelt {

namespace {

// Made at the first call, so it is ready even for code that runs during static initialization.
std::optional<std::string>& gameServerOverride() {
    static std::optional<std::string> url;
    return url;
}

std::optional<std::string>& forgotPasswordOverride() {
    static std::optional<std::string> url;
    return url;
}

std::string address(const std::string& name) {
    return zub::Configuration::Value(QueltClientConfig::IsDevEnvironment.Value() ? name + "-dev" : name);
}

} // namespace

std::string QueltClientConfig::GameServerUrl() {
    return gameServerOverride().value_or(address("game-server"));
}
void QueltClientConfig::SetGameServerUrl(std::optional<std::string> url) {
    gameServerOverride() = std::move(url);
}

std::string QueltClientConfig::AccountServerUrl() {
    std::string url = address("account-server");
    // With the development servers on, a missing "account-server-dev" leads to "game-server-dev".
    // An override from SetGameServerUrl plays no part here.
    return url.empty() ? address("game-server") : url;
}

std::string QueltClientConfig::NotificationServerUrl() {
    return address("notification-server");
}

std::string QueltClientConfig::ForgotPasswordLink() {
    return forgotPasswordOverride().value_or(address("forgot-password"));
}

void QueltClientConfig::SetForgotPasswordLink(std::optional<std::string> url) {
    forgotPasswordOverride() = std::move(url);
}

std::string QueltClientConfig::KSCreateAccountLink() {
    return zub::Configuration::Value("create-account");
}

std::string QueltClientConfig::BugReportsUrl() {
    return zub::Configuration::Value("bug-reports");
}

std::string QueltClientConfig::HouseAdsUrl() {
    return zub::Configuration::Value("house-ads");
}

zub::Aes128Key QueltClientConfig::networkKey() {
    std::string text = zub::Configuration::Value("network-key");
    if (text.empty())
        throw zub::InvalidOperationError(
            "Online games need the message key of the game server: set \"network-key\" in "
            "the configuration file, or QUELT_NETWORK_KEY");
    std::istringstream words(text);
    // Keeps a global locale with its own digit grouping from changing how the numbers are read.
    words.imbue(std::locale::classic());
    std::int32_t k1, k2, k3, k4;
    // White space separates the numbers, and each must fit into 32 bits with a sign. "1 2 3" and
    // "1 2 3 4 x" both throw; blanks at the end are allowed.
    if (!(words >> k1 >> k2 >> k3 >> k4) || !(words >> std::ws).eof())
        throw zub::InvalidOperationError("The configured \"network-key\" is not four whole numbers");
    return {k1, k2, k3, k4};
}

bool QueltClientConfig::HighlightStore() {
    // Compares with the start of the UTC day: a visit at 23:50 yesterday highlights the store
    // again, one at 00:05 today does not.
    return QueltPlayerPrefs::StoreVisitedAt.Value() < zub::Clock::Current().UtcNow().Midnight();
}

int QueltClientConfig::FrameRate() {
    return QueltPlayerPrefs::AndroidTargetFps.Value();
}

void QueltClientConfig::SetFrameRate(int rate) {
    QueltPlayerPrefs::AndroidTargetFps.SetValue(rate);
    // Applies the rate at once and leaves vertical sync as it is, unlike
    // QueltPlayerPrefs::SetFrameRate, which turns it off.
    zub::FramePace::Current().TargetFrameRate = rate;
}

bool QueltClientConfig::Tips() {
    return QueltPlayerPrefs::Tips.Value();
}

} // namespace quelt
