#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace quelt {

// Lets the button of its object open a scene, from which Escape leads back. When the game has no such scene,
// the button is not shown.
class SceneLink : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Scene;

protected:
    void OnWake() override;

private:
    void Open();
};

} // namespace quelt
