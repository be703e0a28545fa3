#pragma once

#include "foundation/ValueTypes.h"
#include "platform/core/LuaBinding.h"

namespace platform {

// What scripts from outside may take, one set for all of them: they may never end, or ask for everything. The
// rules of decks that come with the game take a hundredth of it.
struct LuaLimits {
    // About so many instructions for each call of the program. Work in one go counts by its size: what
    // scripts write into memory, searches, sorting, and what host functions tell LuaWork.
    int Steps = 20'000'000;
    // For what counts too little: the processor's time for each call.
    double Seconds = 2;
    // In bytes, all that the script holds at a time.
    std::size_t Memory = 64'000'000;
};

// One run of scripts with globals of its own: nothing that they set outlives it, except functions that the
// host keeps. Scripts have the base functions and string, table, math and coroutine, and no way to files, the
// system or compiled code. Cheap to make: interpreters are kept prepared, and texts stay compiled.
class LuaScript {
public:
    LuaScript();
    ~LuaScript();
    LuaScript(const LuaScript&) = delete;
    LuaScript& operator=(const LuaScript&) = delete;

    // Takes what a host function can return, and functions.
    template <class T>
    void SetGlobal(std::string_view name, T&& value) {
        SetValue(name, ToLua(std::forward<T>(value)));
    }
    // A table with the names of an enumeration: `TargetType.Card`.
    template <class Enum>
    void SetEnum(std::string_view name) {
        SetNames(name, NamesOf(Enum{}));
    }
    // The functions that belong to a class rather than to one object: `e.damage(3)`.
    void SetStatics(std::string_view name, const LuaType& type);
    LuaValue GetGlobal(std::string_view name) const;

    // Receives what scripts print, one line a call. Without it the lines are dropped.
    void OnPrint(std::function<void(std::string_view line)> handler);

    // For scripts from outside, before they run: whatever goes beyond the limits fails with a
    // LuaRuntimeError. They run several times slower for it.
    void Limit(const LuaLimits& limits = {});

    // Runs the text and returns its first result. Throws a LuaSyntaxError, a LuaRuntimeError, or whatever a
    // host function threw.
    LuaValue Run(std::string_view text);
    // Calls a global function of the script; missing ones fail with a LuaRuntimeError.
    template <class... Arguments>
    LuaValue Call(std::string_view function, Arguments&&... arguments) {
        return FindFunction(function)(std::forward<Arguments>(arguments)...);
    }

private:
    void SetValue(std::string_view name, const LuaValue& value);
    void SetNames(std::string_view name, zub::EnumNames names);
    LuaFunction FindFunction(std::string_view name) const;

    std::shared_ptr<LuaInterpreter> interpreter_;
    LuaTable globals_;
};

} // namespace platform
