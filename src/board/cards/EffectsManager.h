#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

class PrefabManager;

// Lets numbers fly up from a card or portrait.
class EffectsManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<PrefabManager> dealDamageEffect;

    void ShowDealDamageEffect(int value);
};

} // namespace quelt
