#include "board/BattleboardUIController.h"

#include "board/Battleboard.h"
#include "board/BoardSides.h"
#include "board/cards/BattleboardListCardsManager.h"
#include "board/presentation/CameraManager.h"
#include "board/presentation/NextTurnPhaseManager.h"
#include "board/ui/BattleboardPanelsManager.h"
#include "board/ui/GameEndPanel.h"
#include "board/ui/RevealWait.h"
#include "board/ui/SettingsPopup.h"
#include "client/QueltPlayerPrefs.h"
#include "engine/GameMove.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "net/www/WwwCallPopupV2.h"
#include "platform/core/Build.h"
#include "platform/core/Device.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/sound/SoundSource.h"
#include "platform/ui/CanvasGroup.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/ConfirmPopup.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubInputMode.h"

using platform::Handle;
using platform::Operation;
using platform::Required;
using QueltServerCore::EndGameReason;
using zub::Field;

namespace quelt {

namespace {

using This = BattleboardUIController;

template <class T>
bool isShown(const Handle<T>& component) {
    return component && component->Owner().IsActive();
}

} // namespace

const zub::Member This::members_[] = {
    Required(Field<&This::screen>("screen")),
    Required(Field<&This::battleboard>("battleboard")),
    Required(Field<&This::cameraManager>("cameraManager")),
    Required(Field<&This::panels>("panels")),
    Required(Field<&This::settingsPopup>("settingsPopup")),
    Field<&This::gameLogPopup>("gameLogPopup"),
    Required(Field<&This::confirmPopup>("confirmPopup")),
    Required(Field<&This::infoPopup>("infoPopup")),
    Field<&This::WwwPopup>("WwwPopup"),
    Field<&This::BlockPopup>("BlockPopup"),
    Field<&This::cardLists>("cardLists"),
    Field<&This::listCardsManager>("listCardsManager"),
    Field<&This::uiInfoLayer>("uiInfoLayer"),
    Field<&This::myDeckButton>("myDeckButton"),
    Field<&This::oppDeckButton>("oppDeckButton"),
    Required(Field<&This::additionalLight>("additionalLight")),
    Required(Field<&This::myInitiativeSound>("myInitiativeSound")),
    Field<&This::passButtonsManager>("passButtonsManager"),
    Field<&This::passButton>("passButton"),
    Field<&This::nextTurnButton>("nextTurnButton"),
    Required(Field<&This::clickWait>("clickWait")),
    Required(Field<&This::nextTurnPhaseManager>("nextTurnPhaseManager")),
    Field<&This::viewInputMode>("viewInputMode"),
    Field<&This::batteryLevelIndicator>("batteryLevelIndicator"),
    Field<&This::cameraZoom>("cameraZoom"),
    Operation<&This::BackClick>("BackClick"),
    Operation<&This::SettingsClick>("SettingsClick"),
    Operation<&This::ConcedeClick>("ConcedeClick"),
    Operation<&This::ShowGameLog>("ShowGameLog"),
    Operation<&This::SwitchUIStatus>("SwitchUIStatus"),
    Operation<&This::BoardClick>("BoardClick"),
    Operation<&This::HideSmallPanels>("HideSmallPanels"),
    Operation<&This::InitiativeCheck>("InitiativeCheck"),
    Operation<&This::ViewModeOn>("ViewModeOn"),
    Operation<&This::ShowDeckCards>("ShowDeckCards"),
    Operation<&This::ShowOppBanishedCards>("ShowOppBanishedCards"),
};

const zub::MemberTable This::Members{"BattleboardUIController", &Component::Members, members_};

void BattleboardUIController::OnStart() {
    const bool hasBattery = QueltPlayerPrefs::UseBatteryLevel.Value() &&
                            platform::Device::BatteryLevel() != -1 &&
                            platform::Device::Battery() != platform::BatteryStatus::Unknown;
    if (batteryLevelIndicator) batteryLevelIndicator->SetActive(hasBattery);
    if (cameraZoom) cameraZoom->SetActive(platform::ThisBuild.HasCameraZoomButton);
}

void BattleboardUIController::StartBoard(Nav2Screen& screen, std::shared_ptr<StartGameBase> start,
                                         int screensToPop, QueltServerCore::GameType gameType) {
    const auto isPlayed = std::make_shared<bool>(false);
    screen.NavManager->PopAndPushLevel("PlayScreen", screensToPop, [=](Nav2Screen& board) {
        // The game has gone on since then. Who comes back to the board finds it among the saved ones.
        if (std::exchange(*isPlayed, true)) return board.NavManager->PopScreen();
        platform::Find<Battleboard>()->StartBoard(start);
        platform::Find<BattleboardUIController>()->gameType = gameType;
    });
}

void BattleboardUIController::BackClick() {
    const auto leave = [this] { screen->NavManager->PopScreen(); };
    if (IQuitGuard::AllAllowQuit({"", "Leave", leave})) leave();
}

bool BattleboardUIController::AllowsQuit(const Leaving& leaving) {
    // Who closes the window again while the box is open has seen it.
    const bool hasSeenIt = leaving.IsTwiceEnough && isAskedToStay_ && isShown(infoPopup);
    if (!battleboard->WouldEndWithBoard() || hasSeenIt) return true;
    isAskedToStay_ = true;
    infoPopup->Ask({.text = leaving.Reason + "This battle is not saved: it ends when you leave it.",
                    .button1Text = "Stay",
                    .button1Click = [this] { isAskedToStay_ = false; },
                    .button2Text = leaving.Button,
                    .button2Click = leaving.Go,
                    .harmless = PopupAnswer::First});
    return false;
}

void BattleboardUIController::SettingsClick() {
    cameraManager->ResetToDefault();
    settingsPopup->ShowInstantly(!battleboard->State().GameEnded());
}

void BattleboardUIController::Escape() {
    const bool isPanelOpen =
        isShown(panels->cardPowersPanel) || (passButtonsManager && passButtonsManager->AreShown());
    BoardClick();
    if (!isPanelOpen) SettingsClick();
}

void BattleboardUIController::ConcedeClick() {
    const int loser = battleboard->GameDetails()->localPlayerId;
    battleboard->ExecuteMove(std::make_shared<QueltServerCore::ConcedeMove>(loser), false);
}

void BattleboardUIController::ShowGameLog() {
    gameLogPopup->InitPopup();
    gameLogPopup->ShowInstantly();
}

void BattleboardUIController::OnGameEnd(bool amIWinner, EndGameReason reason) {
    CloseAll();
    nextTurnPhaseManager->OnGameEnd();
    panels->gameEndPanel->AnimateEndGame(amIWinner, reason);
}

void BattleboardUIController::CloseAll() {
    BoardClick();
    CloseCardsList();
    for (const Handle<PanelBase>& panel : {panels->cardZoomPanel, panels->cardViewPanel})
        if (isShown(panel)) panel->HideInstantly();
    for (const Handle<PopupBase>& popup :
         {Handle<PopupBase>(settingsPopup), gameLogPopup, Handle<PopupBase>(confirmPopup)})
        if (isShown(popup)) popup->HideInstantly();
    // Nothing of a game that is over would be lost.
    if (std::exchange(isAskedToStay_, false)) infoPopup->Close();
}

platform::Object& BattleboardUIController::EventSystem(const char* use) {
    if (!_eventSystem) _eventSystem = platform::SceneManager::Current().FindObject("EventSystem");
    if (!_eventSystem) throw zub::InvalidOperationError(zub::Format("Cannot find 'EventSystem' ({0})", use));
    return *_eventSystem;
}

bool BattleboardUIController::InputStatus() {
    return EventSystem("get").IsActive();
}

void BattleboardUIController::SetInputStatus(bool on) {
    EventSystem("set").SetActive(on);
}

void BattleboardUIController::SwitchUIStatus(bool on) {
    if (uiInfoLayer) {
        uiInfoLayer->IsInteractable = uiInfoLayer->BlocksPointer = on;
        uiInfoLayer->SetAlpha(on ? 1.f : 0.f);
        for (const Object& button : {myDeckButton, oppDeckButton})
            if (button) button->SetActive(on);
    }
    additionalLight->SetActive(on);
    BoardClick();
}

void BattleboardUIController::BoardClick() {
    if (passButtonsManager) passButtonsManager->HidePassesPanel();
    HideSmallPanels();
}

void BattleboardUIController::HideSmallPanels() {
    if (panels->cardPowersPanel) panels->cardPowersPanel->HideInstantly();
}

bool BattleboardUIController::IsBlockPanelsOpened() const {
    return isShown(settingsPopup) || isShown(gameLogPopup) || isShown(confirmPopup) || isShown(infoPopup) ||
           isShown(panels->cardZoomPanel) || isShown(panels->cardViewPanel) || isShown(panels->gameEndPanel);
}

bool BattleboardUIController::IsInfoLayerActive() const {
    return uiInfoLayer && uiInfoLayer->Alpha() != 0;
}

bool BattleboardUIController::HaveAnyCardsInRevealDeckScroller() const {
    ZubBaseScroller* revealed = battleboard->cardSystem->GetScroller("Player.RevealDeck").Get();
    return revealed && revealed->Count() > 0;
}

void BattleboardUIController::InitiativeCheck() {
    Schedule<&This::InitiativeCheckDO>(0.2);
}

void BattleboardUIController::InitiativeCheckDO() {
    const QueltServerCore::PhaseInfo* phase = battleboard->LastPhaseInfo();
    if (!phase || phase->ToString() == _lastPhase) return;
    _lastPhase = phase->ToString();
    if (!IsLocalPlayer(*battleboard, phase->InitiativePlayerId)) return;
    battleboard->cardSystem->animController.Add([sound = myInitiativeSound] {
        if (sound) sound->Play();
    });
}

bool BattleboardUIController::ZoomCardsList(const Object& card, bool copyCards) {
    return cardLists && cardLists->ZoomCardsList(card, copyCards);
}

void BattleboardUIController::CloseCardsList() {
    if (cardLists) cardLists->CloseCardsList();
}

void BattleboardUIController::ShowDeckCards() {
    if (cardLists) cardLists->ShowDeckCards();
}

void BattleboardUIController::ShowOppBanishedCards() {
    if (cardLists) cardLists->ShowOppBanishedCards();
}

void BattleboardUIController::ViewModeOn() {
    if (viewInputMode) viewInputMode->PushInputMode();
}

void BattleboardUIController::StorePlayerNames(const std::string& player, const std::string& opponent) {
    nextTurnPhaseManager->SetPlayerNames(player, opponent);
}

void BattleboardUIController::SetNextPhaseText(const std::string& mainText, const std::string& nextPhaseText,
                                               bool isYourTurn) {
    for (const auto& button : {nextTurnButton, passButton})
        if (button) button->SetButtonText(nextPhaseText, mainText, isYourTurn);
}

AnimPtr BattleboardUIController::WaitUiClick() {
    return clickWait->CreateAnim();
}

} // namespace quelt
