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
    // Whether players see the button to report a fault; stored.
    virtual bool IsReportBugButtonEnabled() const = 0;
    virtual void SetReportBugButtonEnabled(bool isEnabled) = 0;
    // Shows or hides all of it, for as long as something needs the whole window.
    virtual void ToggleOverlay(bool isShown) = 0;
};

} // namespace quelt
