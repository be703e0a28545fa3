#pragma once

#include "online/arena/ArenaRecords.h"

#include <functional>

namespace quelt {

// What the arena asks the game server. Paths are those that its last answer named.
class IArenaRequestNetwork {
public:
    using OnError = std::function<void(const ArenaStatusResponse&)>;
    using Action = std::function<void()>;

    virtual ~IArenaRequestNetwork() = default;
    // Under the screen's wait popup, which tells what fails; `onFail` follows when the player has read it.
    // Its button leads out of the arena, and then nobody is called.
    virtual void RequestArena(std::function<void(const ArenaModel&)> callback, Action onFail) = 0;
    virtual void StartRun(const std::string& startPath, Action callback, OnError onError) = 0;
    virtual void RequestArenaDeck(const std::string& deckPath,
                                  std::function<void(const ArenaDeckResponse&)> callback,
                                  OnError onError) = 0;
    // The other two may be called when the screen is gone, and lead to the arena, opened anew. This one
    // takes a deck of the player's own, told by its slot.
    virtual void StartConstructedArena(const std::string& actionPath, const std::string& slotNumber) = 0;
    // From the deck builder, which stays as it is when that fails.
    virtual void SaveArenaDeck(const std::string& savePath, const QueltServerCore::Deck& deck) = 0;
};

} // namespace quelt
