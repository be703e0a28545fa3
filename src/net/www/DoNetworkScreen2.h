#pragma once

#include "client/IQuitGuard.h"
#include "platform/core/scene/Component.h"

#include <functional>
#include <optional>
#include <string>

namespace platform {
class TextMesh;
} // namespace platform

namespace quelt {

class InfoPopupV2;
class Nav2Screen;
class ZubNetworkRequest;

// The screen of DoNetwork::PushSubmitOnce.
class DoNetworkScreen2 : public platform::Component, public IQuitGuard {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Nav2Screen> screen;
    // What is seen while it waits, and what it then says.
    platform::Handle<platform::Object> box;
    platform::Handle<platform::TextMesh> text;
    platform::Handle<InfoPopupV2> message;

    void SubmitOnce(const ZubNetworkRequest& request, std::string title,
                    std::function<void(const std::string&)> onSuccess);
    // What the player has asked for comes first: he leaves once the server has done it. After a failure he
    // is led back to the screen that asked, and leaves from there, unless that has something to lose.
    bool AllowsQuit(const Leaving& leaving) override;

private:
    void ShowFailure(std::string text);

    bool isWaiting_ = false;
    bool isQuitting_ = false; // the player has closed the window once
    // Where the player goes when the answer has come; missing when he stays.
    std::optional<Leaving> leave_;
};

} // namespace quelt
