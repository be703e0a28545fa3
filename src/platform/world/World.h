#pragma once

#include "platform/core/scene/Geometry.h"
#include "platform/core/scene/Handle.h"

namespace platform {

class Camera;
class DrawList;
class Object;

// Makes the classes of the 3D world known to scene files and shared assets. Once, at the start.
void RegisterWorld();

// Draws what stands in the 3D world of all scenes, through all running cameras. The list has begun;
// afterwards it has the main camera's view, so that canvases in the world can go on with it. See DrawGroup
// for the order. False when there is no camera: then there is nothing to be seen of the world.
bool DrawWorld(DrawList& list);

// The same through one camera alone.
void DrawThrough(const Camera& camera, DrawList& list);

// The thing in the 3D world that the pointer touches, missing when there is none: for
// UserInterface::FindInWorld.
Handle<Object> FindUnderPointer(Vector2 screenPoint);

} // namespace platform
