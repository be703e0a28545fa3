#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

// Turns a picture for ever.
class GuiImageRotator : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // In degrees.
    float rotatePerSecond = 50;
    // -1 turns the other way.
    float direction = 1;
    // The component's own object when the scene names none.
    platform::Handle<platform::Object> rectTransform;

protected:
    void OnWake() override;
    void OnFrame() override;
};

} // namespace quelt
