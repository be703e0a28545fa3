#pragma once

#include "client/LuaTest.h"
#include "devtools/luatest/SceneForLua.h"
#include "platform/core/DeveloperServer.h"
#include "platform/core/LuaScript.h"

#include <exception>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace zub::luatest {

const platform::LuaClass<LuaTag>& LuaTypeOf(const LuaTag*);

// Runs one script that was sent to the program, and answers whoever sent it: with what the script writes,
// with the log meanwhile, and with its result or its failure. A script that gives back a coroutine may wait
// for triggers, and its answer stays open until it ends. Scripts know this object as "script".
class LuaRunner {
public:
    explicit LuaRunner(std::shared_ptr<platform::ServerAnswer> answer);
    ~LuaRunner();
    LuaRunner(const LuaRunner&) = delete;
    LuaRunner& operator=(const LuaRunner&) = delete;

    // Globals may be added until it starts.
    platform::LuaScript& Script() { return script_; }
    void Start(const std::string& text);
    // Every frame: goes on once the awaited trigger has fired. Nobody else's code is in the middle of
    // something then.
    void Step();
    // The script has ended, or its client has gone.
    bool IsOver() const { return !response_->IsOpen(); }

    // --- For scripts ---
    void Log(const platform::LuaValue& value);
    // The class of components with this name.
    platform::ComponentClass GetType(const std::string& name) const;
    // All in the loaded scenes that are active.
    std::vector<platform::Handle<platform::Component>> FindByType(const platform::ComponentClass& type) const;
    void LoadScene(const std::string& name);
    // The button with this tag, among those that came with the last trigger.
    void Click(const std::string& tag);

private:
    using Tags = std::vector<LuaTag>;

    void Wait(const std::string& trigger);
    void Resume();
    void Answer(std::exception_ptr error);
    void Answer(const platform::LuaError& error);

    const std::shared_ptr<platform::ServerAnswer> response_;
    std::string text_;
    platform::LuaScript script_;
    std::optional<platform::LuaCoroutine> coroutine_;
    Tags tags_;
    // What the awaited trigger has brought. Shared with the watch, which may outlive the script.
    const std::shared_ptr<std::optional<Tags>> fired_ = std::make_shared<std::optional<Tags>>();
    std::optional<int> log_;
};

const platform::LuaClass<LuaRunner>& LuaTypeOf(const LuaRunner*);

} // namespace zub::luatest
