/*
 * Polls the device's battery while the component is enabled and passes status and level to Show,
 * which sets the icons and the filler.
 */
#include "shell/device/BatteryLevel.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Image.h"

using platform::BatteryStatus;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

constexpr double refreshSeconds = 10;

const zub::Member members[] = {
    Required(Field<&BatteryLevel::lightning>("lightning")),
    Required(Field<&BatteryLevel::fullText>("fullText")),
    Required(Field<&BatteryLevel::exclamationSign>("exclamationSign")),
    Required(Field<&BatteryLevel::filler>("filler")),
};

} // namespace

const zub::MemberTable BatteryLevel::Members{"BatteryLevel", &Component::Members, members};

void BatteryLevel::OnEnabled() {
    // The zero delay makes the first reading come at once instead of after ten seconds.
    ScheduleEvery<&BatteryLevel::Refresh>(0, refreshSeconds);
}

void BatteryLevel::OnDisabled() {
    Cancel<&BatteryLevel::Refresh>();
}

void BatteryLevel::Refresh() {
    Show(platform::Device::Battery(), platform::Device::BatteryLevel());
}

void BatteryLevel::Show(BatteryStatus status, float level) {
    fullText->SetActive(status == BatteryStatus::Full);
    // NotCharging shows the lightning together with the exclamation sign, Charging the lightning
    // alone, and Full just the text.
    lightning->SetActive(status == BatteryStatus::Charging || status == BatteryStatus::NotCharging);
    exclamationSign->SetActive(status == BatteryStatus::NotCharging);
    filler->SetFillAmount(level);
    // Once the object is inactive, something else has to activate it before readings start again.
    if (status == BatteryStatus::Unknown) Owner().SetActive(false);
}

} // namespace quelt
