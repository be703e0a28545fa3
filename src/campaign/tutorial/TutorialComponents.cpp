#include "campaign/tutorial/TutorialComponents.h"

#include "campaign/tutorial/board/BattleboardCard.h"
#include "campaign/tutorial/board/CameraPositionManager.h"
#include "campaign/tutorial/board/CharacterMessageBox.h"
#include "campaign/tutorial/board/FilledTextEffect.h"
#include "campaign/tutorial/board/PlayerView.h"
#include "campaign/tutorial/board/Spotlight.h"
#include "campaign/tutorial/board/TutorialBbView.h"
#include "campaign/tutorial/board/TutorialNarrator.h"
#include "campaign/tutorial/board/TutorialUi.h"
#include "campaign/tutorial/TutorialScreen.h"
#include "campaign/tutorial/TutorialStarter.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterTutorials() {
    using platform::ClassOf;
    platform::ComponentFactory::Add({
        ClassOf<AvatarView>(),
        ClassOf<BattleboardCard>(),
        ClassOf<CameraPositionManager>(),
        ClassOf<CharacterMessageBox>(),
        ClassOf<ChoiceInputView>(),
        ClassOf<FilledTextEffect>(),
        ClassOf<GuidedWay>(),
        ClassOf<PlayerView>(),
        ClassOf<Spotlight>(),
        ClassOf<TargetInputView>(),
        ClassOf<TutorialBbView>(),
        ClassOf<TutorialNarrator>(),
        ClassOf<TutorialScreen>(),
        ClassOf<TutorialStarter>(),
        ClassOf<TutorialUi>(),
        ClassOf<TutorialZoomCardView>(),
        ClassOf<TutorialZoomScrollerView>(),
    });
}

} // namespace quelt
