#pragma once

#include "platform/core/scene/Geometry.h"

namespace platform {

// How the world comes onto the screen: through a camera that looks along its own +z, or flat, with one unit
// for each pixel. Screen points are pixels from the lower left corner.
class CameraView {
public:
    // Units are the pixels of a screen of this size.
    static CameraView Flat(Vector2 screen);
    // `verticalField` is the angle in degrees that the height of the screen covers.
    static CameraView Perspective(Vector2 screen, Vector3 position, Quaternion rotation, float verticalField,
                                  float nearest = 0.05f, float farthest = 5000);

    bool IsFlat() const { return isFlat_; }
    Vector2 Screen() const { return screen_; }
    Vector3 Position() const { return position_; }

    // The four numbers that OpenGL wants for a point of the world.
    Vector4 Project(Vector3 world) const;
    // Pixels in x and y, and in z how far the point lies in front of the camera.
    Vector3 ToScreen(Vector3 world) const;
    // The half line of all world points that lie under a screen point.
    Ray Through(Vector2 screenPoint) const;
    // How many pixels a length of 1 covers at this place when seen from the front.
    float PixelsPerUnit(Vector3 world) const;

    // What is drawn over what: things with a lower depth lie on top. Depth counts along the way the camera
    // looks, or along this axis: for cards on a table take the way down into the table, and a card that is
    // lifted always lies over the others.
    void SetDepthAxis(Vector3 axis) { depthAxis_ = axis; }
    float Depth(Vector3 world) const;
    // What a camera of a higher order shows lies over all that lower ones show.
    int Order = 0;

private:
    Vector2 screen_;
    bool isFlat_ = true;
    Vector3 position_;
    Quaternion rotation_;
    Vector3 depthAxis_{0, 0, 1};
    Affine toCamera_;
    // Half the height of the screen at a distance of 1.
    float halfHeight_ = 1;
    float nearest_ = 0;
    float farthest_ = 1;
};

} // namespace platform
