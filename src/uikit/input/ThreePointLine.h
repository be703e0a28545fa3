#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Geometry.h"

#include <vector>

namespace quelt {

// Arrows that flow from one point to another on a way with a bend in its middle.
class ThreePointLine : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> arrowPrefab;
    // Seconds for the whole way.
    float travelTime = 2;
    float arrowSpacing = 0.5f;
    // The part of the way on which an arrow turns to the new direction.
    float midRotationStartT = 0.45f;
    float midRotationEndT = 0.55f;
    // Where the bend lies, from the point halfway between the ends.
    platform::Vector3 p2Offset;

    void SetPoints(platform::Vector3 x1, platform::Vector3 x2);
    void Clear() { resize(0); }
    platform::Vector3 LerpPos(float t) const;
    platform::Quaternion LerpRot(float t) const;
    const std::vector<platform::Handle<platform::Object>>& Arrows() const { return arrows_; }

protected:
    void OnFrame() override;

private:
    void resize(int n);

    platform::Vector3 p1_, p2_, p3_;
    platform::Quaternion q1_, q2_;
    std::vector<platform::Handle<platform::Object>> arrows_;
};

} // namespace quelt
