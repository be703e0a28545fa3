#include "board/ui/TimerFlash.h"

#include "foundation/Format.h"
#include "platform/ui/Label.h"

#include <algorithm>

namespace quelt {

using platform::Graphic;
using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&TimerFlash::timerText>("timerText")),
    Required(Field<&TimerFlash::timerImage>("timerImage")),
    Field<&TimerFlash::inColorTime>("inColorTime"),
    Field<&TimerFlash::outColorTime>("outColorTime"),
    Field<&TimerFlash::inColor>("inColor"),
    Field<&TimerFlash::outColor>("outColor"),
};

} // namespace

const zub::MemberTable TimerFlash::Members{"TimerFlash", &Component::Members, members};

std::string TimerFlash::TimeText(float seconds) {
    const int whole = static_cast<int>(std::max(0.f, seconds));
    return zub::Format("{0:00}:{1:00}", whole / 60, whole % 60);
}

void TimerFlash::ShowColor(platform::Color color) {
    timerText->SetColor(color);
    timerImage->SetColor(color);
}

void TimerFlash::StartWarningAnimation() {
    if (!warningAnim_.IsDone()) return;
    timerText->SetColor(inColor);
    platform::Sequence flash;
    flash.Append(platform::Change(*timerImage, &Graphic::Color, &Graphic::SetColor, inColor), inColorTime)
        .Append(platform::Change(*timerImage, &Graphic::Color, &Graphic::SetColor, outColor), outColorTime);
    warningAnim_ = flash.Start({.Loops = platform::Endless});
}

} // namespace quelt
