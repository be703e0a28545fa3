#pragma once

#include "online/arena/ArenaRequestScreenController.h"
#include "platform/core/scene/Component.h"

namespace quelt {

class ArenaRequestScreenView;

// The arena: runs of games for a fee, with a chest at their end.
class ArenaRequestScreenStarter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ArenaRequestScreenView> view;

    // In place of so many screens.
    static void Open(int screensToPop);
    // For a scene that nobody has opened.
    void EditorStart();

private:
    void StartScreen(ArenaRequestScreenController::Memory opened);

    ArenaRequestScreenController controller_;
};

} // namespace quelt
