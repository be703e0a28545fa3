#pragma once

#include "engine/PhaseInfo.h"
#include "platform/ui/Sprite.h"
#include "shell/popups/PanelBase.h"

#include <memory>

namespace platform {
class Image;
class TextMesh;
} // namespace platform

namespace quelt {

class Battleboard;

// The sign of one phase, bright while it lasts.
class PhaseInformerIconManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Image> holderImage, iconImage;
    platform::SpritePtr holderOnSprite, holderOffSprite;

    void Enable();
    void Disable();
};

// The phases of a turn in a row, the current one lit, and a lamp for whose turn it is.
class PhasesInformerPanel : public PanelBase {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Icon = platform::Handle<PhaseInformerIconManager>;

    platform::Handle<Battleboard> battleboard; // for OnPhaseChange
    // May be missing.
    platform::Handle<platform::Image> meTurnInformer, oppTurnInformer;
    platform::SpritePtr turnInformerOn, turnInformerOff;
    Icon mainPhase, attackEventsPhase, blockPhase, blockEventsPhase, assignDamagePhase, endPhase;
    // Tells the same in words. May be missing.
    platform::Handle<platform::TextMesh> turnText;

    void OnPhaseChange(const QueltServerCore::PhaseInfo& phase);
    // The name is that of the player whose turn it is.
    void Show(QueltServerCore::GamePhaseEnum phase, bool isMyTurn, const std::string& playerName);

private:
    Icon IconOf(QueltServerCore::GamePhaseEnum phase) const;
};

} // namespace quelt
