/*
 * Puts debugging figures on labels: memory in use, frame rate and the board's time of day. Each
 * component names its fields in a member table. The memory readout runs on a schedule set up at
 * wake, while the other two work in their per-frame hook.
 */
#include "devtools/overlay/Indicators.h"

#include "board/presentation/SunSkySystem.h"
#include "foundation/Clock.h"
#include "foundation/Format.h"
#include "platform/core/Device.h"
#include "platform/core/scene/Bindings.h"
#include "platform/ui/Label.h"

namespace quelt {

using platform::Device;
using platform::Required;
using zub::Field;

namespace {

const zub::Member ramMembers[] = {
    Required(Field<&RAMIndicator::ramCountMBText>("ramCountMBText")),
    Required(Field<&RAMIndicator::ramPercentMBText>("ramPercentMBText")),
};
const zub::Member frameMembers[] = {
    Required(Field<&FrameCounter::text>("text")),
    Field<&FrameCounter::printEvery>("printEvery"),
};
const zub::Member skyMembers[] = {
    Field<&DebugText::debugSky>("debugSky"),
    Field<&DebugText::outText>("outText"),
};

} // namespace

const zub::MemberTable RAMIndicator::Members{"RAMIndicator", &Component::Members, ramMembers};
const zub::MemberTable FrameCounter::Members{"FrameCounter", &Component::Members, frameMembers};
const zub::MemberTable DebugText::Members{"DebugText", &Component::Members, skyMembers};

// The machine's total is read once and captured by value, and the memory in use is read anew at
// each run. The division by 1'048'576 turns bytes into whole megabytes and drops the fraction.
void RAMIndicator::OnWake() {
    ScheduleEvery(0, 1, [this, totalRAM = Device::Facts().MemoryMegabytes] {
        Show(static_cast<int>(Device::UsedMemory() / 1'048'576), totalRAM);
    });
}

void RAMIndicator::Show(int usedMegabytes, int totalRAM) {
    // With 512 used of 2048 the share is 512 * 100.0 / 2048 = 25. The 100.0 keeps the division in
    // floating point, and a total of 0 leaves the second label empty instead of dividing by it.
    ramCountMBText->SetText(zub::Format("{0}MB", usedMegabytes));
    // Some systems don't tell how much there is.
    ramPercentMBText->SetText(totalRAM ? zub::Format("{0:.00}%", usedMegabytes * 100.0 / totalRAM) : "");
}

void FrameCounter::OnFrame() {
    const double seconds = zub::Clock::Current().FrameTime();
    // A frame without duration would make 1 / seconds meaningless, so it is neither summed nor
    // counted.
    if (seconds <= 0) return;
    fpsHistory += 1 / seconds;
    if (++counter < printEvery) return;
    // Averages the rates of single frames: 0.01 s and 0.02 s give (100 + 50) / 2 = 75. The cast
    // cuts off decimals, and sum and count must be cleared together for the next mean.
    text->SetText(zub::Format("{0} fps", static_cast<int>(fpsHistory / counter)));
    fpsHistory = 0;
    counter = 0;
}

void DebugText::OnFrame() {
    // Neither field is marked Required in the table, so both handles are tested before use.
    if (debugSky && outText) outText->SetText(zub::Format("{0:0.00}", debugSky->timeOfDay));
}

} // namespace quelt
