#include "platform/core/PlatformServices.h"

#include "foundation/Logging.h"

namespace platform {

namespace {

struct NoAccounts : AccountService {
    bool IsRunning() const override { return false; }
    std::string DisplayName() const override { return {}; }
    // Drops the callback without calling it, so a caller must not wait for an answer.
    void RequestTicket(std::function<void(const Ticket&)>) override {}
    void Pump() override {}
};

struct NoPush : PushService {
    std::string DeviceToken() const override { return {}; }
    std::optional<Message> TakeMessage() override { return std::nullopt; }
    void SetBadge(int number) override { zub::ZubLogger::Log("Ignoring SetBadgeNumber {0}", number); }
};

struct NoAnalytics : AnalyticsService {
    void SendEvent(const std::string&, const std::vector<std::pair<std::string, std::string>>&) override {}
};

// There is one static for each pair of template arguments, so the accessors and Replace have to
// name the same default for a service.
template <class Service, class Default>
std::unique_ptr<Service>& current() {
    static std::unique_ptr<Service> service = std::make_unique<Default>();
    return service;
}

template <class Service, class Default>
void replace(std::unique_ptr<Service> service) {
    // Null turns into the default here, which lets the accessors dereference without a check.
    if (!service) service = std::make_unique<Default>();
    current<Service, Default>() = std::move(service);
}

} // namespace

AccountService& PlatformServices::Accounts() {
    return *current<AccountService, NoAccounts>();
}
PushService& PlatformServices::Push() {
    return *current<PushService, NoPush>();
}
AnalyticsService& PlatformServices::Analytics() {
    return *current<AnalyticsService, NoAnalytics>();
}

void PlatformServices::Replace(std::unique_ptr<AccountService> service) {
    replace<AccountService, NoAccounts>(std::move(service));
}
void PlatformServices::Replace(std::unique_ptr<PushService> service) {
    replace<PushService, NoPush>(std::move(service));
}
void PlatformServices::Replace(std::unique_ptr<AnalyticsService> service) {
    replace<AnalyticsService, NoAnalytics>(std::move(service));
}

} // namespace platform
