#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Geometry.h"

#include <string>

namespace platform {
class WorldRenderer;
}

namespace quelt {

// Plays the cells of a sheet one after the other on a thing in the 3D world. The texture must be a repeated
// one.
class SpriteTextureAnimator : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int rows = 1;
    int columns = 1;
    // The object's own one when the scene names none.
    platform::Handle<platform::WorldRenderer> render;
    std::string textureName = "_MainTex";
    float fps = 30;

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    platform::Vector2 mCellSize;
    int mIndex = 0;
    double mNextUpdate = 0;
};

} // namespace quelt
