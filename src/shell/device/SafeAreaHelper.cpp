/*
 * Fits its box to a safe area of the screen. OnStart picks the whole screen, or a trial area when
 * testing in the editor, and Apply turns that into offsets from the screen's edges.
 */
#include "shell/device/SafeAreaHelper.h"

#include "foundation/Logging.h"
#include "platform/core/Build.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/UserInterface.h"

using platform::Rect;
using platform::Vector2;

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&SafeAreaHelper::testSafeAreaInEditor>("testSafeAreaInEditor")};

Rect notched(Vector2 screen) {
    return {0.054187194f * screen.x, 0.064f * screen.y, 0.89162564f * screen.x, 0.936f * screen.y};
}

} // namespace

const zub::MemberTable SafeAreaHelper::Members{"SafeAreaHelper", &Component::Members, members};

void SafeAreaHelper::OnStart() {
    const Vector2 screen = platform::UserInterface::Current().Screen();
    // All of a desktop's window is safe.
    const bool isTest = platform::ThisBuild.IsEditor && testSafeAreaInEditor;
    Apply(isTest ? notched(screen) : Rect{0, 0, screen.x, screen.y}, screen);
}

void SafeAreaHelper::Apply(Rect r, Vector2 screen) {
    const auto canvas = platform::Canvas::Of(Owner());
    // Without a canvas, screen units are used unscaled.
    const float scale = canvas ? canvas->ScaleFactor() : 1;
    const float right = r.x + r.width, top = r.y + r.height;
    zub::ZubLogger::Log("screen={0}x{1} screen.safe={2} mysafe={3},{4},{5},{6} canvasScale={7}", screen.x,
                        screen.y, zub::Format("(0,0,{0},{1})", screen.x, screen.y), r.x, r.y, right, top,
                        scale);
    // The lower offset counts from the bottom left corner, the upper one from the top right, so
    // insets there are negative. The trial area on a 1000 by 500 screen at scale 2 gives about
    // (27.1, 16) and (-27.1, 0). The whole screen gives zero for both.
    Box().SetOffsetMin(Vector2(r.x, r.y) / scale);
    Box().SetOffsetMax(Vector2(right - screen.x, top - screen.y) / scale);
}

} // namespace quelt
