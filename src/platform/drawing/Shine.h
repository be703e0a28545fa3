#pragma once

#include "platform/drawing/CameraView.h"
#include "platform/drawing/Mesh.h"

namespace platform {

// The light on the foil of a card: soft bands in the colours of the rainbow, which run over it while it turns
// or moves. To be drawn over a flat surface, with the picture of what is foil there, so that it only
// brightens. `place` is where the surface's space lies in the world.
Mesh ShineOver(const Mesh& surface, const Affine& place, const CameraView& view);

} // namespace platform
