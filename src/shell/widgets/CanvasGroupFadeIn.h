#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/ControlLock.h"

#include <functional>
#include <string>

namespace platform {
class CanvasGroup;
}

namespace quelt {

class Nav2Screen;

// Fades a panel in whenever it appears, and out before the next screen comes.
class CanvasGroupFadeIn : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::CanvasGroup> canvasGroup;
    platform::Handle<Nav2Screen> screen;

    // The callback comes when nothing is to be seen any more, unless the player is led elsewhere by then.
    void FadeOut(std::function<void()> callback);
    // For buttons.
    void PushScreenWithFadeOut(std::string screenName);

protected:
    void OnEnabled() override;

private:
    // From the beginning of the way out.
    platform::ControlLock lock_;
};

} // namespace quelt
