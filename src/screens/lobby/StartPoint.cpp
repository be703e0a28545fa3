#include "screens/lobby/StartPoint.h"

#include "client/QueltClientConfig.h"
#include "foundation/FramePace.h"
#include "foundation/Logging.h"
#include "net/diag/ZubTelemetry.h"
#include "platform/core/Build.h"
#include "platform/ui/Input.h"
#include "shell/nav/Nav2Screen.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&StartPoint::screen>("screen")),
    zub::Field<&StartPoint::nextScene>("nextScene"),
};

} // namespace

const zub::MemberTable StartPoint::Members{"StartPoint", &Component::Members, members};

void StartPoint::OnStart() {
    if (platform::ThisBuild.IsMobile) zub::FramePace::Current().HasVerticalSync = false;
    zub::ZubLogger::Log(std::string("[StartPoint] [Start] ") +
                        (QueltClientConfig::IsDevEnvironment.Value() ? "DEV" : "PROD"));
    TrackUsage("StartGame", {{"platform", std::string(platform::ThisBuild.PlatformName)}});
    screen->PushScreen(nextScene);
}

} // namespace quelt
