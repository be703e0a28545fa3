#pragma once

#include "foundation/Aes128Key.h"
#include "foundation/CleanBoolPrefBackedVar.h"

#include <optional>
#include <string>

namespace quelt {

// The fixed values of the client, and the addresses of its servers. Addresses come from the configuration
// under the names given here, each with a twin ending in "-dev" for the development servers. They are read
// anew at every call, so switching between the two takes effect at the next request. An address that is not
// configured is empty.
class QueltClientConfig {
public:
    static constexpr int gameTimeoutHours = 48;
    static constexpr int deckMinCardsQuatity = 30;
    static constexpr int deckMaxOneCardQuatity = 3;
    static constexpr int freeDeckSlots = 4;
    static constexpr int deckNameMaxLength = 20;
    static constexpr float gloamDraftTimer1 = 30;
    static constexpr float gloamDraftTimer2 = 40;

    // Talk to the development servers. Survives restarts.
    static inline zub::CleanBoolPrefBackedVar IsDevEnvironment{"isdevenvironment"};

    // "game-server".
    static std::string GameServerUrl();
    // Another address for both environments, until the end of the program; none returns to the configured
    // one.
    static void SetGameServerUrl(std::optional<std::string> url);
    // "account-server", else the configured game server. Nothing asks for it today.
    static std::string AccountServerUrl();
    // "notification-server": a secure websocket.
    static std::string NotificationServerUrl();
    // "forgot-password": a web page.
    static std::string ForgotPasswordLink();
    static void SetForgotPasswordLink(std::optional<std::string> url);
    // "create-account": a web page, the same in both environments.
    static std::string KSCreateAccountLink();
    // "bug-reports": the service that takes them.
    static std::string BugReportsUrl();
    // "house-ads": where the lists of the makers' ads begin, up to the name of the platform.
    static std::string HouseAdsUrl();

    // The base key of the messages of online games, "network-key": four whole numbers, the same as the game
    // server's. Throws an InvalidOperationError when it is not configured: nothing can be played online then.
    static zub::Aes128Key networkKey();

    // For amounts of gold and gems: `FormatNumber(amount, GameCurrencyFormat)` gives 12,500.
    static constexpr const char* GameCurrencyFormat = "N0";

    // The store has not been visited today (in UTC).
    static bool HighlightStore();

    static int FrameRate();
    static void SetFrameRate(int rate);
    static bool Tips();
};

} // namespace quelt
