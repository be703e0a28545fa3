/*
 * Base of a screen part that shows a spinner while it loads, then either its document or an error
 * box whose Reload button starts over. A subclass supplies the address and the views, and OnStart
 * begins to load only for a signed-in player, whose headers the request needs.
 */
#pragma once

#include "client/LoginInfo.h"
#include "net/www/FailureMessage.h"
#include "net/www/FailureText.h"
#include "net/www/RecordRequest.h"
#include "platform/core/scene/Object.h"
#include "shell/popups/InfoPopupV2.h"

namespace quelt {

// A part of a screen that fetches its document by itself, and shows it. For source files only: it brings much
// along.
template <class Document>
class TileLoadingComponent : public platform::Component {
public:
    platform::Handle<platform::Object> spinner;
    platform::Handle<InfoPopupV2> infoPopup;

    // May run again after a failure, so it first puts the views and the spinner back to where a
    // load begins.
    void Startup() {
        HideAllView();
        spinner->SetActive(true);
        FetchRecord<Document>(
            ZubNetworkRequest::Get(GetUrl(), LoginInfo::Instance()->GetAuthHeaders()), *this,
            [this](const Document& document) {
                spinner->SetActive(false);
                SetupView(document);
            },
            [this](const HttpStatusException& error) {
                spinner->SetActive(false);
                PopupMessage message = FailureMessage(FailureText(error), {"Reload", [this] { Startup(); }});
                message.header = "Error";
                infoPopup->Ask(std::move(message));
            });
    }

protected:
    virtual std::string GetUrl() const = 0;
    virtual void SetupView(const Document& document) = 0;
    virtual void HideAllView() = 0;

    void OnStart() override {
        if (LoginInfo::IsSignedIn()) return Startup();
        HideAllView();
        // Nothing is fetched without a session, so no callback would come to stop the spinner.
        spinner->SetActive(false);
    }
};

} // namespace quelt
