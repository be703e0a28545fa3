#pragma once

#include "net/notifications/ZubNotificationHandler.h"

#include <functional>

namespace quelt {

// For screens that wait for the server: hears of every notification that reaches it, and claims none.
class INotificationsFilter {
public:
    virtual ~INotificationsFilter() = default;
    // An empty action ends it.
    virtual void SetOnNotificationReceived(std::function<void()> action) = 0;
};

class DefaultNotificationsFilter : public ZubNotificationHandler, public INotificationsFilter {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void SetOnNotificationReceived(std::function<void()> action) override {
        onNotification_ = std::move(action);
    }
    bool ReceiveNotification(const ZubNotification& notification) override;

private:
    std::function<void()> onNotification_;
};

} // namespace quelt
