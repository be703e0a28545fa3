#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace platform {

// The player's account with the platform or store that the game came from.
class AccountService {
public:
    struct Ticket {
        // "OK", or the name of what went wrong.
        std::string Result;
        // What proves to a server who the player is.
        std::string Bytes;
    };
    virtual ~AccountService() = default;
    // Whether the platform's client runs. Without it nobody answers.
    virtual bool IsRunning() const = 0;
    virtual std::string DisplayName() const = 0;
    virtual void RequestTicket(std::function<void(const Ticket&)> then) = 0;
    // Delivers the answers that have come; called once a frame.
    virtual void Pump() = 0;
};

// Notifications that the platform delivers, also while the game does not run.
class PushService {
public:
    struct Message {
        std::string Text;
        // A JSON object, or empty.
        std::string Extra;
    };
    virtual ~PushService() = default;
    // Under which this device can be reached; empty when it cannot.
    virtual std::string DeviceToken() const = 0;
    virtual std::optional<Message> TakeMessage() = 0;
    // The number on the game's icon; -1 for none.
    virtual void SetBadge(int number) = 0;
};

// Counts what players do.
class AnalyticsService {
public:
    virtual ~AnalyticsService() = default;
    virtual void SendEvent(const std::string& name,
                           const std::vector<std::pair<std::string, std::string>>& values) = 0;
};

// The services of the platform that the game runs on. On a desktop without a store client there is no account
// and no push service, and events go nowhere. Tests put their own in place; null brings the desktop's back.
class PlatformServices {
public:
    static AccountService& Accounts();
    static PushService& Push();
    static AnalyticsService& Analytics();
    static void Replace(std::unique_ptr<AccountService> service);
    static void Replace(std::unique_ptr<PushService> service);
    static void Replace(std::unique_ptr<AnalyticsService> service);
};

} // namespace platform
