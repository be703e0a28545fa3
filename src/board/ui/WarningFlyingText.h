#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace platform {
class CanvasGroup;
class TextMesh;
} // namespace platform

namespace quelt {

// A text that pops up, rises, fades and is gone.
class WarningFlyingText : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> textComponent;
    platform::Handle<platform::CanvasGroup> canvasGroup;

    // Rises to this height in its parent, and is gone after so many seconds.
    void Setup(std::string text, float distance, float duration);
};

} // namespace quelt
