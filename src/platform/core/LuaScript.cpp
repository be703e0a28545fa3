/*
 * Runs script texts against a table of globals that belongs to one LuaScript, inside an
 * interpreter that it shares with whatever still refers to it. The constructor makes that table
 * and keeps it in the registry. The setters write into it, Run gives it to the text as its
 * environment, and GetGlobal and FindFunction read back what the text left there. Work on the Lua
 * stack happens under a lock, whose end also takes off whatever was pushed.
 */
#include "platform/core/LuaScript.h"

#include "platform/core/LuaInterpreter.h"

namespace platform {

namespace {

LuaTable newGlobals(const std::shared_ptr<LuaInterpreter>& interpreter) {
    LuaInterpreter::Lock lock(*interpreter);
    interpreter->PushEnvironment(lock.State);
    // luaL_ref pops the table and keeps it in the registry, so it outlives the lock; the returned
    // LuaTable owns that index.
    return {interpreter, luaL_ref(lock.State, LUA_REGISTRYINDEX)};
}

} // namespace

// The order of the members matters: newGlobals needs interpreter_ to be set already.
LuaScript::LuaScript() : interpreter_(LuaInterpreter::Take()), globals_(newGlobals(interpreter_)) {}

LuaScript::~LuaScript() {
    // More than this object and its globals hold the interpreter: functions were kept. What they do not need
    // goes now, since it may hold the very functions and so the interpreter itself.
    const bool isKept = interpreter_.use_count() > 2;
    { const LuaTable dropped = std::move(globals_); }
    // Has to follow the drop of the globals, as until then everything they reach counts as in use.
    if (isKept) interpreter_->CollectGarbage();
}

void LuaScript::SetValue(std::string_view name, const LuaValue& value) {
    LuaInterpreter::Lock lock(*interpreter_);
    interpreter_->Push(lock.State, LuaValue(LuaValue::Data(globals_)));
    lua_pushlstring(lock.State, name.data(), name.size());
    interpreter_->Push(lock.State, value);
    // Table, name and value lie at -3, -2 and -1. The raw write runs no metamethod.
    lua_rawset(lock.State, -3);
}

void LuaScript::SetNames(std::string_view name, zub::EnumNames names) {
    LuaInterpreter::Lock lock(*interpreter_);
    interpreter_->Push(lock.State, LuaValue(LuaValue::Data(globals_)));
    lua_pushlstring(lock.State, name.data(), name.size());
    lua_createtable(lock.State, 0, static_cast<int>(names.size()));
    for (const zub::EnumName& value : names) {
        lua_pushlstring(lock.State, value.Name.data(), value.Name.size());
        lua_pushnumber(lock.State, value.Value);
        lua_rawset(lock.State, -3);
    }
    lua_rawset(lock.State, -3);
}

// The null pointer marks a class without an object, so castObject refuses to make an instance of
// it.
void LuaScript::SetStatics(std::string_view name, const LuaType& type) {
    SetValue(name, LuaValue(LuaValue::Data(LuaObject{&type, nullptr})));
}

LuaValue LuaScript::GetGlobal(std::string_view name) const {
    return globals_.Get(name);
}

void LuaScript::OnPrint(std::function<void(std::string_view)> handler) {
    LuaInterpreter::Lock lock(*interpreter_);
    interpreter_->Print = std::move(handler);
}

void LuaScript::Limit(const LuaLimits& limits) {
    LuaInterpreter::Lock lock(*interpreter_);
    interpreter_->Limit(limits);
}

LuaValue LuaScript::Run(std::string_view text) {
    LuaInterpreter::Lock lock(*interpreter_);
    interpreter_->Push(lock.State, LuaValue(LuaValue::Data(globals_)));
    interpreter_->PushChunk(lock.State, text, lua_gettop(lock.State));
    return interpreter_->Call(lock.State, 0);
}

LuaFunction LuaScript::FindFunction(std::string_view name) const {
    const LuaValue function = GetGlobal(name);
    // A global of another kind, such as a number, fails just like a missing one.
    if (const auto* found = function.TryGet<LuaFunction>()) return *found;
    throw LuaRuntimeError("The script has no function " + std::string(name));
}

} // namespace platform
