#pragma once

#include "foundation/Logging.h"
#include "net/www/WwwCallPopup.h"

#include <memory>

namespace platform {
class CanvasGroup;
}

namespace quelt {

class InfoPopupV2;
class WwwCall;
struct WwwRun;

// The box that is seen while a screen's configured call runs (`<callbox/>`). Failures are told in the
// screen's message box.
//
//     popup->Show(*call, std::make_shared<WwwRun>(call->Generate(form)), [](const auto& reply) { ... });
class WwwCallPopupV2 : public WwwCallPopup {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<InfoPopupV2> _infoPopup;
    platform::Handle<platform::CanvasGroup> _canvasGroup;

    // `onSuccess` gets a good reply (ParseResult); what it throws is told as a failure. `onError` runs when
    // the player has read of one. In silent mode nothing is seen of the wait, and the screen can be used.
    void Show(const WwwCall& wwwCall, std::shared_ptr<WwwRun> wwwRun, ReplyAction onSuccess,
              std::string title = {}, bool allowCancel = false, Action onError = {}, bool silentMode = false);

    // What players read of a run that was not good.
    static std::string GetErrorMessage(const WwwRun& wwwRun);

private:
    zub::Routine Run(zub::Routine call, std::shared_ptr<WwwRun> run, ReplyAction onSuccess, Action onError);
    // Empty when all went well.
    static std::string Deliver(const WwwRun& run, const ReplyAction& onSuccess);

    std::shared_ptr<zub::ZubLog> Log = zub::ZubLogger::GetLog("zubcallpopupv2");
};

} // namespace quelt
