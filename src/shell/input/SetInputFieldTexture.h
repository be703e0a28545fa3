#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class InputField;
}

namespace quelt {

// Gives the caret of a text field a plain white look.
class SetInputFieldTexture : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The one on the same object when it is missing.
    platform::Handle<platform::InputField> inputField;

protected:
    void OnStart() override;

private:
    zub::Routine PaintCaret();
};

} // namespace quelt
