#include "online/gloamdraft/board/DraftTimer.h"

#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "platform/ui/TextMesh.h"

namespace quelt {

using zub::Field;

namespace {

constexpr float LastSeconds = 6;

const zub::Member members[] = {platform::Required(Field<&DraftTimer::text>("text")),
                               Field<&DraftTimer::color>("color"),
                               Field<&DraftTimer::lastSecondsColor>("lastSecondsColor")};

} // namespace

const zub::MemberTable DraftTimer::Members{"DraftTimer", &Component::Members, members};

void DraftTimer::StartTimer(float seconds) {
    endTime_ = zub::Clock::Current().Time() + seconds;
    SetEnabled(true);
    OnFrame();
}

float DraftTimer::GetTimeLeft() const {
    return std::max(0.f, static_cast<float>(endTime_ - zub::Clock::Current().Time()));
}

bool DraftTimer::IsInLastSeconds() const {
    return GetTimeLeft() > 0 && GetTimeLeft() <= LastSeconds;
}

void DraftTimer::OnFrame() {
    text->SetColor(GetTimeLeft() <= LastSeconds ? lastSecondsColor : color);
    text->SetText(std::to_string(static_cast<int>(GetTimeLeft())));
    if (!onZero_ || GetTimeLeft() > 0) return;
    zub::ZubLogger::Log("DraftTimer=0");
    SetEnabled(false);
    std::exchange(onZero_, {})();
}

} // namespace quelt
