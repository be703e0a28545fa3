#pragma once

#include "platform/core/scene/Geometry.h"

#include <optional>

namespace platform {

class Camera;
class DrawList;
struct WorldHit;

// Makes the classes of the 3D world known to scene files and shared assets. Once, at the start.
void RegisterWorld();

// Draws what stands in the 3D world of all scenes, through all running cameras. The list has begun;
// afterwards it has the main camera's view, so that canvases in the world can go on with it. See DrawGroup
// for the order. False when there is no camera: then there is nothing to be seen of the world.
bool DrawWorld(DrawList& list);

// The same through one camera alone.
void DrawThrough(const Camera& camera, DrawList& list);

// What the pointer touches in the 3D world: for UserInterface::FindInWorld.
std::optional<WorldHit> FindUnderPointer(Vector2 screenPoint);

} // namespace platform
