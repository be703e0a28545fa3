#pragma once

#include "net/notifications/ZubNotificationHandler.h"

namespace quelt {

// Opens the game that a notification is about, when it is clicked.
class NotifiedGameOpener : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void Open(const ZubNotification& notification);
};

// The same on the board. There notifications are kept from players who are in the middle of an online game.
class BattleboardNotificationHandler : public ZubNotificationHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    bool ReceiveNotification(const ZubNotification& notification) override;
    bool ClickNotification(const ZubNotification& notification) override;
};

} // namespace quelt
