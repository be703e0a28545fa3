/*
 * Passes input to the keys, pointer and focus, keeps canvases laid out, draws them, and finds what
 * lies under a screen point. Drawing and searching share the sorted list from Canvases: drawing
 * walks it from the lowest canvas up, the search on the screen from the topmost down. DrawWorld
 * also stores its camera, and searches in the 3D world rely on that copy, so they find no world
 * canvas until it has run once. Screen canvases use a flat view instead and need no camera.
 */
#include "platform/ui/UserInterface.h"

#include "foundation/Errors.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/TextResources.h"
#include "platform/drawing/CameraView.h"
#include "platform/drawing/CanvasGuest.h"
#include "platform/drawing/DrawGroup.h"
#include "platform/drawing/DrawList.h"
#include "platform/drawing/Shapes.h"
#include "platform/drawing/Window.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/CanvasPainter.h"
#include "platform/ui/Focus.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Input.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Pointer.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace platform {

namespace {

UserInterface* current = nullptr;

struct Crossing {
    Vector2 Point;
    float Distance;
};

// Where a ray meets the plane of an object, as the object sees it.
std::optional<Crossing> crossingOf(const Object& object, const Ray& ray) {
    // In the object's own space its plane is z = 0, so the crossing needs one division: an origin
    // at z = -10 and a direction with z = 2 meet the plane at distance 5.
    Affine toLocal = object.Place().LocalToWorld().Inverse();
    Vector3 origin = toLocal.Point(ray.Origin), direction = toLocal.Direction(ray.Direction);
    // A ray that runs along the plane has no usable crossing, and dividing by its tiny z would
    // give a huge or infinite distance.
    if (std::abs(direction.z) < 1e-9f) return std::nullopt;
    float distance = -origin.z / direction.z;
    // A negative distance means the plane lies behind the start of the ray.
    if (distance < 0) return std::nullopt;
    return Crossing{(origin + direction * distance).Flat(), distance};
}

// The topmost object below this one that stops the pointer.
Object* findStop(Object& object, const Ray& ray) {
    if (!object.IsActive()) return nullptr;
    Handle<CanvasGroup> group = object.Get<CanvasGroup>();
    // A disabled group has no say here; an enabled one that does not block lets the pointer
    // through all of its children too.
    if (group && group->IsEnabled() && !group->BlocksPointer) return nullptr;
    Handle<Canvas> canvas = object.Get<Canvas>();
    if (canvas && !canvas->IsOnScreen() && !canvas->TakesPointer) return nullptr;
    if (canvas && !canvas->IsSeenFrom(ray.Origin)) return nullptr;
    auto isHit = [&] {
        std::optional<Crossing> crossing = crossingOf(object, ray);
        return crossing && object.Box().LocalRect().Contains(crossing->Point);
    };
    Handle<Mask> mask = object.Get<Mask>();
    // Outside an enabled mask's rectangle even children that reach beyond it cannot be hit.
    if (mask && mask->IsEnabled() && !isHit()) return nullptr;
    for (int i = object.ChildCount() - 1; i >= 0; --i)
        if (Object* stop = findStop(*object.Child(i), ray)) return stop;
    Handle<Graphic> graphic = object.Get<Graphic>();
    if (graphic && graphic->IsRunning() && graphic->BlocksPointer && isHit()) return &object;
    // A Touchable decides by its own shape, so an object can stop the pointer without a graphic or
    // outside its rectangle.
    Handle<Touchable> shape = object.Get<Touchable>();
    return shape && shape->IsTouchedBy(ray) ? &object : nullptr;
}

} // namespace

// The exchange makes this interface the current one and remembers the one before, which the
// destructor puts back. Nested interfaces must therefore be destroyed in reverse order of their
// creation.
UserInterface::UserInterface(FrameLoop& loop, platform::Window& window)
    : window_(window), shapes_(std::make_unique<platform::Shapes>(Look())), input_(std::make_unique<Input>()),
      focus_(std::make_unique<platform::Focus>()), pointer_(std::make_unique<platform::Pointer>(*this)),
      previous_(std::exchange(current, this)) {
    loop.Join(Stage::Layout, [this] { UpdateLayout(); });
}

UserInterface::~UserInterface() {
    current = previous_;
}

UserInterface& UserInterface::Current() {
    if (!current) throw zub::InvalidOperationError("There is no user interface");
    return *current;
}

bool UserInterface::Exists() {
    return current != nullptr;
}

const Theme& UserInterface::Look() {
    // Loaded at the first call and kept for the rest of the program, so later calls return the
    // same theme.
    static const Theme theme = Theme::Load(TextResources::Shared());
    return theme;
}

Vector2 UserInterface::Screen() const {
    return window_.Size();
}

void UserInterface::TakeInput(const std::vector<InputEvent>& events) {
    // The frame begins before any event is taken. Each event then reaches input_ first, so the key
    // state already includes it when the pointer and the focus handle it.
    input_->BeginFrame();
    for (const InputEvent& event : events) {
        input_->Take(event);
        pointer_->Take(event);
        focus_->Take(event);
    }
    pointer_->Refresh();
}

