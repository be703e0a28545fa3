#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace quelt {

class Nav2Screen;

// In the first scene of the program: gets everything ready, and opens the first real screen.
class StartPoint : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Nav2Screen> screen;
    std::string nextScene = "LobbyScreen";

protected:
    void OnStart() override;
};

} // namespace quelt
