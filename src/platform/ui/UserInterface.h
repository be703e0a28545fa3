#pragma once

#include "platform/core/scene/Geometry.h"
#include "platform/core/scene/Handle.h"
#include "platform/drawing/Theme.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace platform {

class CameraView;
class Canvas;
class DrawList;
class Focus;
class FrameLoop;
class Input;
struct InputEvent;
class Object;
class Pointer;
class Shapes;
class Window;

// The user interface of the running program: brings the player's input to widgets and colliders, keeps the
// layout up to date and draws all canvases. The program's frame loop has one:
//
//     UserInterface ui(loop, window);
//     loop.Join(Stage::Input, [&] { ui.TakeInput(window.TakeEvents()); });
//     loop.Join(Stage::Drawing, [&] { list.Begin(window.Size()); ... the 3D world ...; ui.DrawScreen(list);
//     });
class UserInterface {
public:
    // The layout joins the loop by itself.
    UserInterface(FrameLoop& loop, platform::Window& window);
    ~UserInterface();
    UserInterface(const UserInterface&) = delete;
    UserInterface& operator=(const UserInterface&) = delete;

    static UserInterface& Current();
    static bool Exists();
    // The theme of all screens, also without a window.
    static const Theme& Look();

    // Call it once in every frame, also with no events: what moves under a resting pointer is noticed.
    void TakeInput(const std::vector<InputEvent>& events);
    // The canvases of the screen, above everything in the list.
    void DrawScreen(DrawList& list);
    // The canvases in the 3D world, as this camera sees them; the list has that camera's view, and gets it
    // back.
    void DrawWorld(DrawList& list, const CameraView& camera);

    // The 3D world answers here which of its things the pointer touches at a point of the screen.
    std::function<Handle<Object>(Vector2 screenPoint)> FindInWorld;
    // Widgets ask here for their sounds.
    std::function<void(const std::string& sound)> PlaySound;

    // In pixels.
    Vector2 Screen() const;
    // Where a point of the screen lies in the plane of an object, as the object sees it.
    std::optional<Vector2> ToLocal(const Object& object, Vector2 screenPoint) const;
    // The topmost widget that stops the pointer there, else what FindInWorld tells.
    Handle<Object> FindTarget(Vector2 screenPoint) const;

    // Whether the pointer would touch something of this object there if nothing else lay over it.
    bool IsOn(Object& object, Vector2 screenPoint) const;

    platform::Pointer& Pointer() { return *pointer_; }
    platform::Focus& Focus() { return *focus_; }
    const Input& Keys() const { return *input_; }
    Input& Keys() { return *input_; }
    platform::Window& Window() { return window_; }
    platform::Shapes& Shapes() { return *shapes_; }

private:
    void UpdateLayout();
    // Those that are no part of another one; the topmost last.
    std::vector<Handle<Canvas>> Canvases() const;
    Handle<Object> FindOnWorldCanvas(const std::vector<Handle<Canvas>>& canvases, Vector2 screenPoint) const;

    platform::Window& window_;
    std::unique_ptr<platform::Shapes> shapes_;
    std::unique_ptr<Input> input_;
    std::unique_ptr<platform::Focus> focus_;
    std::unique_ptr<platform::Pointer> pointer_;
    // The camera through which the world was drawn last.
    std::unique_ptr<CameraView> camera_;
    UserInterface* previous_;
};

} // namespace platform
