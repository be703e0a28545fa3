/*
 * Keeps the script position with an error and puts it in front of the message on request.
 */
#include "platform/core/LuaErrors.h"

namespace platform {

const char* LuaError::TypeName() const {
    return "LuaError";
}
const char* LuaSyntaxError::TypeName() const {
    return "LuaSyntaxError";
}
const char* LuaRuntimeError::TypeName() const {
    return "LuaRuntimeError";
}
const char* LuaConversionError::TypeName() const {
    return "LuaConversionError";
}

std::string LuaError::DecoratedMessage() const {
    for (const LuaStackEntry& entry : stack_) {
        // Host functions have no position in the script, so the nearest script function around
        // them supplies it: "host", then "script:12", gives "script:12: ".
        if (entry.Location == "host") continue;
        // Errors that the script itself raised begin with their position.
        if (Message().starts_with("script:")) break;
        return entry.Location + ": " + Message();
    }
    return Message();
}

void LuaError::Locate(std::vector<LuaStackEntry> stack) {
    if (stack_.empty()) stack_ = std::move(stack);
}

} // namespace platform
