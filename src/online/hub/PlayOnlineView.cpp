#include "online/hub/PlayOnlineView.h"

#include "client/DeckBuilderData.h"
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Format.h"
#include "foundation/Logging.h"
#include "online/arena/ArenaRequestScreenStarter.h"
#include "online/challenge/ChallengeManager.h"
#include "online/hub/GameItemListManager.h"
#include "online/hub/HubPopups.h"
#include "online/quests/QuestsScreen.h"
#include "online/queue/PlayOnlineNewGameManager.h"
#include "online/queue/RtQueueMan.h"
#include "online/tournaments/TournamentSelectionStarter.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "screens/decklists/ListDecksStarter.h"
#include "screens/rewards/ChestsScreen.h"
#include "screens/social/LeaderboardsScreenStart.h"
#include "screens/store/GoldStoreStart.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/ImageCacheExtensions.h"
#include "shell/popups/HintPopup.h"
#include "shell/popups/InfoPopupV2TMP.h"
#include "shell/widgets/RectPaginator.h"
#include "uikit/anim/ZubSound.h"
#include "uikit/input/FlexEvents.h"

using platform::Handle;
using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

using This = PlayOnlineView;

namespace {

const zub::Member members[] = {
    Required(Field<&This::avatarImg>("avatarImg")),
    Required(Field<&This::refreshBtn>("refreshBtn")),
    Required(Field<&This::gameItemPrefab>("gameItemPrefab")),
    Required(Field<&This::paginator>("paginator")),
    Required(Field<&This::pageNumber>("pageNumber")),
    Required(Field<&This::actionNeededSound>("actionNeededSound")),
    Required(Field<&This::hintPopup>("hintPopup")),
    Required(Field<&This::challengeDecisionPopup>("challengeDecisionPopup")),
    Required(Field<&This::beginnerDeckSelectPopup>("beginnerDeckSelectPopup")),
    Required(Field<&This::queuePopup>("queuePopup")),
    Required(Field<&This::infoPopup>("infoPopup")),
    Required(Field<&This::loadingWheel>("loadingWheel")),
    Required(Field<&This::noGames>("noGames")),
    Required(Field<&This::quickMatchGlow>("quickMatchGlow")),
    Required(Field<&This::storeGlow>("storeGlow")),
    Required(Field<&This::ArenaButtonGlow>("ArenaButtonGlow")),
    Required(Field<&This::chestsButton>("chestsButton")),
    Required(Field<&This::chestsNumber>("chestsNumber")),
    Operation<&This::StartQuickMatch>("StartQuickMatch"),
    Operation<&This::OpenNewGame>("OpenNewGame"),
    Operation<&This::OpenChallenge>("OpenChallenge"),
    Operation<&This::OpenLeaderboardsScreen>("OpenLeaderboardsScreen"),
    Operation<&This::OpenFoilsStoreScreen>("OpenFoilsStoreScreen"),
    Operation<&This::OpenChestsScreen>("OpenChestsScreen"),
    Operation<&This::OpenTournamentsScreen>("OpenTournamentsScreen"),
    Operation<&This::OpenQuestsScreen>("OpenQuestsScreen"),
    Operation<&This::OpenArenaScreen>("OpenArenaScreen"),
};

} // namespace

const zub::MemberTable This::Members{"PlayOnlineView", &Component::Members, members};

void This::OnWake() {
    paginator->PageChanged.Add(*this, [this](int page, int count) {
        pageNumber->SetText(count > 1 ? zub::Format("{0} / {1}", page, count) : "");
    });
    for (const auto& outOfSight : {paginator->prevElementsStorage, paginator->nextElementsStorage})
        locks_.push_back(outOfSight->Need<platform::CanvasGroup>().Lock());
    const std::string avatar = LoginInfo::Instance()->Profile().UserAvatar.value_or("");
    ImageCacheExtensions::SetPicture(
        *avatarImg, platform::Textures::Find(std::string(BundleHelper::AVATARS_BUNDLE) + "/" + avatar));
}

void This::OnResumed() {
    zub::ZubLogger::Log("Application unpaused");
    if (OnApplicationUnpaused) OnApplicationUnpaused();
}

void This::PlayActionNeededSound() {
    actionNeededSound->Play();
}

void This::ShowScreen(const PlayOnlineScreen& screen) {
    storeGlow->SetActive(QueltClientConfig::HighlightStore());
    FlexEvents::SetAction(refreshBtn->OnClick, screen.ResetAction);
    for (const Handle<platform::Object>& row : rows_) row->Destroy();
    rows_.clear();
    const auto help = [hint = hintPopup](platform::Object& sender, const std::string& message) {
        hint->Show(sender, message);
    };
    for (const GameViewItem& item : screen.GameItems) {
        rows_.push_back(platform::Copy(gameItemPrefab, paginator->Owner()));
        rows_.back()->SetName(item.OppName);
        rows_.back()->SetActive(true);
        rows_.back()->Need<GameItemListManager>().Init(item, help);
    }
    ShowEmptiness(rows_.empty());
    paginator->FillPaginator(rows_);
}

void This::ToggleLoadingWheel(bool isShown) {
    refreshBtn->SetInteractable(!isShown);
    // Rows that are there already stay in sight.
    loadingWheel->SetActive(isShown && rows_.empty());
    if (isShown) ShowEmptiness(false);
}

void This::ShowEmptiness(bool isShown) {
    noGames->SetActive(isShown);
    quickMatchGlow->SetActive(isShown);
}

void This::ShowBeginnerDeckPopup(std::function<void(int deck)> onSelected) {
    beginnerDeckSelectPopup->Show(std::move(onSelected));
}

void This::ShowChallengePopup(Action accept, Action reject, PreviewSprite preview,
                              const std::string& sender) {
    challengeDecisionPopup->Show(std::move(accept), std::move(reject), preview, sender);
}

void This::ShowQueuePopup(Action leave) {
    queuePopup->Show(std::move(leave));
}

void This::ShowInfoPopup(PopupMessage message) {
    infoPopup->Show(std::move(message));
}

void This::ShowFreeArenaGlow(bool isShown) {
    ArenaButtonGlow->SetActive(isShown);
}

void This::SetUpChestsButton(int chests) {
    chestsButton->SetActive(chests > 0);
    chestsNumber->SetText(std::to_string(chests));
}

void This::StartQuickMatch() {
    ListDecksDetails details;
    details.AllowEmptySelection = true;
    details.DeckAction = [](const std::optional<DeckBuilderData>& deck) {
        const std::optional<int> slot = deck ? std::optional(deck->SlotNumber) : std::nullopt;
        RtQueueMan::Instance()->JoinQueue(OnlineGameType::QuickMatch, slot, 1);
    };
    ListDecksStarter::Open(details);
}

void This::OpenNewGame() {
    PlayOnlineNewGameManager::Open();
}

void This::OpenChallenge() {
    ChallengeManager::Open();
}

void This::OpenLeaderboardsScreen() {
    LeaderboardsScreenStart::Open(LeaderboardType::Monthly);
}

void This::OpenFoilsStoreScreen() {
    GoldStoreStart::Open(PageType::ItemsMain);
}

void This::OpenChestsScreen() {
    RewardsScreenV2Starter::Open(0);
}

void This::OpenTournamentsScreen() {
    TournamentSelectionStarter::Open();
}

void This::OpenArenaScreen() {
    ArenaRequestScreenStarter::Open(0);
}

void This::OpenQuestsScreen() {
    QuestsScreen::Open();
}

} // namespace quelt
