/*
 * Counts down to a fixed end time instead of taking off a second per tick, so late ticks do not
 * add up to an error. A start shows the object and schedules the tick; the tick that reaches zero
 * ends the schedule, hides the object and calls the finish action.
 */
#include "screens/store/GoldStoreTimer.h"

#include "foundation/Clock.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Label.h"

#include <algorithm>
#include <cmath>

namespace quelt {

namespace {

const zub::Member members[] = {platform::Required(zub::Field<&GoldStoreTimer::timerText>("timerText"))};

} // namespace

const zub::MemberTable GoldStoreTimer::Members{"GoldStoreTimer", &Component::Members, members};

void GoldStoreTimer::StartTimer(std::chrono::seconds time, std::function<void()> onFinish) {
    if (time.count() <= 0) throw zub::ArgumentError("Timer time can't equals or be less than zero");
    end_ = zub::Clock::Current().UtcNow().AddSeconds(static_cast<double>(time.count()));
    currentTime = time;
    onFinish_ = std::move(onFinish);
    ShowTime();
    Owner().SetActive(true);
    // On a restart the running schedule is kept, or there would be two ticks a second.
    if (!IsScheduled<&GoldStoreTimer::Tick>()) ScheduleEvery<&GoldStoreTimer::Tick>(1, 1);
}

void GoldStoreTimer::Tick() {
    const auto left = static_cast<double>((end_.Ticks - zub::Clock::Current().UtcNow().Ticks)) /
                      zub::DateTime::TicksPerSecond;
    // Rounds to the nearest second, so 0.4 left is already 0. A late tick at -3 gives 0 too.
    currentTime = std::chrono::seconds(std::max(0L, std::lround(left)));
    ShowTime();
    if (currentTime.count() != 0) return;
    // Cancelled and hidden before the action runs, or a restart from inside it would be undone.
    Cancel<&GoldStoreTimer::Tick>();
    Owner().SetActive(false);
    // A copy: the action may start the timer anew.
    if (const auto finish = onFinish_) finish();
}

void GoldStoreTimer::ShowTime() {
    const std::chrono::hh_mm_ss time(currentTime);
    timerText->SetText(zub::Format("{0} HOURS \n{1} MIN  \n{2} SEC", time.hours().count() % 24,
                                   time.minutes().count(), time.seconds().count()));
}

} // namespace quelt
