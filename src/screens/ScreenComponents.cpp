#include "screens/ScreenComponents.h"

#include "platform/core/scene/ComponentFactory.h"
#include "screens/deckbuilder/DeckBuilderStart.h"
#include "screens/deckbuilder/view/DeckBuilderView.h"
#include "screens/deckbuilder/view/DeckEntry.h"
#include "screens/deckbuilder/view/DeckNamePopup.h"
#include "screens/deckbuilder/view/Filters.h"
#include "screens/deckbuilder/ZoomCardView.h"
#include "screens/decklists/ListDecksElementView.h"
#include "screens/decklists/ListDecksStarter.h"
#include "screens/decklists/ListDecksV2.h"
#include "screens/decklists/ListDecksView.h"
#include "screens/gallery/CardGalleryScreenStarter.h"
#include "screens/gallery/CardGalleryScript.h"
#include "screens/gallery/GalleryRectPaginator.h"
#include "screens/lobby/CreditsAnimator.h"
#include "screens/lobby/LightningLine.h"
#include "screens/lobby/LobbyBlueDragonManager.h"
#include "screens/lobby/LobbyImageAnimator.h"
#include "screens/lobby/LobbyScreenV2.h"
#include "screens/lobby/LogoGlowManager.h"
#include "screens/lobby/StartPoint.h"
#include "screens/lobby/StillToCome.h"
#include "screens/settings/GameOptionsPage.h"
#include "screens/settings/GeneralPage.h"
#include "screens/vsai/VsAiScreenController.h"

namespace quelt {

void RegisterScreens() {
    using platform::ClassOf;
    using platform::ComponentFactory;
    ComponentFactory::Add({ClassOf<StartPoint>(), ClassOf<LobbyScreenV2>(), ClassOf<StillToCome>(),
                           ClassOf<GameOptionsPage>(), ClassOf<GeneralPage>(),
                           ClassOf<VsAiScreenController>()});
    ComponentFactory::Add(
        {ClassOf<CardGalleryScreenStarter>(), ClassOf<CardGalleryScript>(), ClassOf<GalleryRectPaginator>()});
    ComponentFactory::Add({ClassOf<DeckBuilderView>(), ClassOf<DeckEntry>(), ClassOf<FilterButton>(),
                           ClassOf<FilterToggle>(), ClassOf<DeckNamePopup>(), ClassOf<ZoomCardView>(),
                           ClassOf<DeckBuilderStart>()});
    ComponentFactory::Add({ClassOf<ListDecksStarter>(), ClassOf<ListDecksView>(),
                           ClassOf<ListDecksElementView>(), ClassOf<ListDecksV2>()});
    // What moves in the lobby.
    ComponentFactory::Add({ClassOf<LobbyImageAnimator>(), ClassOf<LobbyBlueDragonManager>(),
                           ClassOf<LightningLine>(), ClassOf<LogoGlowManager>(), ClassOf<CreditsAnimator>()});
}

} // namespace quelt
