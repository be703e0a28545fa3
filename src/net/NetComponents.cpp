#include "net/NetComponents.h"

#include "net/login/account/CreateAccountStarter.h"
#include "net/login/account/CreateAccountView.h"
#include "net/login/eula/EULAStarter.h"
#include "net/login/eula/EULAView.h"
#include "net/login/LinkAccountPopup.h"
#include "net/login/LoginNet.h"
#include "net/login/LoginStarter.h"
#include "net/login/LoginV3.h"
#include "net/login/NetworkPopup.h"
#include "net/login/sso/SsoRegistration.h"
#include "net/login/verification/FieldVerificatorsController.h"
#include "net/login/verification/Verificators.h"
#include "net/www/ZubNetwork.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterNetComponents() {
    using platform::ClassOf;
    platform::ComponentFactory::Add({
        ClassOf<ZubNetwork>(),
    });
    // Accounts.
    platform::ComponentFactory::Add({ClassOf<LoginStarter>(), ClassOf<LoginV3>(), ClassOf<LoginNet>(),
                                     ClassOf<LinkAccountPopup>(), ClassOf<NetworkPopup>(),
                                     ClassOf<EULAStarter>(), ClassOf<EULAView>(),
                                     ClassOf<CreateAccountStarter>(), ClassOf<CreateAccountView>(),
                                     ClassOf<SsoRegistrationStarter>(), ClassOf<SsoRegistrationView>()});
    platform::ComponentFactory::Add({ClassOf<SteamSsoPlatform>(), ClassOf<IosSsoPlatform>(),
                                     ClassOf<AndroidSsoPlatform>(), ClassOf<FakeSsoPlatform>()});
    platform::ComponentFactory::Add({ClassOf<FieldVerificatorsController>(), ClassOf<UsernameVerificator>(),
                                     ClassOf<PasswordVerificator>(), ClassOf<ConfirmPasswordVerificator>(),
                                     ClassOf<EmailVerificator>(), ClassOf<EmailWarningVerificator>(),
                                     ClassOf<InputStringView>()});
    using platform::SharedAsset;
    SharedAsset::Register({SharedAsset::ClassOf<VerificationColorDictionary>()});
}

} // namespace quelt
