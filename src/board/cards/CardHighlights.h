#pragma once

#include "engine/PhaseInfo.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace platform {
class ParticleSystem;
}

namespace quelt {

class BoardTable;
class DragHandler;

// Tints cards and portraits, for the pointer and for drags.
class ObjectHighlighter : public platform::Component {
public:
    using ObjectHandle = platform::Handle<platform::Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<DragHandler> dragAssignDamage;

    void NormalObjectColor(ObjectHandle object);
    void HighLightObjectColor(ObjectHandle object);
    void MuteObjectColor(ObjectHandle object);
    void UpdateObjectColor(const ObjectHandle& object, const std::string& property, platform::Color color);
    // For what was last dragged over.
    void ResetNoDropObject();
};

// Fits the particles of a glow to the size of its card.
class HighlightParticlesSystemScaler : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::ParticleSystem> particleSystemForScale;

protected:
    void OnStart() override;

private:
    void Fit();
};

// Gives the particles of a glow its colour.
class HighlighterParticlesManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::ParticleSystem> mainFrameParticles;

    void SetColor(platform::Color color);
};

// The portrait of the player whose turn it is glows, and the other side of the table dims; its own object is
// there during fights.
class CombatAnimationManager : public platform::Component {
public:
    using Phase = QueltServerCore::GamePhaseEnum;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> myAvatarGlow, oppAvatarGlow;
    platform::Handle<BoardTable> table;
    std::vector<Phase> notCombatPhases{Phase::Cur_MainPhase, Phase::Opp_EndPhase,
                                       Phase::EndPhase_ResolveEffects};

    void OnPhaseChange(const QueltServerCore::PhaseInfo& phase);

private:
    std::optional<bool> isMyTurn_;
};

enum class BbCardHighlight : int { None, Normal, Selected };

// The colours of cards that can be chosen, set in scenes.
class HighlightColorDict : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Color None = platform::Transparent, Normal = platform::White, Selected = platform::White;

    platform::Color operator[](BbCardHighlight highlight) const;
};

// Lets the card that carries it swell and shrink slowly.
class AirborneEffectManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // In swells and shrinks a second.
    float animationSpeed = 0.3f;

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    platform::Handle<platform::Object> card_;
    platform::Vector3 startSize_;
    float animTime_ = 0;
    std::int64_t step_ = 0;
};

} // namespace quelt
