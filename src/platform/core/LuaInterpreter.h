#pragma once

#include "platform/core/LuaBinding.h"

#include <lua.hpp>
#include <mutex>
#include <set>
#include <unordered_map>

namespace platform {

struct LuaLimits;

// One Lua state with what the host keeps in it. Belongs to the run that took it until nobody holds anything
// of it any more; then it goes back to the prepared ones. For the source files of the Lua wrapper only.
class LuaInterpreter : public std::enable_shared_from_this<LuaInterpreter> {
public:
    // A prepared interpreter that nobody else uses.
    static std::shared_ptr<LuaInterpreter> Take();

    LuaInterpreter();
    ~LuaInterpreter();

    // Everything below needs the lock.
    class Lock {
    public:
        explicit Lock(LuaInterpreter& interpreter);
        ~Lock() { lua_settop(State, top_); }
        Lock(const Lock&) = delete;
        lua_State* const State;

    private:
        std::unique_lock<std::recursive_mutex> guard_;
        int top_;
    };

    // A new table of globals, left on the stack.
    void PushEnvironment(lua_State* state);
    // The compiled text as a function with the globals at a stack index, left on the stack.
    void PushChunk(lua_State* state, std::string_view text, int environment);
    // Calls the function below its arguments and returns its first result.
    LuaValue Call(lua_State* state, int arguments);
    LuaValue Resume(lua_State* coroutine, lua_State* from, LuaArguments arguments);

    void Push(lua_State* state, const LuaValue& value);
    LuaValue Read(lua_State* state, int index);
    void CollectGarbage();
    // For good: a limited interpreter is not used again.
    void Limit(const LuaLimits& limits);
    // May be called without the lock.
    void Release(int slot);

    std::function<void(std::string_view)> Print;

private:
    friend struct HostCalls;
    friend void LuaWork(std::size_t items);
    struct TextHash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    // What a script holds of the host: an object, a function or an error.
    struct HostValue;
    struct Chunk {
        // Of the compiled function.
        int Slot;
        // Which methods the text calls with ":".
        std::vector<std::string> ColonNames;
    };
    // A call from outside gets all its steps; those that it leads to share them.
    class Entry;

    static void recycle(LuaInterpreter* interpreter);
    void prepare();
    void addView(lua_State* state, const char* library);
    void clear();
    void pushHostValue(lua_State* state, HostValue value, int metatable);
    void pushMetatable(lua_State* state, const LuaType& type);
    void pushError(lua_State* state, std::exception_ptr error);
    // Runs Lua in protected mode, where it may be refused memory.
    template <class Run>
    int runScript(Run run) {
        const bool wasInScript = std::exchange(isInScript_, true);
        const int status = run();
        isInScript_ = wasInScript;
        return status;
    }
    // Counts steps; false when there are none left.
    bool take(double steps);
    [[noreturn]] void throwError(lua_State* state, int status);

    lua_State* main_;
    // The coroutine that is running, or the main one.
    lua_State* current_;
    std::recursive_mutex mutex_;
    std::vector<HostValue*> hostValues_;
    std::unordered_map<std::string, Chunk, TextHash, std::equal_to<>> chunks_;
    // Of all texts that this run has used.
    std::set<std::string, std::less<>> colonNames_;
    std::unordered_map<const LuaType*, int> metatables_;
    // Metatables that show the table on the stack read-only: of each library, and of the globals under "".
    std::vector<std::pair<const char*, int>> views_;
    int functionMetatable_ = 0;
    int errorMetatable_ = 0;
    std::vector<LuaStackEntry> failedStack_;
    std::unique_ptr<const LuaLimits> limits_;
    int stepsLeft_ = 0;
    double endTime_ = 0;
    int depth_ = 0;
    // Whether the script itself runs, and can be told that there is no more memory. The host cannot.
    bool isInScript_ = false;
    std::size_t memory_ = 0;
    // Lua's own way to memory.
    lua_Alloc allocate_ = nullptr;
    void* allocator_ = nullptr;
    std::mutex releasedGuard_;
    std::vector<int> released_;
};

struct LuaReference::Slot {
    std::shared_ptr<LuaInterpreter> Interpreter;
    int Index;
    ~Slot() { Interpreter->Release(Index); }
};

} // namespace platform
