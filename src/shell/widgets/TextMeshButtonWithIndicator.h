#pragma once

#include "shell/widgets/ButtonWithTextMesh.h"

namespace quelt {

// A button with something that can light up on it.
class TextMeshButtonWithIndicator : public ButtonWithTextMesh {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> Indicator;

    bool ActiveIndicator() const;
    void SetActiveIndicator(bool isActive);
};

} // namespace quelt
