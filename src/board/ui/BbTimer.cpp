#include "board/ui/BbTimer.h"

#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Label.h"

#include <algorithm>

namespace quelt {

using platform::Color;
using platform::Graphic;
using platform::Required;
using zub::Field;

namespace {

const Color grey{0.5f, 0.5f, 0.5f, 1};

const zub::Member members[] = {
    Required(Field<&BbTimer::timerText>("timerText")),
    Required(Field<&BbTimer::timerImage>("timerImage")),
    Field<&BbTimer::inColorTime>("inColorTime"),
    Field<&BbTimer::outColorTime>("outColorTime"),
    Field<&BbTimer::inColor>("inColor"),
    Field<&BbTimer::outColor>("outColor"),
};

} // namespace

const zub::MemberTable BbTimer::Members{"BbTimer", &Component::Members, members};

std::string BbTimer::TimeText(float seconds) {
    const int whole = static_cast<int>(std::max(0.f, seconds));
    return zub::Format("{0:00}:{1:00}", whole / 60, whole % 60);
}

void BbTimer::Init() {
    Owner().SetActive(true);
}

void BbTimer::SetTimer(float seconds, TimerState state) {
    timerText->SetText(TimeText(seconds));
    switch (state) {
    case TimerState::Warning:
        return StartWarningAnimation();
    case TimerState::Normal:
    case TimerState::Disabled:
        StopWarningAnimation();
        return ShowColor(state == TimerState::Normal ? platform::White : grey);
    }
    throw zub::OutOfRangeError("state");
}

void BbTimer::ShowColor(Color color) {
    timerText->SetColor(color);
    timerImage->SetColor(color);
}

void BbTimer::StartWarningAnimation() {
    if (!warningAnim_.IsDone()) return;
    timerText->SetColor(inColor);
    platform::Sequence flash;
    flash.Append(platform::Change(*timerImage, &Graphic::Color, &Graphic::SetColor, inColor), inColorTime)
        .Append(platform::Change(*timerImage, &Graphic::Color, &Graphic::SetColor, outColor), outColorTime);
    warningAnim_ = flash.Start({.Loops = platform::Endless});
}

void BbTimer::StopWarningAnimation() {
    warningAnim_.Kill();
}

} // namespace quelt
