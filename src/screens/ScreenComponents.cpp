#include "screens/ScreenComponents.h"

#include "platform/core/scene/ComponentFactory.h"
#include "screens/deckbuilder/DeckBuilderStart.h"
#include "screens/deckbuilder/view/DeckBuilderView.h"
#include "screens/deckbuilder/view/DeckEntry.h"
#include "screens/deckbuilder/view/DeckExportPopup.h"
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
#include "screens/lobby/PlayerPlate.h"
#include "screens/lobby/StartPoint.h"
#include "screens/profile/CosmeticItemView.h"
#include "screens/profile/CosmeticsSelectionScreen.h"
#include "screens/profile/CosmeticsSelectionScreenStart.h"
#include "screens/profile/ProfileLevel.h"
#include "screens/profile/ProfileScreenNet.h"
#include "screens/profile/ProfileScreenStarter.h"
#include "screens/profile/ProfileScreenView.h"
#include "screens/rewards/ChestRewardController.h"
#include "screens/rewards/ChestsScreen.h"
#include "screens/rewards/RewardItemsFabric.h"
#include "screens/rewards/RewardsScreen.h"
#include "screens/settings/GameOptionsPage.h"
#include "screens/settings/GeneralPage.h"
#include "screens/social/FriendsListEntry.h"
#include "screens/social/FriendsListNet.h"
#include "screens/social/FriendsListStart.h"
#include "screens/social/FriendsListView.h"
#include "screens/social/LeaderboardsEntryView.h"
#include "screens/social/LeaderboardsNetController.h"
#include "screens/social/LeaderboardsScreenStart.h"
#include "screens/social/LeaderboardsScreenView.h"
#include "screens/store/GoldStoreNetController.h"
#include "screens/store/GoldStorePurchasePopup.h"
#include "screens/store/GoldStoreStart.h"
#include "screens/store/GoldStoreTimer.h"
#include "screens/store/GoldStoreView.h"
#include "screens/store/ItemView.h"
#include "screens/store/StoreCurrencyView.h"
#include "screens/vsai/VsAiScreenController.h"

namespace quelt {

void RegisterScreens() {
    using platform::ClassOf;
    using platform::ComponentFactory;
    ComponentFactory::Add({ClassOf<StartPoint>(), ClassOf<LobbyScreenV2>(), ClassOf<PlayerPlate>(),
                           ClassOf<GameOptionsPage>(), ClassOf<GeneralPage>(),
                           ClassOf<VsAiScreenController>()});
    ComponentFactory::Add(
        {ClassOf<CardGalleryScreenStarter>(), ClassOf<CardGalleryScript>(), ClassOf<GalleryRectPaginator>()});
    ComponentFactory::Add({ClassOf<DeckBuilderView>(), ClassOf<DeckEntry>(), ClassOf<FilterButton>(),
                           ClassOf<FilterToggle>(), ClassOf<DeckNamePopup>(), ClassOf<DeckExportPopup>(),
                           ClassOf<ZoomCardView>(), ClassOf<DeckBuilderStart>()});
    ComponentFactory::Add({ClassOf<ListDecksStarter>(), ClassOf<ListDecksView>(),
                           ClassOf<ListDecksElementView>(), ClassOf<ListDecksV2>()});
    ComponentFactory::Add(
        {ClassOf<RewardsScreenStarter>(), ClassOf<RewardsScreenView>(), ClassOf<RewardsScreenV2Starter>(),
         ClassOf<ChestsScreenView>(), ClassOf<RewardsScreenNetController>(), ClassOf<RewardItemsFabric>(),
         ClassOf<RewardSlots>(), ClassOf<RewardTweener>(), ClassOf<BaseRewardAnimation>(),
         ClassOf<CardRewardAnimation>(), ClassOf<ItemRaritySoundManager>(), ClassOf<ChestRewardController>(),
         ClassOf<DuplicateRewardArena>(), ClassOf<FoilCardZoomPanel>(), ClassOf<CosmeticRewardView>(),
         ClassOf<RewardsChestSounds>()});
    ComponentFactory::Add({ClassOf<GoldStoreStart>(), ClassOf<GoldStoreNetController>(),
                           ClassOf<GoldStoreView>(), ClassOf<ItemView>(), ClassOf<StoreCurrencyView>(),
                           ClassOf<GoldStorePurchasePopup>(), ClassOf<GoldStoreTimer>()});
    ComponentFactory::Add({ClassOf<ProfileScreenStarter>(), ClassOf<ProfileScreenNet>(),
                           ClassOf<ProfileScreenView>(), ClassOf<ProfileLevel>(),
                           ClassOf<CosmeticsSelectionScreenStart>(), ClassOf<CosmeticsSelectionScreen>(),
                           ClassOf<CosmeticItemView>()});
    ComponentFactory::Add({ClassOf<FriendsListStart>(), ClassOf<FriendsListNet>(), ClassOf<FriendsListView>(),
                           ClassOf<FriendsListEntry>(), ClassOf<LeaderboardsScreenStart>(),
                           ClassOf<LeaderboardsNetController>(), ClassOf<LeaderboardsScreenView>(),
                           ClassOf<LeaderboardsEntryView>()});
    // What moves in the lobby.
    ComponentFactory::Add({ClassOf<LobbyImageAnimator>(), ClassOf<LobbyBlueDragonManager>(),
                           ClassOf<LightningLine>(), ClassOf<LogoGlowManager>(), ClassOf<CreditsAnimator>()});
}

} // namespace quelt
