#pragma once

namespace quelt {

// Goes from a game or draft by turns straight to the next one that waits for the player.
class INextGameLoader {
public:
    virtual ~INextGameLoader() = default;
    virtual void NextGameClick() = 0;
};

} // namespace quelt
