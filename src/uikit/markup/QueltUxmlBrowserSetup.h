#pragma once

#include "uikit/markup/UxmlBrowser.h"

#include <memory>

namespace quelt {

class WwwCallSettings;

// Makes a browser show the pages of one server, as the signed-in player. Only the game server itself learns
// who that is, wherever the links of a page lead.
class QueltUxmlBrowserSetup : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Where addresses belong that name no server.
    std::shared_ptr<WwwCallSettings> callSettings;
    platform::Handle<UxmlBrowser> uxmlBrowser;

    platform::Www CreateWww(std::string address, bool addTimestamp, const UxmlBrowser::PostData& post) const;

protected:
    void OnWake() override;
};

} // namespace quelt
