#pragma once

#include "board/input/BoardInput.h"
#include "board/ui/ICardLists.h"
#include "client/IQuitGuard.h"
#include "engine/Enums.h"
#include "platform/core/scene/Component.h"
#include "platform/sound/SoundSource.h"
#include "uikit/anim/IZubAnim.h"

#include <memory>
#include <string>

namespace platform {
class CanvasGroup;
class SoundSource;
} // namespace platform

namespace quelt {

class Battleboard;
class BattleboardListCardsManager;
class BattleboardPanelsManager;
class CameraManager;
class ConfirmPopup;
class InfoPopupV2;
class Nav2Screen;
class NextTurnPhaseManager;
class PopupBase;
class RevealWait;
class SettingsPopup;
class StartGameBase;
class WwwCallPopupV2;
class ZubInputMode;

// Everything of the board that is no card: its menus, boxes, lists, buttons and the way out.
class BattleboardUIController : public platform::Component, public IQuitGuard {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Object = platform::Handle<platform::Object>;

    platform::Handle<Nav2Screen> screen;
    platform::Handle<Battleboard> battleboard;
    platform::Handle<CameraManager> cameraManager;
    platform::Handle<BattleboardPanelsManager> panels;
    platform::Handle<SettingsPopup> settingsPopup;
    platform::Handle<PopupBase> gameLogPopup;
    platform::Handle<ConfirmPopup> confirmPopup;
    platform::Handle<InfoPopupV2> infoPopup;
    // For games that need a server: what waits for its answers, and what lies over everything meanwhile.
    platform::Handle<WwwCallPopupV2> WwwPopup;
    Object BlockPopup;
    // May be missing.
    platform::Handle<ICardLists> cardLists;
    platform::Handle<BattleboardListCardsManager> listCardsManager;
    // What lies over the table all the time, and what goes with it.
    platform::Handle<platform::CanvasGroup> uiInfoLayer;
    Object myDeckButton, oppDeckButton;
    Object additionalLight;
    platform::Handle<platform::SoundSource> myInitiativeSound;
    platform::Handle<IPassButtonsManager> passButtonsManager;
    platform::Handle<IPassButtonManager> passButton, nextTurnButton;
    platform::Handle<RevealWait> clickWait;
    platform::Handle<NextTurnPhaseManager> nextTurnPhaseManager;
    // Cards can be looked at, and nothing else.
    platform::Handle<ZubInputMode> viewInputMode;
    // Only on some devices.
    Object batteryLevelIndicator, cameraZoom;

    QueltServerCore::GameType gameType = QueltServerCore::GameType::AI;
    bool AIDebugMode = false;

    // Opens a board for a developer's game, after taking so many screens away.
    static void StartBoard(Nav2Screen& screen, std::shared_ptr<StartGameBase> start, int screensToPop = 0,
                           QueltServerCore::GameType gameType = QueltServerCore::GameType::AI);

    void BackClick(); // leaves the board, unless something would be lost
    bool AllowsQuit(const Leaving& leaving) override;
    void SettingsClick();
    // For the key, where no question can be cancelled: puts away a small panel, else opens the menu.
    void Escape();
    void ConcedeClick();
    void ShowGameLog();
    void OnGameEnd(bool amIWinner, QueltServerCore::EndGameReason reason);
    // Whether anything of the scene reacts to the player.
    bool InputStatus();
    void SetInputStatus(bool on);
    void SwitchUIStatus(bool on);
    // Whatever the player has opened over the table.
    void CloseAll();
    void BoardClick();
    void HideSmallPanels();
    // While something lies over the table, cards cannot be dropped there.
    bool IsBlockPanelsOpened() const;
    bool IsInfoLayerActive() const;
    bool HaveAnyCardsInRevealDeckScroller() const;
    void InitiativeCheck();
    bool ZoomCardsList(const Object& card, bool copyCards);
    void CloseCardsList();
    void ShowDeckCards();
    void ShowOppBanishedCards();
    void ViewModeOn();
    void StorePlayerNames(const std::string& player, const std::string& opponent);
    void SetNextPhaseText(const std::string& mainText, const std::string& nextPhaseText, bool isYourTurn);
    AnimPtr WaitUiClick();

protected:
    void OnStart() override;

private:
    void InitiativeCheckDO();
    platform::Object& EventSystem(const char* use);
    static const zub::Member members_[];

    Object _eventSystem;
    std::string _lastPhase;
    bool isAskedToStay_ = false;
};

} // namespace quelt
