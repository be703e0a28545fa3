#pragma once

#include "engine/Enums.h"
#include "foundation/Routine.h"
#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Sprite.h"

#include <string>
#include <vector>

namespace platform {
class CanvasGroup;
class Image;
class Label;
class TextMesh;
} // namespace platform

namespace quelt {

// The kinds of phases that players tell apart.
enum class GamePhasesEnum : int { Main, End, Attack, AttackEvent, Block, BlockEvent };
zub::EnumNames NamesOf(GamePhasesEnum);

struct PhaseSprite : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    GamePhasesEnum phase = GamePhasesEnum::Main;
    platform::SpritePtr sprite;
};

// Shows the phase of a game: its sign in the colour of the player, a sentence, and below it warnings, one
// after the other. The view opens for warnings and closes when there are none.
class PhaseInformerView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Texts = std::vector<std::string>;

    std::vector<PhaseSprite> phaseSprites;
    platform::Color localPlayerColor, oppPlayerColor;
    platform::SpritePtr localTurnSprite, oppTurnSprite;
    platform::Handle<platform::Image> statusIcon, turnImage;
    // Rich text.
    platform::Handle<platform::TextMesh> statusText;
    platform::Handle<platform::Label> warningText;
    platform::Handle<platform::CanvasGroup> rootCg;
    platform::Handle<platform::Object> rootRt;
    // Makes room when the view opens. May be missing.
    platform::Handle<platform::Object> rtBelow;
    // Between sentence and warnings.
    platform::Handle<platform::Object> delimiter;

    void UpdatePhase(GamePhasesEnum kind, std::string status, bool isLocalPlayer);
    void SetWarning(const Texts& warnings);
    void ShowNextWarning();

    static GamePhasesEnum GetPhaseSimple(QueltServerCore::GamePhaseEnum phase);

protected:
    void OnWake() override;

private:
    void ShowPhase(GamePhasesEnum kind, const std::string& status, bool isLocalPlayer);
    void Resize(bool isOpen);
    void ShowFirstWarning();
    zub::Routine WarnAgainAndAgain();
    void TestWarnings();
    void TestHideWarnings() { SetWarning({}); }
    static const zub::Member members_[];

    Texts activeWarnings;
    std::size_t currentWarningNr = 0;
    float defaultH = 0;
    float defaultBelowY = 0;
    zub::RoutineHandle warningNotificator;
    platform::Tween resize_, change_;
};

} // namespace quelt
