#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"
#include "platform/drawing/CameraView.h"

#include <functional>
#include <vector>

namespace platform {

class DrawList;
class Renderer;
class Texture;

// Looks at the 3D world along its object's own +z. Screen points are pixels from the lower left corner.
//
//     <Object name="Camera" tag="MainCamera" position="0,0,-10"><Camera fieldofview="40"/></Object>
class Camera : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The first running one with the tag "MainCamera", else the first running one; missing when there is
    // none.
    static Handle<Camera> Main();
    // How large the picture is that the cameras fill. DrawWorld knows it from its list; tell it before when
    // somebody asks for screen points earlier, or when the window has just changed.
    static void SetScreen(Vector2 pixels);
    static Vector2 Screen();

    // The angle in degrees that the height of the picture covers.
    float FieldOfView() const { return fieldOfView_; }
    void SetFieldOfView(float degrees) { fieldOfView_ = degrees; }
    // Width by height.
    static float Aspect() { return Screen().x / Screen().y; }

    // The layers of objects that it shows; none means all.
    std::vector<std::string> Layers;
    bool Shows(const Object& thing) const;
    // Cameras of a higher order draw over the others.
    int Order = 0;
    // What lies behind everything; only the main camera's counts on the screen.
    Color Background = Black;
    // See CameraView::SetDepthAxis: "0,0,1" for cards on a table that lies across the z axis.
    Vector3 DepthAxis;

    CameraView View() const { return View(Screen()); }
    CameraView View(Vector2 screen) const;
    Ray RayThrough(Vector2 screenPoint) const { return View().Through(screenPoint); }
    // Pixels in x and y, and in z how far the point lies in front of the camera.
    Vector3 ToScreen(Vector3 world) const { return View().ToScreen(world); }

    // Draws what it sees into a texture made by Texture::Target. `more` draws what else stands in the world,
    // like canvases; the list has the camera's view then.
    void DrawInto(Renderer& renderer, Texture& target,
                  const std::function<void(DrawList&)>& more = nullptr) const;

private:
    float fieldOfView_ = 60;
};

} // namespace platform
