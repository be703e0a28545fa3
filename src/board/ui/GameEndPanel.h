#pragma once

#include "engine/Enums.h"
#include "foundation/Routine.h"
#include "platform/sound/SoundSource.h"
#include "shell/popups/PanelBase.h"
#include "uikit/anim/ZubAnimHelper.h"

#include <functional>
#include <string>
#include <vector>

namespace platform {
class Button;
class Exploder;
class TextMesh;
} // namespace platform

namespace quelt {

class BattleboardUIController;
class ZubSoundAnim;

// Tells how a game has ended: one for a victory, one for a defeat.
class GameEndPrefab : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Button> exitButton;
    platform::Handle<platform::TextMesh> endGameReasonText;

    static std::string GetMessage(bool playerWon, QueltServerCore::EndGameReason reason);
    void Show(std::function<void()> onExit, bool isLocalPlayerWon, QueltServerCore::EndGameReason reason);
};

// The end of a game: the loser's side of the table goes, his portrait bursts, and then the result is told.
class GameEndPanel : public PanelBase {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Objects = std::vector<platform::Handle<platform::Object>>;

    platform::Handle<platform::Exploder> exploder;
    ZubAnimHelper animController;
    platform::Handle<platform::Object> playersAvatar, opponentsAvatar;
    // What disappears with a player who loses.
    Objects playersDisableObjects, opponentsDisableObjects;
    platform::Handle<GameEndPrefab> winAnim, loseAnim;
    platform::Handle<ZubSoundAnim> explosionSound, jingleWin, jingleLose;
    // Only after a defeat.
    platform::Handle<platform::SoundSource> woodCracking;
    // Only there on the board.
    platform::Handle<BattleboardUIController> uiController;

    // Without an exit action the button leaves the board.
    void AnimateEndGame(bool playerWon, QueltServerCore::EndGameReason reason,
                        std::function<void()> exit = {});
    void Close();

protected:
    void OnDestroyed() override;

private:
    void Burst(const platform::Handle<platform::Object>& avatar);
    void ShowEndGameAnim(bool playerWon, QueltServerCore::EndGameReason reason, std::function<void()> exit);
};

} // namespace quelt
