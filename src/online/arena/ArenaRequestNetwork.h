#pragma once

#include "online/arena/IArenaRequestNetwork.h"
#include "platform/core/scene/Handle.h"

namespace platform {
class Component;
}

namespace quelt {

class HttpStatusException;

class ArenaRequestNetwork : public IArenaRequestNetwork {
public:
    // Requests that need the screen run in this component's name.
    explicit ArenaRequestNetwork(platform::Component& owner) : owner_(owner) {}

    void RequestArena(std::function<void(const ArenaModel&)> callback, Action onFail) override;
    void StartRun(const std::string& startPath, Action callback, OnError onError) override;
    void RequestArenaDeck(const std::string& deckPath, std::function<void(const ArenaDeckResponse&)> callback,
                          OnError onError) override;
    void StartConstructedArena(const std::string& actionPath, const std::string& slotNumber) override;
    void SaveArenaDeck(const std::string& savePath, const QueltServerCore::Deck& deck) override;

    // What the player reads about any failure, the arena's own or not.
    static ArenaStatusResponse ProcessException(const HttpStatusException& failure);

private:
    platform::Handle<platform::Component> owner_;
};

} // namespace quelt
