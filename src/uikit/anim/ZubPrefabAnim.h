#pragma once

#include "uikit/anim/ZubAnim.h"

namespace quelt {

// Puts a copy of a template into the scene.
class ZubPrefabAnim : public ZubAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> prefab;

    AnimPtr CreateAnim() override;
};

} // namespace quelt
