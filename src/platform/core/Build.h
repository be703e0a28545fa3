#pragma once

#include <string_view>

namespace platform {

// What kind of device this program was built for, and all that follows from it. This is the one place that
// decides between phones, desktops and stores: others ask here and nowhere else.
struct BuildKind {
    std::string_view PlatformName;
    bool IsDesktop = false;
    bool IsMobile = false;
    bool IsAndroid = false;
    bool IsIphone = false;
    bool IsSteam = false;
    bool IsStore = false;
    bool IsCloud = false;
    // Runs inside a scene editor.
    bool IsEditor = false;
    // The folder of downloadable bundles on the asset host, and the older name of the same.
    std::string_view BundleFolder;
    std::string_view LegacyBundleName;
    std::string_view HouseAdsSuffix;
    // Whether players choose resolution and full screen, and whether vertical sync stays on at the start.
    bool HasScreenOptions = false;
    bool KeepsVerticalSync = false;
    bool HasCameraZoomButton = false;
    // Notifications come from the platform, and not over a websocket.
    bool HasPushService = false;
};

inline constexpr BuildKind LinuxDesktop{
    .PlatformName = "Linux",
    .IsDesktop = true,
    .BundleFolder = "bundles-standalone",
    .LegacyBundleName = "desktop",
    .HouseAdsSuffix = "-steam",
    .HasScreenOptions = true,
    .KeepsVerticalSync = true,
};

inline constexpr const BuildKind& ThisBuild = LinuxDesktop;

// Whether this is a build for developers, with consoles and test tools: an option of the build.
bool IsDevelopmentBuild();

} // namespace platform
