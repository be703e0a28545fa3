#pragma once

namespace quelt {

// What developers see over every screen. A component that may be absent: find it with
// `platform::Find<IOverlayManager>()`.
class IOverlayManager {
public:
    virtual ~IOverlayManager() = default;
    // After a login: shows what the account may see.
    virtual void InitializeOverlay() = 0;
    // After a logout: hides the console from everybody else.
    virtual void InitializeConsole() = 0;
};

} // namespace quelt
