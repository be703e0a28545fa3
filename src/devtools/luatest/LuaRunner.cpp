#include "devtools/luatest/LuaRunner.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Button.h"
#include "shell/nav/Nav2Manager.h"

#include <algorithm>

namespace zub::luatest {

using platform::ComponentClass;
using platform::Handle;
using platform::LuaMethod;

namespace {

constexpr int failed = 500;
// By this last line a test is known to have failed: the status is gone once something was written.
constexpr const char* failure = "!TEST ERROR!";
// A script that never ends would hold up the game. What it opens or starts may take its time.
constexpr platform::LuaLimits limits{.Seconds = 30};

// The line at "script:12", in brackets; empty when that is no place in the script.
std::string lineAt(const std::string& text, std::string_view location) {
    const std::size_t colon = location.find(':');
    const int number = colon == location.npos ? 0 : TryParseInt(location.substr(colon + 1)).value_or(0);
    const std::vector<std::string_view> lines = Split(text, '\n');
    if (number < 1 || number > static_cast<int>(lines.size())) return {};
    return "[" + std::string(Trim(lines[number - 1])) + "]";
}

bool isOf(const platform::Component& component, const ComponentClass& type) {
    const MemberTable* table = &component.GetMembers();
    while (table && table != type.Members) table = table->Base;
    return table;
}

} // namespace

const platform::LuaClass<LuaTag>& LuaTypeOf(const LuaTag*) {
    static const platform::LuaClass<LuaTag> type{
        "LuaTag", {platform::LuaField("Tag", &LuaTag::Tag), platform::LuaField("Target", &LuaTag::Target)}};
    return type;
}

const platform::LuaClass<LuaRunner>& LuaTypeOf(const LuaRunner*) {
    static const platform::LuaClass<LuaRunner> type{
        "LuaRunner",
        {LuaMethod("Log", &LuaRunner::Log), LuaMethod("GetType", &LuaRunner::GetType),
         LuaMethod("FindByType", &LuaRunner::FindByType), LuaMethod("LoadScene", &LuaRunner::LoadScene),
         LuaMethod("Click", &LuaRunner::Click)}};
    return type;
}

LuaRunner::LuaRunner(std::shared_ptr<platform::ServerAnswer> answer) : response_(std::move(answer)) {
    script_.Limit(limits);
    script_.SetGlobal("script", std::ref(*this));
    script_.SetGlobal("log", [this](const platform::LuaValue& value) { Log(value); });
}

LuaRunner::~LuaRunner() {
    if (log_) LogConsole::Unsubscribe(*log_);
    response_->Close();
}

void LuaRunner::Start(const std::string& text) {
    text_ = text;
    log_ = LogConsole::Subscribe([answer = response_](std::string_view message, std::string_view, LogLevel) {
        answer->WriteLine(message);
    });
    try {
        const platform::LuaValue result = script_.Run(text);
        Log(result);
        const auto* coroutine = result.TryGet<platform::LuaCoroutine>();
        if (!coroutine) return response_->Close();
        coroutine_ = *coroutine;
    } catch (...) {
        return Answer(std::current_exception());
    }
    ZubLogger::Log("Starting coroutine");
    script_.SetGlobal("wait", [this](const std::string& trigger) { Wait(trigger); });
    Resume();
}

void LuaRunner::Wait(const std::string& trigger) {
    LuaTest::WaitForTrigger(trigger,
                            [fired = fired_](const std::string&, const Tags& tags) { *fired = tags; });
}

void LuaRunner::Step() {
    if (!*fired_ || IsOver()) return;
    tags_ = *std::exchange(*fired_, std::nullopt);
    script_.SetGlobal("tags", tags_);
    Resume();
}

void LuaRunner::Resume() {
    try {
        coroutine_->Resume();
        if (coroutine_->IsFinished()) response_->Close();
    } catch (...) {
        Answer(std::current_exception());
    }
}

void LuaRunner::Answer(std::exception_ptr error) {
    response_->SetStatus(failed);
    try {
        std::rethrow_exception(error);
    } catch (const platform::LuaError& known) {
        Answer(known);
    } catch (...) {
        response_->WriteLine(MessageOf(error));
    }
    response_->WriteLine(failure);
    response_->Close();
}

void LuaRunner::Answer(const platform::LuaError& error) {
    response_->WriteLine(error.DecoratedMessage());
    response_->WriteLine(error.TypeName());
    for (const platform::LuaStackEntry& entry : error.CallStack())
        if (const std::string line = lineAt(text_, entry.Location); !line.empty())
            response_->WriteLine("== " + line);
    response_->WriteLine(DescriptionOf(std::current_exception()));
}

void LuaRunner::Log(const platform::LuaValue& value) {
    response_->WriteLine(value.Text());
}

ComponentClass LuaRunner::GetType(const std::string& name) const {
    if (const ComponentClass* found = platform::ComponentFactory::Find(name)) return *found;
    throw platform::LuaRuntimeError("No such type " + name);
}

std::vector<Handle<platform::Component>> LuaRunner::FindByType(const ComponentClass& type) const {
    std::vector<Handle<platform::Component>> found = platform::FindAll<platform::Component>();
    std::erase_if(found, [&type](const auto& component) { return !isOf(*component, type); });
    return found;
}

void LuaRunner::LoadScene(const std::string& name) {
    quelt::Nav2Manager::Instance()->PushLevel(name); // a screen that is not on top of the stack would not stay
}

void LuaRunner::Click(const std::string& tag) {
    const auto found = std::ranges::find(tags_, tag, &LuaTag::Tag);
    if (found == tags_.end()) return response_->WriteLine(tag + " not found");
    const Handle<platform::Button> button =
        found->Target ? found->Target->Get<platform::Button>() : Handle<platform::Button>();
    if (button && button->IsInteractable()) button->OnClick.Raise();
}

} // namespace zub::luatest
