#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/CanvasGroup.h"

#include <memory>

namespace zub {
class ZubLog;
}

namespace quelt {

// What popups and panels share: a part of a screen that fades and that answers clicks only when it is ready.
class UIBase : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    UIBase();

    // The object's own one when the scene names none.
    platform::Handle<platform::CanvasGroup> canvasGroup;
    // For panels: run when they are switched on and off.
    platform::Event<> OnPpEnable;
    platform::Event<> OnPpDisable;
    // Whether buttons do anything yet.
    bool clickAllowed = false;
    std::shared_ptr<zub::ZubLog> Logger;

protected:
    platform::CanvasGroup& Group();
};

} // namespace quelt
