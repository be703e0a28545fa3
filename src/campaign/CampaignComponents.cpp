#include "campaign/CampaignComponents.h"

#include "campaign/cutscenes/AmbientEffects.h"
#include "campaign/cutscenes/CutsceneAnimator.h"
#include "campaign/cutscenes/CutsceneController.h"
#include "campaign/map/CampaignPrebattleScreen.h"
#include "campaign/map/CampaignRewardScreen.h"
#include "campaign/map/MissionTab.h"
#include "campaign/missions/CampaignButton.h"
#include "campaign/missions/CampaignCardTransit.h"
#include "campaign/missions/CampaignEnds.h"
#include "campaign/missions/CampaignMission.h"
#include "campaign/missions/CampaignNarrator.h"
#include "campaign/missions/CampaignPreBattleStartPoint.h"
#include "campaign/missions/CampaignPrebattleView.h"
#include "campaign/missions/CampaignSelectScreen.h"
#include "campaign/missions/DescriptionPanel.h"
#include "campaign/missions/PrebattleConsole.h"
#include "campaign/missions/ResumeEncounterPopup.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterCampaign() {
    using platform::ClassOf;
    using platform::ComponentFactory;
    ComponentFactory::Add({ClassOf<CampaignSelectScreen>(), ClassOf<CampaignButton>(), ClassOf<DottedRoad>(),
                           ClassOf<WinScreenStart>()});
    ComponentFactory::Add(
        {ClassOf<CampaignPreBattleStartPoint>(), ClassOf<CampaignPrebattleView>(),
         ClassOf<CampaignMissionsSliderPage>(), ClassOf<CampaignMissionsHolder>(), ClassOf<CampaignMission>(),
         ClassOf<CampaignLockableButton>(), ClassOf<DescriptionPanel>(),
         ClassOf<CampaignMissionDescription::DescriptionPanelStateMachine>(), ClassOf<CampaignNarrator>(),
         ClassOf<CutsceneController>(), ClassOf<PrebattleConsole>()});
    ComponentFactory::Add(
        {ClassOf<CutsceneAnimator>(), ClassOf<CloudsManager>(), ClassOf<CloudObjectManager>(),
         ClassOf<CloudSpawner>(), ClassOf<CloudScript>(), ClassOf<RoadEffectManager>(),
         ClassOf<RotationController>(), ClassOf<ResumeEncounterPopup>(), ClassOf<CampaignPrebattleScreen>(),
         ClassOf<MissionTab>(), ClassOf<CampaignRewardScreen>(), ClassOf<CampaignCardTransit>()});
}

} // namespace quelt
