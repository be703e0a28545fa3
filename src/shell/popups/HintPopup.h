#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Component.h"
#include "platform/core/scene/Geometry.h"
#include "platform/core/scene/Tween.h"

#include <optional>
#include <string>

namespace platform {
class CanvasGroup;
class TextMesh;
} // namespace platform

namespace quelt {

// What a hint says, and where it stands at the thing that it explains; as in RectTransform.
struct HintPopupSettings {
    // "[NEWLINE]" begins a new line.
    std::string Message;
    platform::Vector2 Anchors;
    platform::Vector2 Pivot;
    platform::Vector2 Offset;
};

// A short note at something on the screen. It goes after some seconds, or at the next touch.
class HintPopup : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float animationDuration = 0.15f;
    // What the hint is a part of while it is seen.
    platform::Handle<platform::Object> originRoot;
    platform::Handle<platform::CanvasGroup> canvasGroup;
    platform::Handle<platform::TextMesh> tmp;
    float defaultSecondsToClose = 4;

    // Over the middle of the sender.
    void Show(platform::Object& sender, std::string message);
    void Show(platform::Object& sender, const HintPopupSettings& settings,
              std::optional<float> secondsToClose = {});
    void CloseAfter(std::optional<float> seconds = {});

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    // What would reach over the edge of the screen.
    void MoveIntoSight();
    zub::Routine CloseRoutine(float seconds);

    bool isNextTouch_ = false;
    zub::RoutineHandle closeCoroutine;
    platform::Tween canvasTween;
    platform::Tween transformTween;
};

} // namespace quelt
