/*
 * Keeps at most one waiting callback, together with the name it waits for. A trigger of exactly
 * that name empties the slot and then runs the callback, and a new wait replaces the old one.
 */
#include "client/LuaTest.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"

namespace zub::luatest {

namespace {

struct Watch {
    std::string Trigger;
    LuaTest::Callback Callback;
};
Watch watch;

} // namespace

void LuaTest::WaitForTrigger(const std::string& name, Callback callback) {
    ZubLogger::Log("LuaTest.WaitForTrigger " + name);
    watch = {name, std::move(callback)};
}

void LuaTest::Trigger(const std::string& name, const std::vector<LuaTag>& tags) {
    if (!watch.Callback || watch.Trigger != name) return;
    ZubLogger::Log("LuaTest.Triggered " + name);
    // It may wait for the next one.
    const Watch fired = std::exchange(watch, {});
    fired.Callback(name, tags);
}

void LuaTest::Trigger(const std::string& name,
                      const std::vector<platform::Handle<platform::Object>>& objects) {
    std::vector<LuaTag> tags;
    // Handles that are empty are left out, so the callback may get fewer tags than there were
    // objects.
    for (const auto& object : objects)
        if (object) tags.push_back(Tag(object->Name(), object));
    Trigger(name, tags);
}

LuaTag LuaTest::Tag(std::string text, platform::Handle<platform::Object> target) {
    return {std::move(text), target};
}

} // namespace zub::luatest
