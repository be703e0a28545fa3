#pragma once

#include "platform/core/scene/Component.h"

#include <map>
#include <string>

namespace quelt {

class ZubSeqAnim;

// How damage and healing look: every animation below this object, by its name.
class BattleboardEffects : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubSeqAnim> damageAnim, healAnim;

    // The usual one when no effect is named or known.
    ZubSeqAnim& GetDamageAnim(const std::string& fx);

protected:
    void OnWake() override;

private:
    std::map<std::string, platform::Handle<ZubSeqAnim>> mAnimMap;
};

} // namespace quelt
