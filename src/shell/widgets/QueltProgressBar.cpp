/*
 * Turns a percentage into a target width and lets the bar grow towards it frame by frame, at
 * animSpeed. OnStart must come before the first progress, since it measures the full width on
 * which percentages rest. It also schedules ShowBar, which fades the group in after two seconds.
 */
#include "shell/widgets/QueltProgressBar.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/CanvasGroup.h"

#include <algorithm>

using platform::CanvasGroup;
using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using This = QueltProgressBar;

const zub::Member members[] = {
    Required(Field<&This::activeBar>("activeBar")),
    Field<&This::animSpeed>("animSpeed"),
    Required(Field<&This::cg>("cg")),
    Operation<&This::GrowTo>("SetPercValue"),
    Operation<&This::ShowBar>("ShowBar"),
    Operation<&This::SetSize>("SetSize"),
};

constexpr float minSize = 10;
constexpr double secondsUntilShown = 2;

} // namespace

const zub::MemberTable QueltProgressBar::Members{"QueltProgressBar", &Component::Members, members};

void QueltProgressBar::OnStart() {
    // Measured before the bar is shrunk, or the full width would be lost.
    _maxSize = Width();
    SetSize(minSize);
    _targetSize = minSize;
    Schedule<&This::ShowBar>(secondsUntilShown);
}

void QueltProgressBar::ShowBar() {
    Animate(Change(*cg, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 1.f), 0.5);
}

void QueltProgressBar::SetPercValue(float percent, bool atOnce) {
    // With a full width of 400, 50 percent gives 200, while 1 percent gives 4 and is raised to
    // minSize.
    _targetSize = std::max(minSize, std::min(percent, 100.f) * _maxSize / 100);
    if (atOnce) SetSize(_targetSize);
}

void QueltProgressBar::OnFrame() {
    // Only growth is animated: a lower target changes nothing unless it is set at once. The last
    // step may pass the target by less than one frame's growth.
    if (Width() < _targetSize)
        SetSize(Width() + static_cast<float>(zub::Clock::Current().FrameTime()) * animSpeed);
}

float QueltProgressBar::Width() const {
    return activeBar->Box().Size().x;
}

void QueltProgressBar::SetSize(float width) {
    platform::RectTransform& box = activeBar->Box();
    box.SetSize({width, box.Size().y});
}

} // namespace quelt
