#pragma once

#include "online/arena/ArenaRecords.h"

#include <functional>

namespace quelt {

// What the arena asks the game server. Paths are those that its last answer named.
class IArenaRequestNetwork {
public:
    using OnError = std::function<void(const ArenaStatusResponse&)>;

    virtual ~IArenaRequestNetwork() = default;
    // Under the screen's wait popup, which tells what fails.
    virtual void RequestArena(std::function<void(const ArenaModel&)> callback) = 0;
    virtual void StartRun(const std::string& startPath, std::function<void()> callback, OnError onError) = 0;
    // With a deck of the player's own, told by its slot. Leads to the arena, opened anew.
    virtual void StartConstructedArena(const std::string& actionPath, const std::string& slotNumber) = 0;
    virtual void RequestArenaDeck(const std::string& deckPath,
                                  std::function<void(const ArenaDeckResponse&)> callback,
                                  OnError onError) = 0;
    // Leads to the arena, opened anew.
    virtual void SaveArenaDeck(const std::string& savePath, const QueltServerCore::Deck& deck) = 0;
};

} // namespace quelt