std::vector<Handle<Canvas>> UserInterface::Canvases() const {
    std::vector<Handle<Canvas>> canvases = FindAll<Canvas>();
    // Canvas::Of gives a different canvas for one nested in another, so nested canvases drop out
    // here; they are handled as part of the outer one. Drawing them from this list as well would
    // draw them twice.
    std::erase_if(canvases, [](const Handle<Canvas>& canvas) {
        return !canvas->IsEnabled() || Canvas::Of(canvas->Owner()) != canvas;
    });
    // The stable sort leaves canvases of equal Order as FindAll returned them, so drawing and
    // searching agree on which is on top.
    std::stable_sort(canvases.begin(), canvases.end(),
                     [](const auto& a, const auto& b) { return a->Order < b->Order; });
    return canvases;
}

void UserInterface::UpdateLayout() {
    for (const Handle<Canvas>& canvas : Canvases()) {
        canvas->FitScreen(Screen());
        Layout::Update(canvas->Owner());
    }
}

void UserInterface::DrawScreen(DrawList& list) {
    list.SetView(CameraView::Flat(Screen()));
    list.SetOrder(DrawGroup::ScreenLayer);
    CanvasPainter painter(list, *shapes_);
    for (const Handle<Canvas>& canvas : Canvases())
        if (canvas->IsOnScreen()) painter.Draw(canvas->Owner());
    // The value grows with the screen's height but stays at 0.5 or more: 1080 pixels give 1.5, and
    // anything below 360 gives 0.5.
    painter.DrawStrayPlaceholders(std::max(0.5f, Screen().y / 720));
}

void UserInterface::DrawWorld(DrawList& list, const CameraView& camera) {
    // A copy, because searches use the camera after this call has returned.
    camera_ = std::make_unique<CameraView>(camera);
    CanvasPainter painter(list, *shapes_);
    for (const Handle<Canvas>& canvas : Canvases()) {
        if (canvas->IsOnScreen()) continue;
        // Judged by the canvas's position alone, not by its extent.
        bool isBehind = camera.ToScreen(canvas->Place().Position()).z <= 0;
        if (isBehind) continue;
        DrawGroup::Enter(list, canvas->Owner(), canvas->Order);
        painter.Draw(canvas->Owner());
    }
}

std::optional<Vector2> UserInterface::ToLocal(const Object& object, Vector2 screenPoint) const {
    Handle<Canvas> canvas = Canvas::Of(object);
    // An object without a canvas counts as part of the 3D world, so it needs the stored camera as
    // well.
    bool isInWorld = !canvas || !canvas->IsOnScreen();
    if (isInWorld && !camera_) return std::nullopt;
    Ray ray = isInWorld ? camera_->Through(screenPoint) : CameraView::Flat(Screen()).Through(screenPoint);
    std::optional<Crossing> crossing = crossingOf(object, ray);
    return crossing ? std::optional(crossing->Point) : std::nullopt;
}

Handle<Object> UserInterface::FindTarget(Vector2 screenPoint) const {
    std::vector<Handle<Canvas>> canvases = Canvases();
    Ray flat = CameraView::Flat(Screen()).Through(screenPoint);
    // Any hit on a screen canvas ends the search, whatever lies in the world behind it.
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
        if (!(*canvas)->IsOnScreen()) continue;
        if (Object* stop = findStop((*canvas)->Owner(), flat)) return stop;
    }
    Handle<Object> thing = FindInWorld ? FindInWorld(screenPoint) : nullptr;
    Handle<Object> label = camera_ ? FindOnWorldCanvas(canvases, screenPoint) : nullptr;
    // With only one candidate there is nothing to compare, and with none the result is an empty
    // handle.
    if (!thing || !label) return thing ? thing : label;
    // What is drawn later lies on top, and canvases lie over the things of their own group.
    auto isLower = [&](const DrawGroup::Rank& a, const DrawGroup::Rank& b) {
        // The lower layer lies beneath; within one layer the greater depth does. At equal rank
        // isLower is false and the label wins over the thing.
        return a.Layer != b.Layer ? a.Layer < b.Layer : a.Depth > b.Depth;
    };
    Canvas& canvas = *Canvas::Of(*label);
    return isLower(DrawGroup::RankOf(canvas.Owner(), *camera_, canvas.Order),
                   DrawGroup::RankOf(*thing, *camera_))
               ? thing
               : label;
}

// The search starts at the object itself, so masks and canvas groups of its parents are not asked.
bool UserInterface::IsOn(Object& object, Vector2 screenPoint) const {
    const Handle<Canvas> canvas = Canvas::Of(object);
    if (!canvas) return false;
    if (canvas->IsOnScreen()) return findStop(object, CameraView::Flat(Screen()).Through(screenPoint));
    return camera_ && findStop(object, camera_->Through(screenPoint));
}

Handle<Object> UserInterface::FindOnWorldCanvas(const std::vector<Handle<Canvas>>& canvases,
                                                Vector2 screenPoint) const {
    Ray ray = camera_->Through(screenPoint);
    Handle<Object> nearest;
    float distance = std::numeric_limits<float>::max();
    int order = std::numeric_limits<int>::min();
    for (const Handle<Canvas>& canvas : canvases) {
        if (canvas->IsOnScreen()) continue;
        std::optional<Crossing> crossing = crossingOf(canvas->Owner(), ray);
        // They come in the order in which they are drawn.
        if (!crossing || (canvas->Order == order && crossing->Distance > distance)) continue;
        if (Object* stop = findStop(canvas->Owner(), ray)) {
            nearest = stop;
            distance = crossing->Distance;
            order = canvas->Order;
        }
    }
    return nearest;
}

} // namespace platform
