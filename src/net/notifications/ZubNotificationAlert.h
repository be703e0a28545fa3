#pragma once

#include "net/notifications/ZubNotification.h"
#include "platform/core/scene/Component.h"

namespace platform {
class TextMesh;
}

namespace quelt {

class ZubNotificationManager;

// A notification on the screen. Its Animator, which begins when the object is switched on, shows it and hides
// it again, at a click with the state "Clicked".
class ZubNotificationAlert : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> text;
    // Seen only when there is a game to go to.
    platform::Handle<platform::Object> way;

    void Show(const ZubNotification& notification, platform::Handle<ZubNotificationManager> manager);
    // Where a click leads.
    std::optional<int> GameId() const { return notification_.GameId(); }
    void OnClick();
    // It has been seen.
    bool HasGone() const;

private:
    ZubNotification notification_;
    platform::Handle<ZubNotificationManager> manager_;
};

} // namespace quelt
