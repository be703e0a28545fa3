#pragma once

#include "platform/core/scene/Component.h"

#include <functional>
#include <string>

namespace platform {
class TextMesh;
}

namespace quelt {

class Nav2Screen;

// The last page of a campaign.
class WinScreenStart : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // How the story ends.
    platform::Handle<platform::TextMesh> storyText;

    static void Open(Nav2Screen& screen, std::function<void()> onOpen, std::string story);
};

// After a lost battle. The way back leads to the mission.
struct LossScreenStart {
    static void Open(Nav2Screen& screen);
};

} // namespace quelt
