/*
 * Decides on waking whether its object fits the current build: if so it raises OnStart, otherwise
 * it destroys the object. OnStart is an event field here, not a method.
 */
#include "shell/device/PlatformSpecificObject.h"

#include "platform/core/scene/Object.h"

using zub::Field;

namespace quelt {

namespace {

using This = PlatformSpecificObject;

const zub::Member members[] = {
    Field<&This::IsMobile>("IsMobile"),   Field<&This::IsDesktop>("IsDesktop"),
    Field<&This::IsEditor>("IsEditor"),   Field<&This::isIos>("isIos"),
    Field<&This::isAndroid>("isAndroid"), Field<&This::isWinStore>("isWinStore"),
    Field<&This::isSteam>("isSteam"),     Field<&This::isEnableConsole>("isEnableConsole"),
    Field<&This::OnStart>("OnStart"),
};

} // namespace

const zub::MemberTable PlatformSpecificObject::Members{"PlatformSpecificObject", &Component::Members,
                                                       members};

// Each flag counts only with its matching build trait, and one pair is enough. With no flag set
// nothing fits, so the object is destroyed. The console flag fits development builds and the
// editor, whatever the device.
bool PlatformSpecificObject::Fits(const platform::BuildKind& build, bool isConsoleEnabled) const {
    return (IsMobile && build.IsMobile) || (IsDesktop && build.IsDesktop) || (IsEditor && build.IsEditor) ||
           (isIos && build.IsIphone) || (isAndroid && build.IsAndroid) || (isWinStore && build.IsStore) ||
           (isSteam && build.IsSteam) || (isEnableConsole && isConsoleEnabled);
}

void PlatformSpecificObject::OnWake() {
    if (Fits(platform::ThisBuild, IsConsoleEnabled()))
        OnStart.Raise();
    else
        Owner().Destroy();
}

} // namespace quelt
