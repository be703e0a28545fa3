#include "screens/settings/DisplayOptions.h"

#include "foundation/Settings.h"
#include "platform/core/Quality.h"
#include "platform/drawing/Window.h"

#include <cmath>

namespace quelt {

using zub::Settings;

namespace {

constexpr const char* WidthKey = "resolution.width";
constexpr const char* HeightKey = "resolution.height";
constexpr const char* FullScreenKey = "resolution.fullscreen";
constexpr const char* QualityKey = "quality.level";

bool isStored(const char* key) {
    return Settings::Plain().HasKey(key);
}

} // namespace

void DisplayOptions::StoreResolution(int width, int height) {
    Settings::Plain().SetInt(WidthKey, width);
    Settings::Plain().SetInt(HeightKey, height);
    Settings::Plain().Save();
}

void DisplayOptions::StoreFullScreen(bool isFullScreen) {
    Settings::Plain().SetInt(FullScreenKey, isFullScreen ? 1 : 0);
    Settings::Plain().Save();
}

void DisplayOptions::StoreQuality(int level) {
    Settings::Plain().SetInt(QualityKey, level);
    Settings::Plain().Save();
}

void DisplayOptions::Apply(platform::Window& window, platform::Vector2 defaultResolution) {
    const int width = Settings::Plain().GetInt(WidthKey, static_cast<int>(std::lround(defaultResolution.x)));
    const int height =
        Settings::Plain().GetInt(HeightKey, static_cast<int>(std::lround(defaultResolution.y)));
    const bool isFullScreen = Settings::Plain().GetInt(FullScreenKey, 0) > 0;
    if (isFullScreen != window.IsFullScreen()) window.SetFullScreen(isFullScreen);
    if (width > 0 && height > 0) window.SetSize(width, height);
}

void DisplayOptions::Restore(platform::Window& window) {
    platform::Quality::SetLevel(Settings::Plain().GetInt(QualityKey, platform::Quality::Level()));
    if (isStored(WidthKey)) {
        Apply(window);
    } else if (isStored(FullScreenKey)) {
        window.SetFullScreen(Settings::Plain().GetInt(FullScreenKey, 0) > 0);
    }
}

} // namespace quelt
