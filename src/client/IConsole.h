#pragma once

namespace quelt {

// The developer console. A component that may be absent.
class IConsole {
public:
    virtual ~IConsole() = default;
    virtual bool IsConsoleActive() const = 0;
    // Shows it when it may be opened, or hides it.
    virtual void ToggleConsole() = 0;
};

} // namespace quelt
