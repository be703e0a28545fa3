/*
 * Hands the component factory the classes of the board's menus, banners, phase hints, camera, sky
 * and card face makers, so that scene files can use them. It is one function without state or
 * result: five calls, each with a list of related classes. No component is created here; the lists
 * only carry what ClassOf gives for each type. It has to run before a scene that uses one of these
 * classes is loaded.
 */
#include "board/ui/BoardSurroundings.h"

#include "board/BattleboardUIController.h"
#include "board/cardfaces/CardConstructorInput.h"
#include "board/cardfaces/CardConstructorManager.h"
#include "board/cardfaces/CardConstructorPortable.h"
#include "board/cardfaces/CardConstructorResources.h"
#include "board/cardfaces/NewCardsGenerator.h"
#include "board/input/PassButtonManager.h"
#include "board/presentation/CameraManager.h"
#include "board/presentation/CameraShake.h"
#include "board/presentation/FlyingTextForNextTurn.h"
#include "board/presentation/LayoutManager.h"
#include "board/presentation/NextTurnPhaseManager.h"
#include "board/presentation/PhaseChangeText.h"
#include "board/presentation/PhaseHintPanel.h"
#include "board/presentation/PhaseInformerScroller.h"
#include "board/presentation/PhaseInformerView.h"
#include "board/presentation/PhasesInformerPanel.h"
#include "board/presentation/SunSkyPhaseManager.h"
#include "board/presentation/SunSkyScript.h"
#include "board/presentation/SunSkySystem.h"
#include "board/presentation/TurnTextAnim.h"
#include "board/presentation/ZUB_CamShake.h"
#include "board/ui/AiBattleboard.h"
#include "board/ui/BattleboardPanelsManager.h"
#include "board/ui/BattleboardTransition.h"
#include "board/ui/GameEndPanel.h"
#include "board/ui/RevealWait.h"
#include "board/ui/SettingsPopup.h"
#include "board/ui/StatusText.h"
#include "board/ui/WarningFlyingText.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

// A new component for these scenes needs its header above and an entry in one of the lists below.
// ClassOf takes the type as a template argument, so a misspelled class stops the build instead of
// failing when a scene loads.
void RegisterBoardSurroundings() {
    using platform::ClassOf;
    using platform::ComponentFactory;
    // The controller stands together with SettingsPopup, whose required uiController handle points
    // at it.
    ComponentFactory::Add({ClassOf<BattleboardUIController>(), ClassOf<BattleboardPanelsManager>(),
                           ClassOf<SettingsPopup>(), ClassOf<PassButtonManager>(),
                           ClassOf<PassButtonInformer>()});
    // GameEndPanel needs GameEndPrefab beside it, since its winAnim and loseAnim are required
    // handles to that class; the two come from the same header.
    ComponentFactory::Add({ClassOf<BattleboardTransition>(), ClassOf<GameEndPanel>(),
                           ClassOf<GameEndPrefab>(), ClassOf<StatusText>(), ClassOf<WarningFlyingText>(),
                           ClassOf<RevealWait>(), ClassOf<AiBattleboard>()});
    // Phases, turns and advice.
    ComponentFactory::Add(
        {ClassOf<FlyingTextForNextTurn>(), ClassOf<NextTurnPhaseManager>(), ClassOf<TurnTextAnim>(),
         ClassOf<PhaseChangeText>(), ClassOf<PhaseInformerScroller>(), ClassOf<PhaseInformerView>(),
         ClassOf<PhaseInformerIconManager>(), ClassOf<PhasesInformerPanel>(), ClassOf<PhaseHintPanel>()});
    // Camera, light, and where things lie.
    ComponentFactory::Add({ClassOf<CameraManager>(), ClassOf<CameraManagerPoint>(), ClassOf<CameraShake>(),
                           ClassOf<ZUB_CamShake>(), ClassOf<SunSkySystem>(), ClassOf<SunSkyTimeStepper>(),
                           ClassOf<SunSkyPhaseManager>(), ClassOf<SunSkyScript>(),
                           ClassOf<LayoutManagement::LayoutInfo>(), ClassOf<LayoutManagement::Layout>(),
                           ClassOf<LayoutManagement::LayoutManager>()});
    // Card faces made on the way.
    ComponentFactory::Add({ClassOf<CardConstructorResources>(), ClassOf<CardConstructorManager>(),
                           ClassOf<CardConstructorInput>(), ClassOf<HiResScreenShots>(),
                           ClassOf<CardConstructorPortable>(), ClassOf<NewCardsGenerator>()});
}

} // namespace quelt
