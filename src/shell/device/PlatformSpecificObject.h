#pragma once

#include "platform/core/Build.h"
#include "platform/core/scene/Component.h"

namespace quelt {

// Keeps its object only on some kinds of devices. Also tells the rest of the game what it runs on.
class PlatformSpecificObject : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // One that fits is enough.
    bool IsMobile = false;
    bool IsDesktop = false;
    bool IsEditor = false;
    bool isIos = false;
    bool isAndroid = false;
    bool isWinStore = false;
    bool isSteam = false;
    bool isEnableConsole = false;
    // Raised when the object is kept.
    platform::Event<> OnStart;

    bool Fits(const platform::BuildKind& build, bool isConsoleEnabled) const;

    static bool IsMobilePlatform() { return platform::ThisBuild.IsMobile; }
    static bool IsAndroidPlatform() { return platform::ThisBuild.IsAndroid; }
    static bool IsIosPlatform() { return platform::ThisBuild.IsIphone; }
    static bool IsDesktopPlatform() { return platform::ThisBuild.IsDesktop; }
    static bool IsSteamBuild() { return platform::ThisBuild.IsSteam; }
    static bool IsCloudBuild() { return platform::ThisBuild.IsCloud; }
    static bool IsBuildAndroid() { return platform::ThisBuild.IsAndroid; }
    static bool IsBuildIos() { return platform::ThisBuild.IsIphone; }
    static bool IsConsoleEnabled() { return platform::IsDevelopmentBuild() || platform::ThisBuild.IsEditor; }

protected:
    void OnWake() override;
};

} // namespace quelt
