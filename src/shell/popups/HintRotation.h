#pragma once

#include "platform/core/scene/Component.h"

#include <string>
#include <vector>

namespace platform {
class CanvasGroup;
class TextMesh;
} // namespace platform

namespace quelt {

// Shows one tip after the other, in any order, while the player waits.
class HintRotation : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<std::string> hints;
    platform::Handle<platform::TextMesh> text;
    platform::Handle<platform::CanvasGroup> cg;

protected:
    void OnStart() override { StartRoutine(Rotate()); }

private:
    zub::Routine Rotate();
    // Another one than the last, if there is one.
    int Draw(int last) const;
};

} // namespace quelt
