/*
 * Registers the component classes of the board's input with the ComponentFactory, in four calls
 * grouped by what the classes are for. It keeps no state of its own; each entry is the result of
 * ClassOf for one type, so the type's header has to be included above. Base classes such as
 * BoardInputMode and CombatDeclaration are not in the lists. The member table of
 * ChoiceEffectButton is defined here as well, because the methods of that class are all written
 * inline in its header.
 */
#include "board/input/BoardInputComponents.h"

#include "board/input/BoardActions.h"
#include "board/input/ButtonWithCostsManager.h"
#include "board/input/CardsSystemManager.h"
#include "board/input/ChoiceEffectButton.h"
#include "board/input/ChoiceEffectsPopup.h"
#include "board/input/damage/AssignDamageInput.h"
#include "board/input/damage/AssignDamagePhasePopup.h"
#include "board/input/damage/CardAssignDamagePopup.h"
#include "board/input/damage/DamageArc.h"
#include "board/input/damage/DamageAssignmentManagers.h"
#include "board/input/damage/DamageMarks.h"
#include "board/input/DeclareAttakersInput.h"
#include "board/input/DeclareBlockersInput.h"
#include "board/input/EventCardPanel.h"
#include "board/input/EventCardPanel_New.h"
#include "board/input/HandDisplay.h"
#include "board/input/NextTurnPanel.h"
#include "board/input/NullInputQuelt.h"
#include "board/input/PassButtonsManager.h"
#include "board/input/QueltClickHandler.h"
#include "board/input/QUELTInputAssignment.h"
#include "board/input/ResetOnInput.h"
#include "board/input/SelectTargetForEffectInput.h"
#include "board/input/StandardInput.h"
#include "board/input/TargetedEffectPopup.h"
#include "board/input/zoom/CardActionsManager.h"
#include "board/input/zoom/CardActionsPanel.h"
#include "board/input/zoom/CardInOutAnimatorUI.h"
#include "board/input/zoom/CardPowersPanel.h"
#include "board/input/zoom/CardPropertyElementManager.h"
#include "board/input/zoom/CardPropertyInfoPopup.h"
#include "board/input/zoom/CardSwipeManager.h"
#include "board/input/zoom/CardZoomPanel.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

// A static member that is not inline needs exactly one definition in the program; written in the
// header, it would be defined again in each source file that includes it. The list is empty
// because the class adds no fields for a scene to fill: ToggleHighlight is a function, which
// ChoiceEffectsPopup::AddButtonTo sets at run time.
const zub::MemberTable ChoiceEffectButton::Members{"ChoiceEffectButton", &Component::Members, {}};

// Has to run before a scene that names one of these classes is read. A new component for the
// board's input needs its header above and an entry in one of the lists.
void RegisterBoardInput() {
    using platform::ClassOf;
    using platform::ComponentFactory;
    ComponentFactory::Add({ClassOf<NullInputQuelt>(), ClassOf<WinInputMode>(), ClassOf<StandardInput>(),
                           ClassOf<DeclareAttakersInput>(), ClassOf<DeclareBlockersInput>(),
                           ClassOf<SelectTargetForEffectInput>(), ClassOf<AssignDamageInput>(),
                           ClassOf<AssignDamageEventInput>(), ClassOf<QUELTInputAssignment>(),
                           ClassOf<QueltClickHandler>()});
    // What asks.
    ComponentFactory::Add({ClassOf<TargetedEffectPopup>(), ClassOf<ChoiceEffectsPopup>(),
                           ClassOf<ChoiceEffectButton>(), ClassOf<EventCardPanel_New>(),
                           ClassOf<AssignDamagePhasePopup>(), ClassOf<CardAssignDamagePopup>(),
                           ClassOf<DamageMarks>(), ClassOf<SourceDamageAssignmentManager>(),
                           ClassOf<TargetDamageAssignmentManager>(), ClassOf<DamageArc>()});
    // Cards at close range, and buttons.
    ComponentFactory::Add(
        {ClassOf<CardActionsManager>(), ClassOf<CardZoomManager>(), ClassOf<CardActionsPanel>(),
         ClassOf<CardPowersPanel>(), ClassOf<CardSwipeManager>(), ClassOf<CardPropertyElementManager>(),
         ClassOf<CardPropertyInfoPopup>(), ClassOf<BoardActions>(), ClassOf<ButtonWithCostsManager>(),
         ClassOf<CardsSystemManager>(), ClassOf<HandDisplay>(), ClassOf<PassButtonsManager>()});
    // What scenes may use instead.
    ComponentFactory::Add({ClassOf<EventCardPanel>(), ClassOf<CardZoomPanel>(),
                           ClassOf<CardInOutAnimatorUI>(), ClassOf<NextTurnPanel>(),
                           ClassOf<ResetOnInput>()});
}

} // namespace quelt
