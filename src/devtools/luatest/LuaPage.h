#pragma once

#include "devtools/luatest/LuaRunner.h"
#include "platform/core/scene/Component.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace zub::luatest {

// Gives scripts further globals.
class LuaPageExtension : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    virtual void SetupScript(platform::LuaScript&, const platform::ServerRequest&) {}
};

// Adds "quelt": the console, and the cards of a table.
class QueltLuaTestExtension : public LuaPageExtension {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void SetupScript(platform::LuaScript& script, const platform::ServerRequest& request) override;

    static void ConsoleCommand(const std::string& line);
    static void ClickCard(const LuaTag& tag);
};

// Where programs on this machine send scripts that drive the game, as docs/tools.md shows. Developer builds
// open it by themselves.
class LuaPage : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string path = "/";
    int port = 8079;
    std::vector<platform::Handle<LuaPageExtension>> extensions;

    // Answers scripts that come to this server.
    void Serve(platform::DeveloperServer& server);
    int RunningCount() const { return static_cast<int>(running_.size()); }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void HandleRequest(const platform::ServerRequest& request,
                       std::shared_ptr<platform::ServerAnswer> answer);

    std::vector<std::unique_ptr<LuaRunner>> running_;
    std::optional<platform::DeveloperServer> server_;
};

} // namespace zub::luatest
