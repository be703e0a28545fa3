#pragma once

#include "engine/Enums.h"
#include "platform/core/scene/Component.h"
#include "uikit/anim/IZubAnim.h"

#include <string>

namespace quelt {

class InfoPopupV2;

// Everything of the board that is no card: its menus, boxes, lists, buttons and the way out.
class BattleboardUIController : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<InfoPopupV2> infoPopup;
    QueltServerCore::GameType gameType = QueltServerCore::GameType::AI;
    bool AIDebugMode = false;

    void BackClick(); // leaves the board
    void SettingsClick();
    void ConcedeClick();
    void ShowGameLog();
    void OnGameEnd(bool amIWinner, QueltServerCore::EndGameReason reason);
    void SwitchUIStatus(bool on);
    void BoardClick();
    void HideSmallPanels();
    bool IsBlockPanelsOpened() const;
    void InitiativeCheck();
    void ViewModeOn();
    void StorePlayerNames(const std::string& player, const std::string& opponent);
    void SetNextPhaseText(const std::string& mainText, const std::string& nextPhaseText, bool isYourTurn);
    AnimPtr WaitUiClick();
};

} // namespace quelt
