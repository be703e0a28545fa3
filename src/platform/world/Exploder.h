#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Handle.h"

#include <vector>

namespace platform {

class Object;

// Breaks things of the 3D world into pieces that fly apart, fall and fade.
class Exploder : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // How many pieces a thing breaks into, about.
    int Pieces = 40;
    // Units a second for the outermost ones.
    float Speed = 3;
    Vector3 Gravity{0, -6, 0};
    double Seconds = 1.2;

    // Switches the thing off and lets its pictures burst in its place.
    void Explode(Handle<Object> thing);
    // Takes away all pieces that are still flying.
    void Clear();

protected:
    void OnDestroyed() override { Clear(); }

private:
    std::vector<Handle<Object>> bursts_;
};

} // namespace platform
