/*
 * Registers the component classes of the network code with the ComponentFactory, and one shared
 * asset class with a registry of its own. A single function does it all, in lists grouped by
 * subject; the groups matter only to the reader, as no group name is passed on. Several classes,
 * such as BugReporterSendingPanel and SteamSsoPlatform, have no header of their own name among the
 * includes and come in with another one, so an include that seems unused may still be needed.
 */
#include "net/NetComponents.h"

#include "net/ads/AdScriptHandler.h"
#include "net/ads/ZubAdScript.h"
#include "net/ads/ZubImageAd.h"
#include "net/diag/BugReportButton.h"
#include "net/diag/BugReporter.h"
#include "net/diag/QueltBugReporterLogs.h"
#include "net/diag/Telemetry.h"
#include "net/diag/TelemetrySaver.h"
#include "net/diag/WwwJsonSaver.h"
#include "net/login/account/CreateAccountStarter.h"
#include "net/login/account/CreateAccountView.h"
#include "net/login/eula/EULAStarter.h"
#include "net/login/eula/EULAView.h"
#include "net/login/legacy/Login.h"
#include "net/login/legacy/LoginV2.h"
#include "net/login/legacy/SteamCreateAccountV2.h"
#include "net/login/legacy/SteamLoginV2.h"
#include "net/login/LinkAccountPopup.h"
#include "net/login/LoginNet.h"
#include "net/login/LoginStarter.h"
#include "net/login/LoginV3.h"
#include "net/login/NetworkPopup.h"
#include "net/login/sso/SsoRegistration.h"
#include "net/login/verification/FieldVerificatorsController.h"
#include "net/login/verification/Verificators.h"
#include "net/notifications/DefaultNotificationsFilter.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "net/notifications/RadarMan.h"
#include "net/notifications/RadarRestriction.h"
#include "net/notifications/SocketTrigger.h"
#include "net/notifications/ZubNotificationAlert.h"
#include "net/notifications/ZubNotificationManager.h"
#include "net/rtnet/WebSocketOrvel.h"
#include "net/www/DoNetworkScreen.h"
#include "net/www/DoNetworkScreen2.h"
#include "net/www/WwwCall.h"
#include "net/www/WwwCallInputView.h"
#include "net/www/WwwCallPopupV2.h"
#include "net/www/WwwCallPopupV3.h"
#include "net/www/ZubNetwork.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

// The lists are kept by hand: a new component class has to be entered here and its header
// included, and the compiler does not tell when one has been left out.
void RegisterNetComponents() {
    using platform::ClassOf;
    using platform::ComponentFactory;
    // Requests and calls, and what is seen while they run.
    ComponentFactory::Add({ClassOf<ZubNetwork>(), ClassOf<WwwCall>(), ClassOf<WwwCallPopupV2>(),
                           ClassOf<WwwCallPopupV3>(), ClassOf<WwwCallInputView>(), ClassOf<DoNetworkScreen>(),
                           ClassOf<DoNetworkScreen2>()});
    // Unlike the classes above, whose headers all lie in net/www, these come from net/rtnet and
    // net/diag.
    ComponentFactory::Add({ClassOf<WebSocketOrvel>(), ClassOf<Telemetry>(), ClassOf<TelemetrySaver>(),
                           ClassOf<WwwJsonSaver>()});
    // Bug reports.
    ComponentFactory::Add({ClassOf<BugReporter>(), ClassOf<BugReporterSendingPanel>(),
                           ClassOf<BugReportButton>(), ClassOf<ConsoleBugReportButton>(),
                           ClassOf<DiagnosticProvider>(), ClassOf<QueltBugReporterLogs>(),
                           ClassOf<QueltBugReporterCoreversion>(), ClassOf<QueltBugReporterLobby>()});
    // Notifications.
    ComponentFactory::Add({ClassOf<ZubNotificationManager>(), ClassOf<ZubNotificationHandler>(),
                           ClassOf<DefaultNotificationsFilter>(), ClassOf<QueltNotificationsManager>(),
                           ClassOf<ZubNotificationAlert>(), ClassOf<SocketTrigger>(), ClassOf<RadarMan>(),
                           ClassOf<RadarRestriction>(), ClassOf<BattleboardRadarRestriction>(),
                           ClassOf<DraftRadarRestriction>()});
    // The makers' own ads.
    ComponentFactory::Add({ClassOf<ZubAdScript>(), ClassOf<AdScriptHandler>(), ClassOf<ZubImageAd>()});
    // Accounts.
    ComponentFactory::Add({ClassOf<LoginStarter>(), ClassOf<LoginV3>(), ClassOf<LoginNet>(),
                           ClassOf<LinkAccountPopup>(), ClassOf<NetworkPopup>(), ClassOf<EULAStarter>(),
                           ClassOf<EULAView>(), ClassOf<CreateAccountStarter>(), ClassOf<CreateAccountView>(),
                           ClassOf<SsoRegistrationStarter>(), ClassOf<SsoRegistrationView>()});
    // Their older ones, which nothing opens.
    ComponentFactory::Add({ClassOf<LoginV2>(), ClassOf<SteamLoginV2>(), ClassOf<SteamCreateAccountV2>(),
                           ClassOf<CreateAccountUxmlProcessor>(), ClassOf<Login>()});
    // No condition on the platform surrounds these four, so each build that contains this function
    // has to compile and link all of them, whichever system it is for.
    ComponentFactory::Add({ClassOf<SteamSsoPlatform>(), ClassOf<IosSsoPlatform>(),
                           ClassOf<AndroidSsoPlatform>(), ClassOf<FakeSsoPlatform>()});
    // The controller is registered along with the single verificators and InputStringView; a
    // further verificator needs its own entry here.
    ComponentFactory::Add({ClassOf<FieldVerificatorsController>(), ClassOf<UsernameVerificator>(),
                           ClassOf<PasswordVerificator>(), ClassOf<ConfirmPasswordVerificator>(),
                           ClassOf<EmailVerificator>(), ClassOf<EmailWarningVerificator>(),
                           ClassOf<InputStringView>()});
    // This one is a shared asset and no component, so it goes to SharedAsset instead of the
    // factory. ClassOf is written with its full name because the short one, through the using line
    // above, means the function for components.
    platform::SharedAsset::Register({platform::SharedAsset::ClassOf<VerificationColorDictionary>()});
}

} // namespace quelt
