#include "net/NetComponents.h"

#include "net/diag/Telemetry.h"
#include "net/diag/TelemetrySaver.h"
#include "net/diag/WwwJsonSaver.h"
#include "net/www/DoNetworkScreen.h"
#include "net/www/DoNetworkScreen2.h"
#include "net/www/WwwCall.h"
#include "net/www/WwwCallInputView.h"
#include "net/www/WwwCallPopupV2.h"
#include "net/www/WwwCallPopupV3.h"
#include "net/www/ZubNetwork.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterNetComponents() {
    using platform::ClassOf;
    platform::ComponentFactory::Add({
        ClassOf<ZubNetwork>(),
        ClassOf<WwwCall>(),
        ClassOf<WwwCallPopupV2>(),
        ClassOf<WwwCallPopupV3>(),
        ClassOf<WwwCallInputView>(),
        ClassOf<DoNetworkScreen>(),
        ClassOf<DoNetworkScreen2>(),
        ClassOf<Telemetry>(),
        ClassOf<TelemetrySaver>(),
        ClassOf<WwwJsonSaver>(),
    });
}

} // namespace quelt
