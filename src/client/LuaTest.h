#pragma once

#include "platform/core/scene/Handle.h"

#include <functional>
#include <string>
#include <vector>

namespace platform {
class Object;
}

// Lets scripts from outside wait until the game gets somewhere. Everything here belongs to the main thread.
namespace zub::luatest {

// Something that a script can use once its trigger has fired.
struct LuaTag {
    std::string Tag;
    platform::Handle<platform::Object> Target;
};

class LuaTest {
public:
    using Callback = std::function<void(const std::string& trigger, const std::vector<LuaTag>& tags)>;

    // Takes the place of whoever waited before. Runs once.
    static void WaitForTrigger(const std::string& name, Callback callback);
    // Screens call it where scripts may want to go on; it costs nothing when nobody waits.
    static void Trigger(const std::string& name, const std::vector<LuaTag>& tags = {});
    // Each object is tagged with its name.
    static void Trigger(const std::string& name,
                        const std::vector<platform::Handle<platform::Object>>& objects);
    static LuaTag Tag(std::string text, platform::Handle<platform::Object> target);
};

} // namespace zub::luatest
