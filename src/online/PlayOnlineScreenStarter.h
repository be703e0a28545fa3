#pragma once

#include "online/hub/PlayOnlineController.h"
#include "platform/core/scene/Component.h"

namespace quelt {

class DefaultNotificationsFilter;
class PlayOnlineView;

// The way to everything that is played online. Who is not signed in does that first.
class PlayOnlineScreenStarter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<PlayOnlineView> _view;
    platform::Handle<DefaultNotificationsFilter> notificationHandler;

    // The hub, with all games of the player, in place of so many screens.
    static void Open(int screensToPop);
    // After a sign-in that somebody else has seen to.
    static void OpenSso(int screensToPop) { Open(screensToPop); }
    // One game on its board. The lobby stays, whatever the number of screens.
    static void OpenOnlineGame(int gameId, int screensToPop);
    // The game or draft that a notification is about, unless it is open already.
    static void OpenMatch(int id, int screensToPop);

    // Fills the hub when its scene has started.
    void StartScene();

private:
    PlayOnlineController controller_;
};

} // namespace quelt
