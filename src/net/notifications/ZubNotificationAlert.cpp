/*
 * Fills an alert with a notification and passes a click on to the manager. Show must run before a
 * click can mean anything, as it stores both the notification and the manager; the Animator's
 * state decides the rest.
 */
#include "net/notifications/ZubNotificationAlert.h"

#include "net/notifications/ZubNotificationManager.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/TextMesh.h"
#include "platform/world/Animator.h"

namespace quelt {

namespace {

constexpr const char* clicked = "Clicked";

const zub::Member members[] = {zub::Field<&ZubNotificationAlert::text>("text"),
                               zub::Field<&ZubNotificationAlert::way>("way"),
                               platform::Operation<&ZubNotificationAlert::OnClick>("OnClick")};

} // namespace

const zub::MemberTable ZubNotificationAlert::Members{"ZubNotificationAlert", &Component::Members, members};

void ZubNotificationAlert::Show(const ZubNotification& notification,
                                platform::Handle<ZubNotificationManager> manager) {
    notification_ = notification;
    manager_ = manager;
    text->SetText(notification.message);
    // The sign that there is somewhere to go follows GameId, so a "gameid" that is no number
    // leaves it hidden.
    way->SetActive(notification.GameId().has_value());
}

void ZubNotificationAlert::OnClick() {
    platform::Animator& animator = Owner().Need<platform::Animator>();
    // A second click during the "Clicked" state is ignored, so handlers are not offered the same
    // click twice.
    if (animator.IsIn(clicked)) return;
    animator.Play(clicked);
    if (manager_) manager_->ClickNotification(notification_);
}

bool ZubNotificationAlert::HasGone() const {
    // The alert queue asks this to learn when the next alert may follow.
    return Owner().Need<platform::Animator>().HasEnded();
}

} // namespace quelt
