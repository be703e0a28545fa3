/*
 * Hands the component classes of online play to the component factory, from the queue and the
 * board to the hub, the arena, quests and tournaments. One function does it all: it first calls
 * the registration that the draft board keeps for itself, then adds the other classes in groups
 * that belong together. The classes are named by type, so a new component needs both its header
 * among the includes and an entry in one of the lists.
 */
#include "online/OnlineComponents.h"

#include "online/arena/ArenaNotificationsHandler.h"
#include "online/arena/ArenaRequestScreenStarter.h"
#include "online/arena/ArenaRequestScreenView.h"
#include "online/arena/ArenaRewardsScreen.h"
#include "online/arena/ArenaWaitingScreenStarter.h"
#include "online/arena/ArenaWaitingScreenView.h"
#include "online/board/NetworkBattleBoardController.h"
#include "online/board/NetworkSenderChecker.h"
#include "online/board/NextGameLoader.h"
#include "online/board/SendIndicator.h"
#include "online/BoardReports.h"
#include "online/challenge/ChallengeManager.h"
#include "online/gloamdraft/board/DraftBoardComponents.h"
#include "online/gloamdraft/DraftNetController.h"
#include "online/gloamdraft/DraftStartPoint.h"
#include "online/hub/GameItemListManager.h"
#include "online/hub/HubPopups.h"
#include "online/hub/PlayOnlineView.h"
#include "online/informer/OnlineInformerManager.h"
#include "online/NotifiedGames.h"
#include "online/PlayOnlineScreenStarter.h"
#include "online/quests/QuestsScreen.h"
#include "online/quests/QuestsTile.h"
#include "online/quests/QuestView.h"
#include "online/queue/PlayOnlineNewGameManager.h"
#include "online/queue/RealtimeQueueScreenStarter.h"
#include "online/queue/RealtimeQueueScreenView.h"
#include "online/queue/RtQueueMan.h"
#include "online/tournaments/RoundsInfoPopup.h"
#include "online/tournaments/TournamentSelectionNet.h"
#include "online/tournaments/TournamentSelectionStarter.h"
#include "online/tournaments/TournamentSelectionView.h"
#include "online/tournaments/TournamentTableStarter.h"
#include "online/tournaments/TournamentTableView.h"
#include "online/tournaments/TournamentTile.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

// The lists hold classes, not objects. Which group a class stands in has no effect on the code
// here; the groups only keep related classes together for the reader.
void RegisterOnlineComponents() {
    // The draft's board has a function of its own, and calling it here spares the caller a second
    // call. The draft's start point and net controller are not left to it, they have entries
    // below.
    RegisterDraftBoard();
    using platform::ClassOf;
    // RtQueueMan::Instance only looks for a component and makes none, so it relies on one having
    // been created from this class.
    platform::ComponentFactory::Add(
        {ClassOf<RtQueueMan>(), ClassOf<NotifiedGameOpener>(), ClassOf<BattleboardNotificationHandler>()});
    platform::ComponentFactory::Add({ClassOf<QueltBugReporterBattleboard>(),
                                     ClassOf<QueltBugReporterAiSaveFile>(),
                                     ClassOf<QueltBugReporterSnapshotsFile>()});
    platform::ComponentFactory::Add({ClassOf<NetworkBattleBoardController>(), ClassOf<NextGameLoader>(),
                                     ClassOf<NetworkSenderChecker>(), ClassOf<SendIndicator>(),
                                     ClassOf<DraftStartPoint>(), ClassOf<DraftNetController>()});
    // The three popups have no include under their own names. They come in with another header
    // above, so an include that seems to serve no class may still be needed.
    platform::ComponentFactory::Add({ClassOf<PlayOnlineScreenStarter>(), ClassOf<PlayOnlineView>(),
                                     ClassOf<GameItemListManager>(), ClassOf<ChallengeDecisionPopup>(),
                                     ClassOf<QueueItemPopup>(), ClassOf<BeginnerDeckSelectPopup>()});
    platform::ComponentFactory::Add({ClassOf<PlayOnlineNewGameManager>(), ClassOf<ChallengeManager>(),
                                     ClassOf<RealtimeQueueScreenStarter>(),
                                     ClassOf<RealtimeQueueScreenView>(), ClassOf<OnlineInformerManager>()});
    // A screen takes two entries where its starter and its view are separate components. Adding
    // one does not add the other.
    platform::ComponentFactory::Add({ClassOf<ArenaRequestScreenStarter>(), ClassOf<ArenaRequestScreenView>(),
                                     ClassOf<ArenaWaitingScreenStarter>(), ClassOf<ArenaWaitingScreenView>(),
                                     ClassOf<ArenaRewardsScreen>(), ClassOf<ArenaNotificationsHandler>()});
    platform::ComponentFactory::Add({ClassOf<QuestsScreen>(), ClassOf<QuestsTile>(), ClassOf<QuestView>(),
                                     ClassOf<QuestProgress>(), ClassOf<QuestReward>()});
    platform::ComponentFactory::Add({ClassOf<TournamentSelectionStarter>(), ClassOf<TournamentSelectionNet>(),
                                     ClassOf<TournamentSelectionView>(),
                                     ClassOf<TournamentSelectionTilesPage>(), ClassOf<TournamentTile>()});
    // The rows and popups of the table are components too, and are listed beside the view that
    // they belong with.
    platform::ComponentFactory::Add({ClassOf<TournamentTableStarter>(), ClassOf<TournamentTableView>(),
                                     ClassOf<TournamentTableEntryView>(), ClassOf<TournamentInfoPopup>(),
                                     ClassOf<RoundsInfoPopup>(), ClassOf<TournamentGameEntry>()});
}

} // namespace quelt
