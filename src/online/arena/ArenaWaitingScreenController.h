#pragma once

#include "online/arena/IArenaWaitingScreenView.h"

namespace quelt {

// Waits for a game in the arena.
class ArenaWaitingScreenController : public QueueScreenController {
public:
    void SetUp(platform::Handle<IArenaWaitingScreenView> view, const std::string& joinPath,
               const std::string& leavePath, GameFoundAction gameFound);
};

} // namespace quelt
