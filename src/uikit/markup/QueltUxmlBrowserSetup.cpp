/*
 * Takes over how a browser makes its web requests. On waking it installs a function in the browser
 * that leads back to CreateWww, which completes the address, adds a timestamp if asked and chooses
 * the headers. Two servers play a part: callSettings completes short addresses, while the game
 * server's own settings decide about the headers.
 */
#include "uikit/markup/QueltUxmlBrowserSetup.h"

#include "client/WwwCallSettings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneValues.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&QueltUxmlBrowserSetup::callSettings>("callSettings")),
    platform::Required(zub::Field<&QueltUxmlBrowserSetup::uxmlBrowser>("uxmlBrowser"))};

// A stroke parts the two: else the path would become part of the server's name.
std::string below(const std::string& server, const std::string& path) {
    // "server" and "news" become "server/news"; a stroke on either side is enough.
    const bool isParted = server.ends_with('/') || path.starts_with('/');
    return server + (isParted ? "" : "/") + path;
}

WwwCallSettings::Headers headersFor(const std::string& address) {
    const WwwQueltSettings gameServer;
    WwwCallSettings::Headers headers;
    // Compared with the game server, not with callSettings: a page from elsewhere is requested
    // with empty headers.
    if (platform::WebRequest::IsSameServer(address, gameServer.GetServerUrl())) gameServer.PreCall(headers);
    return headers;
}

} // namespace

const zub::MemberTable QueltUxmlBrowserSetup::Members{"QueltUxmlBrowserSetup", &Component::Members, members};

void QueltUxmlBrowserSetup::OnWake() {
    uxmlBrowser->CreateWwwFunc = [setup = platform::Handle(this)](const std::string& address,
                                                                  bool addTimestamp,
                                                                  const UxmlBrowser::PostData& post) {
        return setup->CreateWww(address, addTimestamp, post);
    };
}

platform::Www QueltUxmlBrowserSetup::CreateWww(std::string address, bool addTimestamp,
                                               const UxmlBrowser::PostData& post) const {
    // This comes first because the server comparison in headersFor needs the complete address.
    if (!address.starts_with("http")) address = below(callSettings->GetServerUrl(), address);
    if (addTimestamp) address = UxmlBrowser::WithTimestamp(address);
    return platform::Www(address, post, headersFor(address));
}

} // namespace quelt
