/*
 * Ties the player's session to notifications and turns them into on-screen alerts. Signing in
 * starts the platform once and then logs in; signing out logs out and clears the alerts.
 * Notifications arrive through OnNotification, wired from scene data, while screens use the static
 * Tell, and both end in QueueAlert. There each alert gets three steps in animController: switch
 * on, wait until gone, destroy.
 */
#include "net/notifications/QueltNotificationsManager.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "net/notifications/NotificationsExtensions.h"
#include "net/notifications/ZubNotificationAlert.h"
#include "net/notifications/ZubNotificationManager.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/Template.h"
#include "platform/core/WebForm.h"
#include "uikit/anim/ActionAnims.h"
#include "uikit/anim/Animations.h"

using platform::Handle;

namespace quelt {

namespace {

using Self = QueltNotificationsManager;
using zub::Field;

// Scene data reaches the fields and operations by the quoted names, so renaming one here means
// changing the scenes that use it.
const zub::Member members[] = {
    Field<&Self::zubNotificationManager>("zubNotificationManager"),
    Field<&Self::wwwCallSettings>("wwwCallSettings"),
    Field<&Self::endpointMobile>("endpointMobile"),
    Field<&Self::websocketSettings>("websocketSettings"),
    Field<&Self::endpointStandalone>("endpointStandalone"),
    Field<&Self::channelStandalone>("channelStandalone"),
    Field<&Self::devChannelStandalone>("devChannelStandalone"),
    Field<&Self::notifyPrefab>("notifyPrefab"),
    Field<&Self::canvas>("canvas"),
    Field<&Self::animController>("animController"),
    platform::Operation<&Self::OnNotification>("OnNotification"),
    platform::Operation<&Self::Click>("Click"),
};

} // namespace

const zub::MemberTable QueltNotificationsManager::Members{"QueltNotificationsManager", &Component::Members,
                                                          members};

void QueltNotificationsManager::OnStart() {
    // Someone may be signed in already when this object starts, so receiving begins here without
    // waiting for a change of session.
    if (LoginInfo::IsSignedIn()) StartReceive();
    session_.Follow(
        *this, [this] { StartReceive(); }, [this] { StopReceive(); });
}

void QueltNotificationsManager::StartReceive() {
    // The platform is started once in this object's life; later sign-ins only log in again. The
    // login may be requested right after the start, because the manager holds it back until the
    // platform is ready.
    if (!isInitialized_)
        NotificationsExtensions::StandardInitialize(
            *zubNotificationManager, wwwCallSettings->GetServerUrl() + endpointMobile,
            [](platform::WebRequest& request) {
                // The token is read when a request is prepared, not when the platform starts, so a
                // player who signs in later sends their own.
                request.SetHeader("Auth", LoginInfo::Instance()->UserToken());
            },
            [this] { return DesktopUrl(); });
    isInitialized_ = true;
    zubNotificationManager->Login();
}

// Destroying the alerts leaves their steps in the queue; those find empty handles and pass without
// effect.
void QueltNotificationsManager::StopReceive() {
    zubNotificationManager->Logout();
    // They are not for whoever signs in next.
    for (const auto& alert : canvas->AllInChildren<ZubNotificationAlert>(platform::Search::All))
        alert->Owner().Destroy();
}

// Passed as a callback, so that the address is built from the session and configuration of the
// moment it is asked for. An empty result means there is nothing to listen to.
std::string QueltNotificationsManager::DesktopUrl() const {
    const std::string server = websocketSettings->GetServerUrl();
    const Handle<LoginInfo> session = LoginInfo::Instance();
    // A login that had to wait for the start may come after the player has gone.
    if (server.empty() || !session->IsLoggedIn()) return {};
    const bool isDev = QueltClientConfig::IsDevEnvironment.Value();
    const std::string url = platform::AddParameter(
        server + endpointStandalone, "channel=" + (isDev ? devChannelStandalone : channelStandalone));
    // The token is escaped because characters such as & or + would otherwise change the meaning of
    // the query.
    return platform::AddParameter(url, "token=" + platform::EscapeUriData(session->UserToken()));
}

void QueltNotificationsManager::Tell(std::string message) {
    const auto manager = platform::Find<QueltNotificationsManager>();
    if (!manager) return;
    // The handle tests false both before the first call and after the queue has destroyed the
    // earlier alert, so only one still waiting or showing is removed.
    if (manager->told_) manager->told_->Destroy();
    ZubNotification note;
    note.message = std::move(message);
    manager->told_ = manager->QueueAlert(note);
}

void QueltNotificationsManager::Forget(int gameId) {
    const auto manager = platform::Find<QueltNotificationsManager>();
    if (!manager) return;
    // GameId() is optional, and an empty optional equals no number, so alerts without a game stay.
    for (const auto& alert : manager->canvas->AllInChildren<ZubNotificationAlert>(platform::Search::All))
        if (alert->GameId() == gameId) alert->Owner().Destroy();
}

void QueltNotificationsManager::OnNotification(const ZubNotification& notification) {
    if (notification.ShowAlert) QueueAlert(notification);
}

// An alert may be taken away before its turn has come, or while it is seen.
Handle<platform::Object> QueltNotificationsManager::QueueAlert(const ZubNotification& notification) {
    // The copy is made and filled now, not at its turn, so that the caller gets a handle with
    // which to withdraw it early. With alerts A and B queued, B is switched on only after A's wait
    // and destroy steps are done.
    const Handle<platform::Object> object = platform::Copy(notifyPrefab, canvas);
    const Handle<ZubNotificationAlert> alert = object->Need<ZubNotificationAlert>();
    alert->Show(notification, zubNotificationManager);
    animController.Add([object] {
        if (object) object->SetActive(true);
    });
    // A destroyed alert counts as gone. Without that test, withdrawing one would leave this step
    // asking a missing object, and the alerts behind it depend on this step ending.
    animController.Add(Animations::Animate([alert] { return !alert || alert->HasGone(); }));
    animController.Add(std::make_shared<DelegateAnim>(
        [object] {
            if (object) object->Destroy();
        },
        "Destroy notification"));
    return object;
}

} // namespace quelt
