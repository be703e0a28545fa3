#pragma once

#include "foundation/Exceptional.h"
#include "platform/core/scene/Component.h"

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>

namespace platform {
class Button;
class Label;
} // namespace platform

namespace quelt {

class HttpStatusException;
class InfoPopupV2;
struct ZubNetworkRequest;

// The box that is seen while one request to the game server is on its way. Every scene that sends requests
// has one (the template `waitbox`), and whoever sends them reaches it here:
//
//     WwwCallPopupV3::SubmitOnce(request, "Loading decks...", [this](const std::string& reply) { ... });
//
// A failure is told in a message box, whose button runs `onFail`. So is what `onSuccess` throws.
class WwwCallPopupV3 : public platform::Component {
public:
    using Action = std::function<void()>;
    // Tells players what has failed, in place of the server's or the network's own words.
    using ErrorText = std::function<std::string(const HttpStatusException&)>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> _title;
    platform::Handle<platform::Button> _cancelButton;
    // What is seen while a request runs.
    platform::Handle<platform::Object> wwwPopup;
    platform::Handle<InfoPopupV2> infoPopup;

    // The one of the loaded scenes. Throws when there is none.
    static WwwCallPopupV3& Instance();

    // `onSuccess` gets the reply's text. An empty title says "Please wait". With `onSuccessMessage` the
    // player first reads that and clicks "OK".
    static void SubmitOnce(const ZubNetworkRequest& request, std::string title,
                           std::function<void(const std::string&)> onSuccess, Action onFail = {},
                           std::string onSuccessMessage = {}, ErrorText getErrorMessage = {});
    // The same for replies in the game server's form, {"result": "ok", ...}; any other is a failure.
    static void SubmitOnceJ(const ZubNetworkRequest& request, std::string title,
                            std::function<void(const nlohmann::ordered_json&)> onSuccess, Action onFail = {},
                            std::string onSuccessMessage = {}, ErrorText getErrorMessage = {});

    // The reply of the game server, or why there is none.
    static zub::Exceptional<nlohmann::ordered_json> ParseResult(const std::string& text);

    // An empty `okTitle` hides the button.
    void SetupScreen(std::string title, std::string okTitle = {}, Action onOk = {});
    // Gives up the request that runs: neither of its callbacks is called.
    void Cancel();
};

} // namespace quelt
