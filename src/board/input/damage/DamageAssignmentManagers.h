#pragma once

#include "engine/Damage.h"
#include "platform/core/scene/Component.h"

namespace platform {
class Image;
class TextMesh;
} // namespace platform

namespace quelt {

// On a card that deals damage: what it has left to give.
class SourceDamageAssignmentManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> currentOffenceValue;
    platform::Handle<platform::Object> breakthroughDamageIcon, deathTouchIcon;

    void UpdateVisual(const QueltServerCore::DamageSource& source, int freeDamage);
};

// On a card or an avatar that takes damage.
class TargetDamageAssignmentManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> currentDamageValue;
    // These two are for cards: how much of what the card can stand, and the sign that it breaks.
    platform::Handle<platform::Image> bar;
    platform::Handle<platform::Object> breaks;

    // Wounds are the damage that a card has taken before. Deadly is what breaks a card however little it is.
    void UpdateVisual(const QueltServerCore::DamageTarget& target, int damage, int wounds = 0,
                      bool isDeadly = false);
};

} // namespace quelt
