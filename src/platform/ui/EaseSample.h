#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"

namespace platform {

std::span<const zub::EnumName> NamesOf(Ease);

// Goes from end to end of its parent and back for ever, by one of the eases: to see what they are like.
class EaseSample : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Ease Ease = platform::Ease::OutQuad;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Tween tween_;
};

} // namespace platform
