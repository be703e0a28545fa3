#include "devtools/luatest/LuaPage.h"

#include "client/ConsoleInput.h"
#include "foundation/Logging.h"
#include "platform/core/Build.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneValues.h"
#include "uikit/input/FlexEventTrigger.h"

namespace zub::luatest {

using platform::LuaStatic;

namespace {

const Member members[] = {Field<&LuaPage::path>("path"), Field<&LuaPage::port>("port"),
                          Field<&LuaPage::extensions>("extensions")};

} // namespace

const MemberTable LuaPageExtension::Members{"LuaPageExtension", &Component::Members, {}};
const MemberTable QueltLuaTestExtension::Members{"QueltLuaTestExtension", &LuaPageExtension::Members, {}};
const MemberTable LuaPage::Members{"LuaPage", &Component::Members, members};

void QueltLuaTestExtension::SetupScript(platform::LuaScript& script, const platform::ServerRequest&) {
    static const platform::LuaType type{
        "quelt", {LuaStatic("ConsoleCommand", &ConsoleCommand), LuaStatic("ClickCard", &ClickCard)}};
    script.SetStatics("quelt", type);
}

void QueltLuaTestExtension::ConsoleCommand(const std::string& line) {
    ZubLogger::Log("LuaTest.Execute " + diag::ConsoleInput::ForLog(line));
    diag::ConsoleInput::SendToAll(line);
}

void QueltLuaTestExtension::ClickCard(const LuaTag& tag) {
    ZubLogger::Log("LuaTest.ClickCard " + tag.Tag);
    tag.Target->Need<quelt::FlexEventTrigger>().InvokeLeftClick();
}

void LuaPage::OnStart() {
    if (!platform::IsDevelopmentBuild()) return;
    Serve(server_.emplace());
    server_->Start(port);
}

void LuaPage::Serve(platform::DeveloperServer& server) {
    server.AddResource(path, [page = platform::Handle<LuaPage>(this)](const auto& request, auto answer) {
        page->HandleRequest(request, std::move(answer));
    });
}

void LuaPage::HandleRequest(const platform::ServerRequest& request,
                            std::shared_ptr<platform::ServerAnswer> answer) {
    LuaRunner& runner = *running_.emplace_back(std::make_unique<LuaRunner>(std::move(answer)));
    for (const auto& extension : extensions) extension->SetupScript(runner.Script(), request);
    runner.Start(request.Body);
}

void LuaPage::OnFrame() {
    // A script may lead to new ones.
    for (std::size_t i = 0; i < running_.size(); ++i) running_[i]->Step();
    std::erase_if(running_, [](const auto& runner) { return runner->IsOver(); });
}

} // namespace zub::luatest
