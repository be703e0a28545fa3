#include "screens/settings/DisplayOptions.h"

#include "foundation/Settings.h"
#include "platform/core/Quality.h"
#include "platform/drawing/Window.h"

#include <cmath>

namespace quelt {

using platform::Vector2;
using zub::Settings;

namespace {

constexpr const char* WidthKey = "resolution.width";
constexpr const char* HeightKey = "resolution.height";
constexpr const char* FullScreenKey = "resolution.fullscreen";
constexpr const char* QualityKey = "quality.level";

// Zero when there is none.
Vector2 chosenResolution(Vector2 defaultResolution = {}) {
    const auto side = [](const char* key, float usual) {
        return static_cast<float>(Settings::Plain().GetInt(key, static_cast<int>(std::lround(usual))));
    };
    const Vector2 size{side(WidthKey, defaultResolution.x), side(HeightKey, defaultResolution.y)};
    return size.x > 0 && size.y > 0 ? size : Vector2{};
}

} // namespace

void DisplayOptions::ChooseResolution(platform::Window& window, int width, int height) {
    Settings::Plain().SetInt(WidthKey, width);
    Settings::Plain().SetInt(HeightKey, height);
    Settings::Plain().Save();
    window.SetSize(width, height);
}

void DisplayOptions::ChooseFullScreen(platform::Window& window, bool isFullScreen,
                                      Vector2 defaultResolution) {
    Settings::Plain().SetInt(FullScreenKey, isFullScreen ? 1 : 0);
    Settings::Plain().Save();
    window.SetFullScreen(isFullScreen, chosenResolution(defaultResolution));
}

void DisplayOptions::StoreQuality(int level) {
    Settings::Plain().SetInt(QualityKey, level);
    Settings::Plain().Save();
}

void DisplayOptions::RestoreWindow(platform::Window& window) {
    const Vector2 size = chosenResolution();
    const Vector2 room = window.DisplaySize();
    // One that was chosen on a larger display would lie partly outside.
    const bool fits = size.x <= room.x && size.y <= room.y;
    if (size != Vector2{} && fits) window.SetSize(static_cast<int>(size.x), static_cast<int>(size.y));
    window.SetFullScreen(Settings::Plain().GetInt(FullScreenKey, 0) > 0, size);
}

void DisplayOptions::RestoreQuality() {
    platform::Quality::SetLevel(Settings::Plain().GetInt(QualityKey, platform::Quality::Level()));
}

} // namespace quelt
