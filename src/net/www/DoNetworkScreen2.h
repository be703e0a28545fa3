#pragma once

#include "client/IQuitGuard.h"
#include "platform/core/scene/Component.h"

#include <functional>
#include <string>

namespace platform {
class Button;
class TextMesh;
} // namespace platform

namespace quelt {

class Nav2Screen;
class ZubNetworkRequest;

// The screen of DoNetwork::PushSubmitOnce.
class DoNetworkScreen2 : public platform::Component, public IQuitGuard {
public:
    using Action = std::function<void()>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Nav2Screen> screen;
    platform::Handle<platform::TextMesh> text;
    platform::Handle<platform::Button> button;
    // What is seen only while it waits.
    platform::Handle<platform::Object> wheel;

    void SubmitOnce(const ZubNetworkRequest& request, std::string title,
                    std::function<void(const std::string&)> onSuccess);
    // What the player has asked for comes first: he leaves once the server has done it. After a failure this
    // leads back to the screen that asked, which may have something to lose and is asked next.
    bool AllowsQuit(const Leaving& leaving) override;

private:
    // Without `okTitle` the screen waits, and has no button.
    void SetupScreen(std::string title, std::string okTitle = {}, Action onOk = {});
    void ShowFailure(std::string text);

    bool isWaiting_ = false, leadsBack_ = false;
    // Where the player goes when the answer has come; missing when he stays.
    Action leave_;
};

} // namespace quelt
