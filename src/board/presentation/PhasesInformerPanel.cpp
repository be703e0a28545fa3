/*
 * Lights one icon in a row of phases and shows whose turn it is by lamps and words. OnPhaseChange
 * takes the player and the name from the board and passes them to Show, which does the drawing
 * from its arguments alone. Show switches every icon off and then lights the one that IconOf
 * picks, so it need not remember the previous phase.
 */
#include "board/presentation/PhasesInformerPanel.h"

#include "board/Battleboard.h"
#include "board/BoardSides.h"
#include "board/PhaseEvent.h"
#include "foundation/Logging.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextMesh.h"

using platform::Required;
using QueltServerCore::GamePhaseEnum;
using QueltServerCore::PhaseInfo;
using zub::Field;

namespace quelt {

namespace {

using This = PhasesInformerPanel;

const zub::Member iconMembers[] = {
    Required(Field<&PhaseInformerIconManager::holderImage>("holderImage")),
    Required(Field<&PhaseInformerIconManager::iconImage>("iconImage")),
    Field<&PhaseInformerIconManager::holderOnSprite>("holderOnSprite"),
    Field<&PhaseInformerIconManager::holderOffSprite>("holderOffSprite"),
};

// The board is not marked as required: OnPhaseChange dereferences it, but a caller that uses Show
// directly can do without.
const zub::Member members[] = {
    Field<&This::battleboard>("battleboard"),
    Field<&This::meTurnInformer>("meTurnInformer"),
    Field<&This::oppTurnInformer>("oppTurnInformer"),
    Field<&This::turnInformerOn>("turnInformerOn"),
    Field<&This::turnInformerOff>("turnInformerOff"),
    Required(Field<&This::mainPhase>("mainPhase")),
    Required(Field<&This::attackEventsPhase>("attackEventsPhase")),
    Required(Field<&This::blockPhase>("blockPhase")),
    Required(Field<&This::blockEventsPhase>("blockEventsPhase")),
    Required(Field<&This::assignDamagePhase>("assignDamagePhase")),
    Required(Field<&This::endPhase>("endPhase")),
    Field<&This::turnText>("turnText"),
    platform::Operation<&This::OnPhaseChange>("OnPhaseChange"),
};

} // namespace

const zub::MemberTable PhaseInformerIconManager::Members{"PhaseInformerIconManager", &Component::Members,
                                                         iconMembers};
const zub::MemberTable This::Members{"PhasesInformerPanel", &PanelBase::Members, members};

void PhaseInformerIconManager::Enable() {
    holderImage->SetSprite(holderOnSprite);
    // Dark and opaque for the lit holder; Disable uses a half-transparent grey instead.
    iconImage->SetColor({0.18f, 0.117f, 0.019f, 1});
}

void PhaseInformerIconManager::Disable() {
    holderImage->SetSprite(holderOffSprite);
    iconImage->SetColor({0.5f, 0.5f, 0.5f, 0.5f});
}

// Several phases may share an icon: both assignments of damage and the resolving of its effects
// light assignDamagePhase. GetPhaseSimple in PhaseInformerView groups the last of these
// differently, so a change to one mapping does not carry over to the other. An empty handle means
// that the phase has no icon.
PhasesInformerPanel::Icon PhasesInformerPanel::IconOf(GamePhaseEnum phase) const {
    using enum GamePhaseEnum;
    switch (phase) {
    case Cur_MainPhase:
        return mainPhase;
    case Opp_EndPhase:
        return endPhase;
    case Attack_Cur_Events:
    case Attack_Opp_Events:
        return attackEventsPhase;
    case Block:
        return blockPhase;
    case Block_Cur_Events:
    case Block_Opp_Events:
        return blockEventsPhase;
    case Assign_Damage_Cur:
    case Assign_Damage_Opp:
    case Deal_Damage_ResolveEffects:
        return assignDamagePhase;
    default:
        return {};
    }
}

void PhasesInformerPanel::OnPhaseChange(const PhaseInfo& phase) {
    // Goes by the player whose turn it is, not by the initiative, so the text stays "Your turn"
    // while the opponent may act in it.
    Show(phase.Phase, IsLocalPlayer(*battleboard, phase.CurrentPlayerId),
         PlayerName(*battleboard, phase.CurrentPlayerId));
}

void PhasesInformerPanel::Show(GamePhaseEnum phase, bool isMyTurn, const std::string& playerName) {
    // The two lamps always get opposite sprites. Either may be absent, and the other still works.
    if (meTurnInformer) meTurnInformer->SetSprite(isMyTurn ? turnInformerOn : turnInformerOff);
    if (oppTurnInformer) oppTurnInformer->SetSprite(isMyTurn ? turnInformerOff : turnInformerOn);
    if (turnText)
        turnText->SetText(isMyTurn ? "Your turn" : platform::RichText::Escape(playerName) + "'s turn");
    // All six must be set, as they are used without a check. Switching off comes first, or the
    // icon just lit would go dark again.
    for (const Icon& icon :
         {mainPhase, attackEventsPhase, blockPhase, blockEventsPhase, assignDamagePhase, endPhase})
        icon->Disable();
    // A phase without an icon leaves the whole row dark and is logged.
    if (const Icon current = IconOf(phase))
        current->Enable();
    else
        Logger->LogWarning("[PhasesInformerPanel] [OnPhaseChange] phase '{0}' is not handled",
                           zub::ToText(phase));
}

} // namespace quelt
