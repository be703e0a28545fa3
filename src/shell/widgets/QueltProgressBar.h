#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/RectTransform.h"

namespace platform {
class CanvasGroup;
}

namespace quelt {

// A bar that grows towards the progress that it is told, and appears only when the wait is long.
class QueltProgressBar : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // As wide as the whole bar at first.
    platform::Handle<platform::Object> activeBar;
    // Units a second.
    float animSpeed = 10;
    platform::Handle<platform::CanvasGroup> cg;

    void SetPercValue(float percent, bool atOnce = false);
    // The same for events: "#Bar.SetPercValue".
    void GrowTo(float percent) { SetPercValue(percent); }
    void ShowBar();
    void SetSize(float width);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    float Width() const;

    float _targetSize = 0;
    float _maxSize = 0;
};

} // namespace quelt
