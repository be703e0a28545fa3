#pragma once

#include "foundation/Errors.h"

#include <vector>

namespace platform {

// One function that was running when a script failed.
struct LuaStackEntry {
    // "script:12", or "host" for a function of the program.
    std::string Location;
    std::string Function;
};

// Whatever goes wrong in a script. Other failures of host functions pass through a script unchanged.
class LuaError : public zub::Error {
public:
    using Error::Error;
    const char* TypeName() const override;

    // The message with the position in the script in front: "script:12: Unable to find card gorm".
    std::string DecoratedMessage() const;
    // The innermost function first. Empty for a text that could not be read.
    const std::vector<LuaStackEntry>& CallStack() const { return stack_; }
    // Adds where the failure happened, unless that is known already.
    void Locate(std::vector<LuaStackEntry> stack);

private:
    std::vector<LuaStackEntry> stack_;
};

// The text of a script is no valid Lua.
class LuaSyntaxError : public LuaError {
public:
    using LuaError::LuaError;
    const char* TypeName() const override;
};

// A script failed while it ran. Host functions throw it to fail as a script does.
class LuaRuntimeError : public LuaError {
public:
    using LuaError::LuaError;
    const char* TypeName() const override;
};

// A value that came from a script is of another kind than the host needs.
class LuaConversionError : public LuaError {
public:
    using LuaError::LuaError;
    const char* TypeName() const override;
};

} // namespace platform
