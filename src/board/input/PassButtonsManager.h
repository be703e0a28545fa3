#pragma once

#include "board/input/BoardInput.h"
#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/PointerEvents.h"

#include <optional>

namespace platform {
class Button;
class CanvasGroup;
} // namespace platform

namespace quelt {

// On the pass button: who holds it, or clicks it with the right button, gets further ways to pass, and takes
// one by letting go over it.
class PassButtonsManager : public platform::Component,
                           public IPassButtonsManager,
                           public platform::PressHandler,
                           public platform::HoverHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::CanvasGroup> passesButtonsCanvas;
    platform::Vector2 passesButtonsBasePosition;
    // Seconds; 0 leaves only the right button.
    float LongPressTiming = 0.45f;
    // The panel comes from there.
    platform::Vector2 buttonsMoveDelta;
    float buttonsMoveTime = 0.18f;
    platform::Handle<platform::Button> hostButton;
    std::vector<platform::Handle<platform::Button>> buttons;
    platform::Event<> OnAdditionalButtonsShowed;

    bool AreShown() const override;
    void HidePassesPanel() override;

    void OnPointerDown(platform::PointerRecord& record) override;
    void OnPointerUp(platform::PointerRecord& record) override;
    void OnPointerExit(platform::PointerRecord& record) override;

protected:
    void OnStart() override { HidePassesPanelDo(); }
    void OnFrame() override;

private:
    void OnLongPress();
    void OnButtonsMoved();
    void HidePassesPanelDo();
    void AllowButtons(bool canBeUsed);
    void StopMoving();

    // When the press began that may become a long one.
    std::optional<double> _longPressEvent;
    platform::Tween _moveTweener, _alphaTweener;
    bool _mouseDown = false;
};

} // namespace quelt
