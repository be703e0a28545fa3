#pragma once

#include "net/www/WwwCallPopup.h"

namespace quelt {

class HttpStatusException;
class InfoPopupV2;
class ZubNetworkRequest;

// The box that is seen while one request to the game server is on its way. Every scene that sends requests
// has one (`<requestbox/>`, after all that it has to cover), and whoever sends them reaches it here:
//
//     WwwCallPopupV3::SubmitOnce(request, "Loading decks...", [this](const std::string& reply) { ... });
//
// A failure is told in a message box, whose button runs `onFail`. So is what `onSuccess` throws.
class WwwCallPopupV3 : public WwwCallPopup {
public:
    // Tells players what has failed, in place of the server's or the network's own words. Rich text.
    using ErrorText = std::function<std::string(const HttpStatusException&)>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // What is seen while a request runs.
    platform::Handle<platform::Object> wwwPopup;
    platform::Handle<InfoPopupV2> infoPopup;

    // The one of the loaded scenes. Throws when there is none.
    static WwwCallPopupV3& Instance();

    // `onSuccess` gets the reply's text. An empty title says "Please wait". With `onSuccessMessage` the
    // player first reads that and clicks "OK".
    static void SubmitOnce(const ZubNetworkRequest& request, std::string title,
                           std::function<void(const std::string&)> onSuccess, Action onFail = {},
                           std::string onSuccessMessage = {}, const ErrorText& getErrorMessage = {});
    // The same for replies in the game server's form (ParseResult); any other is a failure.
    static void SubmitOnceJ(const ZubNetworkRequest& request, std::string title, ReplyAction onSuccess,
                            Action onFail = {}, std::string onSuccessMessage = {},
                            const ErrorText& getErrorMessage = {});

    // Without `okTitle` the button is hidden.
    void SetupScreen(std::string title, std::string okTitle = {}, Action onOk = {});

private:
    // Does what may fail, and tells the player when it does.
    void WrapCall(const Action& action, Action onFail);
    void ShowFailure(std::string text, Action onFail);
};

} // namespace quelt
