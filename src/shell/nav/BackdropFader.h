#pragma once

#include "platform/core/scene/Component.h"

#include <functional>

namespace platform {
class CanvasGroup;
}

namespace quelt {

// The step that screens take before they leave. Nothing fades here: what comes after follows at once.
class BackdropFader : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::CanvasGroup> RootCanvas;

    void FadeOut(const std::function<void()>& after) {
        if (after) after();
    }
};

} // namespace quelt
