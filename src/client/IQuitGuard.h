#pragma once

namespace quelt {

// A component that would lose something if the program ended now.
class IQuitGuard {
public:
    virtual ~IQuitGuard() = default;
    // Whether the window may be closed. Whoever says no asks the player, or ends the program himself when he
    // is done; he must not say no again before something has changed.
    virtual bool AllowsQuit() = 0;

    // Asks them all.
    static bool AllAllowQuit();
};

} // namespace quelt
