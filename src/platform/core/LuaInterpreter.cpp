/*
 * Runs Lua scripts on LuaJIT in pooled interpreters and carries values, calls and errors between a
 * script and the host. A chunk is compiled or found in a cache, gets an environment and runs
 * through Call or Resume, which turn a failure into a C++ exception. When the script uses a host
 * value, a shell looks up the interpreter, lets a body read the arguments from the stack, and
 * turns an exception into a Lua error. Once limits are set, instructions, memory growth and host
 * work draw on one budget of steps, which the outermost entry refills.
 */
#include "platform/core/LuaInterpreter.h"

#include "foundation/Members.h"
#include "platform/core/LuaScript.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <cmath>
#include <ctime>

namespace platform {

namespace {

constexpr std::size_t maxPrepared = 16;
constexpr std::size_t maxChunks = 1000;
constexpr std::size_t maxStackEntries = 40;
constexpr int maxCallsAround = 500;
// The count hook fires once per this many instructions, so a script can overrun its budget by
// nearly as much before it is stopped.
constexpr int stepsBetweenChecks = 1000;
// A call of the host can do as much as so many instructions.
constexpr int stepsOfHostCall = 500;
constexpr int stepsOfListItem = 50;
// Growth below this costs nothing, as the division drops the remainder: 1600 more bytes cost 100
// steps, 15 more cost none.
constexpr std::size_t bytesPerStep = 16;
constexpr double lettersPerStep = 20;
constexpr const char* outOfSteps = "The script takes too long";
constexpr const char* tooDeep = "The script calls itself too deeply";
constexpr const char* outOfMemory = "The script takes too much memory";
// Where the registry of each Lua state keeps the interpreter that owns it.
char interpreterKey;

// Interpreters that nobody uses. Never destroyed: background threads may still run scripts at exit.
struct Prepared {
    std::mutex Guard;
    std::vector<std::unique_ptr<LuaInterpreter>> Interpreters;
};

Prepared& prepared() {
    static auto* instance = new Prepared;
    return *instance;
}

// Coroutines share the registry of their main state, so this works for whichever of them is
// running. The entry must exist, as the result is dereferenced at once; prepare stores it before
// anything else.
LuaInterpreter& interpreterOf(lua_State* state) {
    lua_pushlightuserdata(state, &interpreterKey);
    lua_rawget(state, LUA_REGISTRYINDEX);
    auto* interpreter = static_cast<LuaInterpreter*>(lua_touserdata(state, -1));
    lua_pop(state, 1);
    return *interpreter;
}

// Level 0 is the function that runs now, and higher levels are its callers. A deep recursion keeps
// just its innermost entries, so an error stays small.
std::vector<LuaStackEntry> readStack(lua_State* state, int level) {
    std::vector<LuaStackEntry> stack;
    lua_Debug frame;
    while (stack.size() < maxStackEntries && lua_getstack(state, level++, &frame)) {
        lua_getinfo(state, "Snl", &frame);
        // Lua reports line -1 for functions written in C, which include those of its own
        // libraries.
        const bool isHost = frame.currentline <= 0;
        stack.push_back(
            {isHost ? "host" : std::string(frame.short_src) + ":" + std::to_string(frame.currentline),
             *frame.what == 'm' ? "main chunk"
             : frame.name       ? frame.name
                                : "?"});
    }
    return stack;
}

// The view points into the Lua string, so it lasts only while that value stays on the stack. A
// number is turned into a string in its place on the stack; other kinds give an empty text.
std::string_view textAt(lua_State* state, int index) {
    std::size_t size = 0;
    const char* text = lua_tolstring(state, index, &size);
    return {text ? text : "", size};
}

// Where what begins at a place of a script ends, if it is a comment or a string; else the same place.
std::size_t skipWords(std::string_view text, std::size_t at) {
    const auto after = [&](std::string_view end, std::size_t from) {
        const std::size_t found = text.find(end, from);
        return found == text.npos ? text.size() : found + end.size();
    };
    const bool isComment = text.substr(at).starts_with("--");
    const std::size_t start = isComment ? at + 2 : at;
    if (start < text.size() && text[start] == '[') {
        // Long brackets close with as many "=" as they opened with. For "[==[" at 0 the second
        // bracket is at 3, which makes 3 - 0 - 1 = 2 signs, so the end is "]==]".
        const std::size_t level = text.find_first_not_of('=', start + 1);
        if (level != text.npos && text[level] == '[')
            return after("]" + std::string(level - start - 1, '=') + "]", level);
    }
    if (isComment) return after("\n", start);
    if (text[at] != '"' && text[at] != '\'') return at;
    // A backslash takes the next letter with it, so that \" does not end the string. In an
    // unfinished string this can step past the end, hence the min below.
    std::size_t end = at + 1;
    while (end < text.size() && text[end] != text[at]) end += text[end] == '\\' ? 2 : 1;
    return std::min(end + 1, text.size());
}

// "pool:Add(other)" has the name "Add".
std::vector<std::string> findColonNames(std::string_view text) {
    const auto isLetter = [](char letter) {
        return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_';
    };
    std::vector<std::string> names;
    for (std::size_t colon = 0; colon < text.size(); ++colon) {
        // Colons in comments and strings are no calls. The index goes to the last letter skipped,
        // since the loop itself then moves on by one.
        if (const std::size_t end = skipWords(text, colon); end > colon) colon = end - 1;
        if (text[colon] != ':') continue;
        const std::size_t begin = std::min(text.find_first_not_of(" \t\r\n", colon + 1), text.size());
        std::size_t end = begin;
        while (end < text.size() && isLetter(text[end])) ++end;
        if (end > begin) names.emplace_back(text.substr(begin, end - begin));
    }
    return names;
}

// How many letters a search looks at in the worst case: each repetition in the pattern may end anywhere.
double lettersOfSearch(std::string_view text, std::string_view pattern) {
    // With a text of 99 letters and the pattern "a*b", size is 100: 4 for the pattern, times 100
    // for the places to start from, times 100 for the "*", makes 40000. A leading "^" saves the
    // factor for the start.
    const double size = static_cast<double>(text.size()) + 1;
    double letters = static_cast<double>(pattern.size()) + 1;
    if (!pattern.starts_with('^')) letters *= size;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        const char letter = pattern[i];
        // Signs inside a set repeat nothing, so the whole set is skipped. The search starts two
        // further on because a "]" right after the "[" belongs to the set. A set that is never
        // closed ends the loop.
        if (letter == '[') i = std::min(pattern.find(']', i + 2), pattern.size());
        if (letter == '?') letters *= 2;
        // The letter after "%" is consumed here, so "%*" does not count as a repetition. "%b" and
        // references such as "%1" do, as they can run over the text themselves.
        const bool isWord =
            letter == '%' && ++i < pattern.size() && (pattern[i] == 'b' || std::isdigit(pattern[i]));
        if (isWord || letter == '*' || letter == '+' || letter == '-') letters *= size;
    }
    return letters;
}

// Counts only the time this thread was computing, so waiting costs a script nothing. Values from
// different threads cannot be compared.
double processorTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

// The one whose script has called the host on this thread.
thread_local LuaInterpreter* calling = nullptr;

// Expects the table on top of the stack and leaves it there.
void setField(lua_State* state, const char* name, lua_CFunction function) {
    lua_pushcfunction(state, function);
    lua_setfield(state, -2, name);
}

} // namespace

// What a userdata of Lua holds: an object, a function or an error, and its place in hostValues_,
// by which destroy finds it without a search. Lua owns the memory, so clear can only empty a value
// and must leave its destruction to the garbage collector.
struct LuaInterpreter::HostValue {
    LuaObject Object;
    std::shared_ptr<const LuaCallable> Function;
    std::exception_ptr Error;
    std::size_t Index = 0;
};

// The functions that Lua calls. An error leaves them by a jump that skips destructors, so each is a shell
// without any around a part that has them and never lets an exception out.
struct HostCalls {
    using HostValue = LuaInterpreter::HostValue;
    // Cannot be mistaken for a number of results. The error object then lies on top of the stack.
    static constexpr int failed = -1;

    template <int (*Body)(LuaInterpreter&, lua_State*)>
    static int Shell(lua_State* state) {
        const int results = guarded(Body, state);
        // The jump happens here and not in guarded, whose objects are destroyed by now.
        if (results == failed) return lua_error(state);
        return results;
    }

    // Notes who is calling and from which coroutine, runs the body and restores the former values
    // on success and failure alike. Calls nest, from script to host to script again, so the old
    // values are kept here and not simply reset.
    static int guarded(int (*body)(LuaInterpreter&, lua_State*), lua_State* state) noexcept {
        LuaInterpreter& interpreter = interpreterOf(state);
        lua_State* const before = std::exchange(interpreter.current_, state);
        LuaInterpreter* const callingBefore = std::exchange(calling, &interpreter);
        // While this is false, allocate still counts memory but refuses none. A refusal would
        // raise a Lua error in the middle of the body and jump over its destructors.
        const bool wasInScript = std::exchange(interpreter.isInScript_, false);
        int results = failed;
        try {
            results = body(interpreter, state);
        } catch (LuaError& error) {
            // The host function is still running, so level 0 is the function itself and the script
            // line that called it follows. An error that came out of a nested script keeps the
            // position it already has.
            error.Locate(readStack(state, 0));
            interpreter.pushError(state, std::current_exception());
        } catch (...) {
            interpreter.pushError(state, std::current_exception());
        }
        interpreter.isInScript_ = wasInScript;
        calling = callingBefore;
        interpreter.current_ = before;
        return results;
    }

    // The index must hold a userdata made by pushHostValue, as the cast checks nothing.
    static HostValue& hostValue(lua_State* state, int index) {
        return *static_cast<HostValue*>(lua_touserdata(state, index));
    }

    // The member that the key at `index` names in the class whose metatable the running function serves.
    static const LuaMember* findMember(lua_State* state, int index) {
        // Upvalue 1 is the table of names that pushMetatable built, with those of the base classes
        // in it. An unknown key finds nil there, which becomes a null pointer.
        lua_pushvalue(state, index);
        lua_rawget(state, lua_upvalueindex(1));
        const auto* member = static_cast<const LuaMember*>(lua_touserdata(state, -1));
        lua_pop(state, 1);
        return member;
    }

    [[noreturn]] static void failMember(const LuaObject& object, lua_State* state, const char* message) {
        throw LuaRuntimeError(object.Type->Name + message + std::string(textAt(state, 2)));
    }

    // Named members come before ReadOther. A property is read at once, while a method comes back
    // as a closure for callMethod, with the object as upvalue 1 and the member as upvalue 2.
    static int readMember(LuaInterpreter& interpreter, lua_State* state) {
        const LuaObject object = hostValue(state, 1).Object;
        const LuaMember* member = findMember(state, 2);
        if (!member) return readOther(interpreter, state, object);
        if (member->Read) return give(interpreter, state, member->Read(object));
        // A method that knows its object, so that "." calls it too.
        lua_pushvalue(state, 1);
        lua_pushlightuserdata(state, const_cast<LuaMember*>(member));
        lua_pushcclosure(state, &Shell<callMethod>, 2);
        return 1;
    }

    // A list is paid for before it is turned into a table: 200 items cost 200 * 50 = 10000 steps.
    // If they are not left, LuaWork throws and nothing is pushed.
    static int give(LuaInterpreter& interpreter, lua_State* state, const LuaValue& value) {
        if (const auto* list = value.TryGet<LuaValue::List>()) LuaWork(list->size());
        interpreter.Push(state, value);
        return 1;
    }

    static int readOther(LuaInterpreter& interpreter, lua_State* state, const LuaObject& object) {
        LuaValue value;
        // Goes from the class of the object up to its bases. The first ReadOther that returns true
        // decides, so a derived class hides what its bases would answer.
        for (const LuaType* type = object.Type; type; type = type->Base) {
            void* self = type->ReadOther ? detail::castObject(object, *type, false) : nullptr;
            if (!self || !type->ReadOther({object.Pointer, self}, textAt(state, 2), value)) continue;
            interpreter.Push(state, value);
            return 1;
        }
        failMember(object, state, " has no member ");
    }

    static int writeMember(LuaInterpreter& interpreter, lua_State* state) {
        const LuaObject object = hostValue(state, 1).Object;
        const LuaValue value = interpreter.Read(state, 3);
        if (const LuaMember* member = findMember(state, 2)) {
            // A named member without Write is refused right here, without asking WriteOther. The
            // classes below are asked only about names they do not list.
            if (!member->Write) failMember(object, state, " cannot change ");
            member->Write(object, value);
            return 0;
        }
        for (const LuaType* type = object.Type; type; type = type->Base) {
            void* self = type->WriteOther ? detail::castObject(object, *type, true) : nullptr;
            if (self && type->WriteOther(self, textAt(state, 2), value)) return 0;
        }
        failMember(object, state, " cannot change ");
    }

    // Whether the object came along as the first argument because the method was called with ":". Lua knows
    // how it was called, except for `return object.Method(object)`, which leaves no trace of its caller:
    // there it counts whether the script uses ":" for this method at all.
    static bool isColonCall(const LuaInterpreter& interpreter, lua_State* state, const LuaMember& member) {
        // With "card:Play(2)" Lua passes the very userdata that it looked the method up in, so any
        // other first argument is an ordinary one.
        if (lua_gettop(state) == 0 || !lua_rawequal(state, 1, lua_upvalueindex(1))) return false;
        lua_Debug frame;
        const bool isNamed = lua_getstack(state, 0, &frame) && lua_getinfo(state, "n", &frame) &&
                             frame.name && member.Name == frame.name;
        // "card.Play(card)" is reported as a field, and there the object is a real argument.
        if (isNamed) return std::string_view(frame.namewhat) != "field";
        return interpreter.colonNames_.contains(member.Name);
    }

    static int callMethod(LuaInterpreter& interpreter, lua_State* state) {
        // Paid before any work is done, so a script whose budget is gone gets nothing more out of
        // methods.
        if (!interpreter.take(stepsOfHostCall)) throw LuaRuntimeError(outOfSteps);
        const LuaObject object = hostValue(state, lua_upvalueindex(1)).Object;
        const auto& member = *static_cast<const LuaMember*>(lua_touserdata(state, lua_upvalueindex(2)));
        std::vector<LuaValue> arguments;
        arguments.reserve(lua_gettop(state) + 1);
        // A method takes its object as the first argument, a static function does not. For
        // "card:Play(2)" the stack holds card and 2; reading starts at 2, so a method gets {card,
        // 2} and a function {2}.
        if (member.Method.Call) arguments.emplace_back(LuaValue::Data(object));
        for (int i = isColonCall(interpreter, state, member) ? 2 : 1; i <= lua_gettop(state); ++i)
            arguments.push_back(interpreter.Read(state, i));
        return give(interpreter, state, chooseOverload(*object.Type, member, arguments).Call(arguments));
    }

    static const LuaCallable& chooseOverload(const LuaType& type, const LuaMember& first,
                                             LuaArguments arguments) {
        // The exact pass goes through all classes before the loose one begins, so an exact match
        // in a base class beats a loose one in the derived class. Within a pass the derived class
        // comes first, and then the order of its members.
        for (LuaMatch match : {LuaMatch::Exact, LuaMatch::Loose})
            for (const LuaType* shown = &type; shown; shown = shown->Base)
                for (const LuaMember& member : shown->Members) {
                    const LuaCallable& callable = member.Method.Call ? member.Method : member.Function;
                    if (member.Name == first.Name && callable.Call && callable.Accepts(arguments, match))
                        return callable;
                }
        // The script did not write the object as an argument, so the message leaves it out.
        failArguments(std::string(first.Name), arguments.subspan(first.Method.Call ? 1 : 0));
    }

    [[noreturn]] static void failArguments(const std::string& function, LuaArguments arguments) {
        std::string kinds;
        for (const LuaValue& argument : arguments) kinds += (kinds.empty() ? "" : ", ") + argument.Kind();
        throw LuaConversionError(function + " does not take the arguments (" + kinds + ")");
    }

    static int callFunction(LuaInterpreter& interpreter, lua_State* state) {
        // This copy shares ownership, so the function lives until the call is over, whatever
        // happens to the host value meanwhile.
        const std::shared_ptr<const LuaCallable> function = hostValue(state, lua_upvalueindex(1)).Function;
        std::vector<LuaValue> arguments;
        arguments.reserve(lua_gettop(state));
        for (int i = 1; i <= lua_gettop(state); ++i) arguments.push_back(interpreter.Read(state, i));
        if (!function->Accepts(arguments, LuaMatch::Loose)) failArguments("The function", arguments);
        return give(interpreter, state, function->Call(arguments));
    }

    // Each push of an object makes a new userdata, so two of them can stand for the same object
    // and must compare equal. Lua looks up table keys without asking this, so as keys they still
    // differ.
    static int compareObjects(LuaInterpreter&, lua_State* state) {
        lua_pushboolean(state, hostValue(state, 1).Object.Pointer == hostValue(state, 2).Object.Pointer);
        return 1;
    }

    static int describe(LuaInterpreter&, lua_State* state) {
        const HostValue& value = hostValue(state, 1);
        const std::string text = value.Error         ? zub::MessageOf(value.Error)
                                 : value.Object.Type ? value.Object.Type->Name
                                                     : "function";
        lua_pushlstring(state, text.data(), text.size());
        return 1;
    }

    static int print(LuaInterpreter& interpreter, lua_State* state) {
        std::string line;
        for (int i = 1; i <= lua_gettop(state); ++i) {
            // The global tostring, which honours what tables say about themselves.
            lua_pushvalue(state, lua_upvalueindex(1));
            lua_pushvalue(state, i);
            // A __tostring of the script may run and fail here. Its error object then stays on top
            // of the stack, where Shell expects it when it raises the error again.
            if (interpreter.runScript([&] { return lua_pcall(state, 1, 1, 0); }) != 0) return failed;
            if (i > 1) line += '\t';
            line += textAt(state, -1);
            lua_pop(state, 1);
        }
        if (interpreter.Print) interpreter.Print(line);
        return 0;
    }

    static int destroy(lua_State* state) {
        HostValue& value = hostValue(state, 1);
        std::vector<HostValue*>& all = interpreterOf(state).hostValues_;
        // The last entry moves into the gap: destroying a in [a, b, c] leaves [c, b], with the
        // index of c set to 0. Values that clear has emptied carry an index beyond any list and
        // are only destroyed.
        if (value.Index < all.size() && all[value.Index] == &value) {
            all[value.Index] = all.back();
            all[value.Index]->Index = value.Index;
            all.pop_back();
        }
        value.~HostValue();
        return 0;
    }

    static void countSteps(lua_State* state, lua_Debug*) {
        LuaInterpreter& interpreter = interpreterOf(state);
        // Either limit ends the script, the steps or the processor time. Both are looked at only
        // here, between instructions, so one long call into C has to be paid for beforehand.
        if (interpreter.take(stepsBetweenChecks) && processorTime() < interpreter.endTime_) return;
        // When time ran out there may be steps left. Without them, host methods and new memory are
        // refused as well.
        interpreter.stepsLeft_ = 0;
        noteFailure(state, 0);
        // A script that catches the error gets the next one at once.
        lua_sethook(state, &countSteps, LUA_MASKCOUNT, 1);
        luaL_error(state, outOfSteps);
    }

    // Stands before a function of Lua that works in one go: takes what that costs, and leads on to it.
    template <double (*Steps)(lua_State*)>
    static int first(lua_State* state) {
        // The hook does not fire inside a C function, so a single search or sort could otherwise
        // run on far beyond the budget.
        if (!interpreterOf(state).take(Steps(state))) return luaL_error(state, outOfSteps);
        // They may call the script, which calls them again: on the program's own stack, that soon ends.
        if (lua_Debug frame; lua_getstack(state, maxCallsAround, &frame)) return luaL_error(state, tooDeep);
        // Upvalue 1 is the function that Limit replaced. It goes below the arguments, and after
        // the call the stack holds just its results, which are all handed on.
        lua_pushvalue(state, lua_upvalueindex(1));
        lua_insert(state, 1);
        lua_call(state, lua_gettop(state) - 1, LUA_MULTRET);
        return lua_gettop(state);
    }
    static double stepsOfSearch(lua_State* state) {
        // The search for "a*b" in 99 letters costs 40000 / 20 = 2000 steps.
        return lettersOfSearch(textAt(state, 1), textAt(state, 2)) / lettersPerStep;
    }
    static double stepsOfSort(lua_State* state) {
        const auto size = static_cast<double>(lua_objlen(state, 1));
        // Sorting 1023 items costs 1023 * log2(1024) = 10230 steps.
        return size * std::log2(size + 1);
    }

    // Lua calls this to get, resize and free blocks. Only growth costs steps, and it costs them
    // even when the memory limit then refuses it. Null makes Lua raise its memory error, which
    // throwError translates.
    static void* allocate(void* data, void* block, std::size_t oldSize, std::size_t newSize) {
        auto& interpreter = *static_cast<LuaInterpreter*>(data);
        if (newSize > oldSize) {
            const std::size_t more = newSize - oldSize;
            const bool isAllowed = interpreter.take(static_cast<double>(more / bytesPerStep)) &&
                                   interpreter.memory_ + more <= interpreter.limits_->Memory;
            if (!isAllowed && interpreter.isInScript_) return nullptr;
        }
        void* const result = interpreter.allocate_(interpreter.allocator_, block, oldSize, newSize);
        // Unsigned numbers wrap around, so shrinking from 100 to 40 bytes takes 60 off the sum. A
        // failed request changes nothing, and neither does it free the old block.
        if (result || newSize == 0) interpreter.memory_ += newSize - oldSize;
        return result;
    }

    // Notes the functions that are running while they still are.
    static void noteFailure(lua_State* state, int level) {
        // Runs inside callbacks of Lua, which no exception may leave. If reading the stack fails,
        // just the position is lost.
        try {
            interpreterOf(state).failedStack_ = readStack(state, level);
        } catch (...) {
        }
    }
    // For lua_pcall: what Lua calls with an error before it leaves the functions.
    static int handleFailure(lua_State* state) {
        // Level 0 is this handler itself. The error object stays as it is and becomes the result
        // of lua_pcall.
        noteFailure(state, 1);
        return 1;
    }
};

// Lives as long as one entry into Lua. When a script calls the host and that runs a script again,
// the inner run shares the budget of the outer one; otherwise nesting would give a script fresh
// steps without end.
class LuaInterpreter::Entry {
public:
    explicit Entry(LuaInterpreter& interpreter) : depth_(interpreter.depth_) {
        // The increment happens on each path, because the destructor always decrements. Setting
        // the hook anew also undoes the interval of 1 that countSteps leaves after a failure.
        if (depth_++ > 0 || !interpreter.limits_) return;
        interpreter.stepsLeft_ = interpreter.limits_->Steps;
        interpreter.endTime_ = processorTime() + interpreter.limits_->Seconds;
        lua_sethook(interpreter.main_, &HostCalls::countSteps, LUA_MASKCOUNT, stepsBetweenChecks);
    }
    ~Entry() { --depth_; }
    Entry(const Entry&) = delete;
    Entry& operator=(const Entry&) = delete;

private:
    int& depth_;
};

// Lets host code charge the script that called it on this thread. Outside such a call there is
// nobody to charge, and it does nothing.
void LuaWork(std::size_t items) {
    if (calling && !calling->take(static_cast<double>(items) * stepsOfListItem))
        throw LuaRuntimeError(outOfSteps);
}

std::shared_ptr<LuaInterpreter> LuaInterpreter::Take() {
    std::unique_ptr<LuaInterpreter> interpreter;
    {
        std::lock_guard lock(prepared().Guard);
        auto& free = prepared().Interpreters;
        if (!free.empty()) {
            interpreter = std::move(free.back());
            free.pop_back();
        }
    }
    // A new interpreter is made after the lock is gone, so other threads need not wait for it.
    if (!interpreter) interpreter = std::make_unique<LuaInterpreter>();
    // Tables, functions and coroutines that Read hands out share this ownership, so recycle runs
    // only after the last of them is gone.
    return {interpreter.release(), &recycle};
}

void LuaInterpreter::recycle(LuaInterpreter* used) {
    std::unique_ptr<LuaInterpreter> interpreter(used);
    // Limit changes the libraries and the compiler for good, so a limited interpreter is destroyed
    // instead of passed on.
    if (interpreter->limits_) return;
    // Comes before the lock: it destroys host objects, which can take long and may let go of
    // another interpreter, whose recycling needs the same lock.
    interpreter->clear();
    std::lock_guard lock(prepared().Guard);
    if (prepared().Interpreters.size() < maxPrepared)
        prepared().Interpreters.push_back(std::move(interpreter));
}

LuaInterpreter::LuaInterpreter() : main_(luaL_newstate()), current_(main_) {
    if (!main_) throw std::bad_alloc();
    prepare();
}

LuaInterpreter::~LuaInterpreter() {
    // allocate works for a limited interpreter only while it runs scripts; Lua gets its own
    // allocator back for freeing the rest. lua_close still calls destroy for the host values left,
    // which needs the registry entry and hostValues_.
    if (limits_) lua_setallocf(main_, allocate_, allocator_);
    lua_close(main_);
}

void LuaInterpreter::prepare() {
    lua_State* state = main_;
    lua_pushlightuserdata(state, &interpreterKey);
    lua_pushlightuserdata(state, this);
    lua_rawset(state, LUA_REGISTRYINDEX);

    // These go into the real globals, which scripts never get as a table. The coroutine library
    // comes with the base library.
    constexpr std::array<std::pair<const char*, lua_CFunction>, 4> libraries{
        {{"", luaopen_base}, {"string", luaopen_string}, {"table", luaopen_table}, {"math", luaopen_math}}};
    for (const auto& [name, open] : libraries) {
        lua_pushcfunction(state, open);
        lua_pushstring(state, name);
        lua_call(state, 1, 0);
    }

    // Scripts see these alone: nothing that loads files or code, or that reaches the globals of other runs.
    lua_newtable(state);
    for (const char* name : {"assert", "error", "getmetatable", "ipairs", "next", "pairs", "pcall",
                             "rawequal", "rawget", "rawset", "select", "setmetatable", "tonumber", "tostring",
                             "type", "unpack", "xpcall", "_VERSION"}) {
        lua_getglobal(state, name);
        lua_setfield(state, -2, name);
    }
    // print keeps the real tostring as its upvalue, so a script that replaces tostring in its own
    // environment does not change print.
    lua_getglobal(state, "tostring");
    lua_pushcclosure(state, &HostCalls::Shell<HostCalls::print>, 1);
    lua_setfield(state, -2, "print");
    // The empty name stands for the globals themselves, whose metatable PushEnvironment puts on
    // the environment and not on a table inside it.
    addView(state, "");
    for (const char* library : {"string", "table", "math", "coroutine"}) {
        lua_getglobal(state, library);
        addView(state, library);
    }

    // The views refer to the library tables and do not copy them, so what is taken away here is
    // gone from the views as well.
    lua_getglobal(state, "string");
    lua_pushnil(state);
    lua_setfield(state, -2, "dump");
    lua_pop(state, 1);
    // All strings share one metatable, which leads to the real string table. With __metatable set,
    // getmetatable("") gives a script false instead.
    lua_pushliteral(state, "");
    lua_getmetatable(state, -1);
    lua_pushboolean(state, false);
    lua_setfield(state, -2, "__metatable");
    lua_pop(state, 2);

    for (int* metatable : {&functionMetatable_, &errorMetatable_}) {
        lua_newtable(state);
        setField(state, "__gc", &HostCalls::destroy);
        setField(state, "__tostring", &HostCalls::Shell<HostCalls::describe>);
        lua_pushboolean(state, false);
        lua_setfield(state, -2, "__metatable");
        *metatable = luaL_ref(state, LUA_REGISTRYINDEX);
    }
}

// Takes the table on top of the stack and keeps a metatable that reads from it. The name is stored
// as a pointer, so it must be a literal or live as long as the interpreter.
void LuaInterpreter::addView(lua_State* state, const char* library) {
    lua_createtable(state, 0, 2);
    lua_insert(state, -2);
    lua_setfield(state, -2, "__index");
    lua_pushboolean(state, false);
    lua_setfield(state, -2, "__metatable");
    views_.emplace_back(library, luaL_ref(state, LUA_REGISTRYINDEX));
}

// Removes what one user left behind. Compiled chunks and the metatables of classes stay, which is
// what makes reuse worthwhile.
void LuaInterpreter::clear() {
    Print = nullptr;
    colonNames_.clear();
    // Nobody can reach these any more. They go now, and not when Lua gets round to it: they may hold much.
    std::vector<HostValue*> values;
    // The list is emptied first, as destroying the objects can run other code. The index of -1
    // tells destroy later that the value is no longer listed.
    values.swap(hostValues_);
    for (HostValue* value : values) *value = HostValue{.Index = std::size_t(-1)};
    Lock lock(*this);
    // Puts the random numbers back to a fixed start, so that a run does not depend on how many the
    // runs before it drew.
    lua_getglobal(lock.State, "math");
    lua_getfield(lock.State, -1, "randomseed");
    lua_pushnumber(lock.State, 0);
    lua_call(lock.State, 1, 0);
}

// The mutex is locked within the initializer of State, because current_ may change while another
// thread runs a script. The guard then adopts the lock.
LuaInterpreter::Lock::Lock(LuaInterpreter& interpreter)
    : State((interpreter.mutex_.lock(), interpreter.current_)), guard_(interpreter.mutex_, std::adopt_lock),
      top_(lua_gettop(State)) {
    lua_checkstack(State, LUA_MINSTACK);
    // Slots from Release are freed here, where the mutex makes it certain that no other holder of
    // it is using the state.
    std::lock_guard released(interpreter.releasedGuard_);
    for (int slot : interpreter.released_) luaL_unref(State, LUA_REGISTRYINDEX, slot);
    interpreter.released_.clear();
}

// May be called from any thread, even while a script runs, so it does not touch Lua and leaves the
// slot for the next Lock.
void LuaInterpreter::Release(int slot) {
    std::lock_guard lock(releasedGuard_);
    released_.push_back(slot);
}

void LuaInterpreter::CollectGarbage() {
    Lock lock(*this);
    lua_gc(lock.State, LUA_GCCOLLECT, 0);
}

void LuaInterpreter::Limit(const LuaLimits& limits) {
    const bool isFirst = !limits_;
    limits_ = std::make_unique<LuaLimits>(limits);
    // Later calls only replace the numbers. Doing the rest twice would put the counting functions
    // in front of themselves and make allocate call itself.
    if (!isFirst) return;
    // Compiled code does not count its steps: what is compiled already is thrown away.
    luaJIT_setmode(main_, 0, LUAJIT_MODE_ENGINE | LUAJIT_MODE_FLUSH);
    luaJIT_setmode(main_, 0, LUAJIT_MODE_ENGINE | LUAJIT_MODE_OFF);

    const auto putFirst = [this](const char* library, const char* name, lua_CFunction function) {
        lua_getglobal(main_, library);
        lua_getfield(main_, -1, name);
        lua_pushcclosure(main_, function, 1);
        lua_setfield(main_, -2, name);
        lua_pop(main_, 1);
    };
    // Replaced in the library table itself, so the views and calls such as text:find(...) reach
    // the counting functions too.
    for (const char* name : {"find", "match", "gmatch", "gsub"})
        putFirst("string", name, &HostCalls::first<HostCalls::stepsOfSearch>);
    putFirst("table", "sort", &HostCalls::first<HostCalls::stepsOfSort>);

    // Lua counts in units of 1024 bytes: 300 means 307200. What the interpreter already holds thus
    // counts towards the limit. The allocator is switched last, as it needs this sum and the
    // former allocator.
    memory_ = static_cast<std::size_t>(lua_gc(main_, LUA_GCCOUNT, 0)) * 1024;
    allocate_ = lua_getallocf(main_, &allocator_);
    lua_setallocf(main_, &HostCalls::allocate, this);
}

bool LuaInterpreter::take(double steps) {
    if (!limits_) return true;
    // The cost of a search can exceed what an int holds, so it is cut to the whole budget before
    // the conversion. This also keeps the subtraction from overflowing.
    stepsLeft_ -= static_cast<int>(std::min<double>(steps, limits_->Steps));
    stepsLeft_ = std::max(stepsLeft_, 0);
    // Reaching zero counts as failure: of 3000 steps the hook takes 1000 three times, and the
    // third time ends the script.
    return stepsLeft_ > 0;
}

// Leaves the new environment on the stack. What a script sets goes into this table; names it does
// not find there are looked up in the permitted globals.
void LuaInterpreter::PushEnvironment(lua_State* state) {
    lua_createtable(state, 0, 16);
    lua_pushvalue(state, -1);
    lua_setfield(state, -2, "_G");
    // Libraries are seen through empty tables, so that a script can change only its own view of them.
    for (const auto& [library, metatable] : views_) {
        if (*library) lua_newtable(state);
        lua_rawgeti(state, LUA_REGISTRYINDEX, metatable);
        lua_setmetatable(state, -2);
        if (*library) lua_setfield(state, -2, library);
    }
}

void LuaInterpreter::PushChunk(lua_State* state, std::string_view text, int environment) {
    auto known = chunks_.find(text);
    if (known != chunks_.end()) {
        lua_rawgeti(state, LUA_REGISTRYINDEX, known->second.Slot);
    } else {
        // The name "=script" makes positions read "script:12", and "t" admits source text only, no
        // precompiled code.
        if (luaL_loadbufferx(state, text.data(), text.size(), "=script", "t") != 0)
            throw LuaSyntaxError(std::string(textAt(state, -1)));
        // A full cache is dropped as a whole. The chunk just compiled is not in it yet and stays
        // on the stack.
        if (chunks_.size() >= maxChunks) {
            for (const auto& [_, chunk] : chunks_) luaL_unref(state, LUA_REGISTRYINDEX, chunk.Slot);
            chunks_.clear();
        }
        // luaL_ref removes what it stores, so it gets a copy and the caller keeps the function.
        lua_pushvalue(state, -1);
        known = chunks_.emplace(text, Chunk{luaL_ref(state, LUA_REGISTRYINDEX), findColonNames(text)}).first;
    }
    colonNames_.insert(known->second.ColonNames.begin(), known->second.ColonNames.end());
    // The cached function is shared between runs and so gets its environment anew each time. The
    // index must count from the bottom of the stack, because the function now lies on top.
    lua_pushvalue(state, environment);
    lua_setfenv(state, -2);
}

LuaValue LuaInterpreter::Call(lua_State* state, int arguments) {
    const Entry entry(*this);
    // The handler takes the place of the function, which moves up with its arguments. With a
    // function and 2 arguments at 1 to 3, that is 3 - 2 = 1. Handler and result are left on the
    // stack.
    const int handler = lua_gettop(state) - arguments;
    lua_pushcfunction(state, &HostCalls::handleFailure);
    lua_insert(state, handler);
    const int status = runScript([&] { return lua_pcall(state, arguments, 1, handler); });
    if (status != 0) throwError(state, status);
    return Read(state, -1);
}

LuaValue LuaInterpreter::Resume(lua_State* coroutine, lua_State* from, LuaArguments arguments) {
    if (coroutine == from) throw LuaRuntimeError("A coroutine cannot resume itself");
    const Entry entry(*this);
    lua_checkstack(coroutine, static_cast<int>(arguments.size()) + LUA_MINSTACK);
    for (const LuaValue& argument : arguments) Push(coroutine, argument);
    const int status = runScript([&] { return lua_resume(coroutine, static_cast<int>(arguments.size())); });
    if (status != 0 && status != LUA_YIELD) {
        // lua_resume takes no handler, but a failed coroutine keeps its functions on its stack, so
        // they can still be read afterwards.
        failedStack_ = readStack(coroutine, 0);
        throwError(coroutine, status);
    }
    // A yield and a normal end are treated alike: the first value counts and the others are
    // dropped. The stack must be empty afterwards, or the next resume would mix old values with
    // its arguments.
    const LuaValue result = lua_gettop(coroutine) > 0 ? Read(coroutine, 1) : LuaValue();
    lua_settop(coroutine, 0);
    return result;
}

void LuaInterpreter::throwError(lua_State* state, int status) {
    // Taken out in each case, so that a later error does not get the position of this one.
    std::vector<LuaStackEntry> stack = std::exchange(failedStack_, {});
    // With limits, allocate reports memory and steps running out in the same way, and only the
    // steps left tell them apart.
    if (status == LUA_ERRMEM) {
        if (!limits_) throw std::bad_alloc();
        LuaRuntimeError error(stepsLeft_ > 0 ? outOfMemory : outOfSteps);
        error.Locate(std::move(stack));
        throw error;
    }
    if (lua_isuserdata(state, -1)) {
        const std::exception_ptr error = HostCalls::hostValue(state, -1).Error;
        // An exception of the host leaves the script with its own type, even after the script
        // caught it and raised it again.
        if (error) std::rethrow_exception(error);
    }
    LuaRuntimeError error(Read(state, -1).Text());
    error.Locate(std::move(stack));
    throw error;
}

void LuaInterpreter::pushHostValue(lua_State* state, HostValue value, int metatable) {
    // The value is constructed before it gets its metatable, because from then on the garbage
    // collector may call destroy on it. Metatable 0 means the one of the object's class.
    auto* stored = new (lua_newuserdata(state, sizeof(HostValue))) HostValue(std::move(value));
    stored->Index = hostValues_.size();
    hostValues_.push_back(stored);
    if (metatable)
        lua_rawgeti(state, LUA_REGISTRYINDEX, metatable);
    else
        pushMetatable(state, *stored->Object.Type);
    lua_setmetatable(state, -2);
}

void LuaInterpreter::pushError(lua_State* state, std::exception_ptr error) {
    // The body may have failed with its stack nearly full.
    lua_checkstack(state, LUA_MINSTACK);
    pushHostValue(state, {.Error = std::move(error)}, errorMetatable_);
}

void LuaInterpreter::pushMetatable(lua_State* state, const LuaType& type) {
    // Made once for each class and interpreter. It holds bare pointers to the members, so these
    // must stay where they are as long as the interpreter lives.
    int& metatable = metatables_[&type];
    if (metatable) {
        lua_rawgeti(state, LUA_REGISTRYINDEX, metatable);
        return;
    }
    lua_newtable(state);
    lua_newtable(state);
    for (const LuaType* shown = &type; shown; shown = shown->Base)
        for (const LuaMember& member : shown->Members) {
            lua_pushlstring(state, member.Name.data(), member.Name.size());
            lua_pushvalue(state, -1);
            lua_rawget(state, -3);
            const bool isKnown = !lua_isnil(state, -1);
            lua_pop(state, 1);
            // Derived classes come first, so their members hide those of the bases. Of several
            // overloads only the first is stored, and chooseOverload finds the others by name.
            if (isKnown) {
                lua_pop(state, 1);
                continue;
            }
            lua_pushlightuserdata(state, const_cast<LuaMember*>(&member));
            lua_rawset(state, -3);
        }
    // Reading and writing share one table of names, so it is copied for the first closure and used
    // up by the second.
    lua_pushvalue(state, -1);
    lua_pushcclosure(state, &HostCalls::Shell<HostCalls::readMember>, 1);
    lua_setfield(state, -3, "__index");
    lua_pushcclosure(state, &HostCalls::Shell<HostCalls::writeMember>, 1);
    lua_setfield(state, -2, "__newindex");
    setField(state, "__eq", &HostCalls::Shell<HostCalls::compareObjects>);
    setField(state, "__gc", &HostCalls::destroy);
    setField(state, "__tostring", &HostCalls::Shell<HostCalls::describe>);
    lua_pushboolean(state, false);
    lua_setfield(state, -2, "__metatable");
    lua_pushvalue(state, -1);
    metatable = luaL_ref(state, LUA_REGISTRYINDEX);
}

void LuaInterpreter::Push(lua_State* state, const LuaValue& value) {
    lua_checkstack(state, LUA_MINSTACK);
    if (const auto* number = value.TryGet<double>()) return lua_pushnumber(state, *number);
    if (const auto* flag = value.TryGet<bool>()) return lua_pushboolean(state, *flag);
    if (const auto* text = value.TryGet<std::string>())
        return lua_pushlstring(state, text->data(), text->size());
    if (const auto* object = value.TryGet<LuaObject>()) return pushHostValue(state, {.Object = *object}, 0);
    if (const auto* function = value.TryGet<std::shared_ptr<const LuaCallable>>()) {
        // The script gets a real Lua function, which holds the host value as its upvalue and so
        // keeps it from being collected.
        pushHostValue(state, {.Function = *function}, functionMetatable_);
        return lua_pushcclosure(state, &HostCalls::Shell<HostCalls::callFunction>, 1);
    }
    if (const auto* list = value.TryGet<LuaValue::List>()) {
        lua_createtable(state, static_cast<int>(list->size()), 0);
        for (std::size_t i = 0; i < list->size(); ++i) {
            Push(state, (*list)[i]);
            // Lua counts from 1, so item 0 goes to index 1. An empty value in the list leaves a
            // gap in the table.
            lua_rawseti(state, -2, static_cast<int>(i) + 1);
        }
        return;
    }
    const LuaReference* reference = value.TryGet<LuaTable>();
    if (!reference) reference = value.TryGet<LuaFunction>();
    if (!reference) reference = value.TryGet<LuaCoroutine>();
    if (!reference) return lua_pushnil(state);
    // A slot is a number in one registry; in another interpreter it would name some other value.
    if (reference->slot_->Interpreter.get() != this)
        throw LuaConversionError("A " + value.Kind() + " of one script cannot be given to another");
    lua_rawgeti(state, LUA_REGISTRYINDEX, reference->slot_->Index);
}

// Copies simple values but only refers to tables, functions and coroutines, so changes by the
// script remain visible. The stack stays as it was. The interpreter must be owned by a shared_ptr,
// as those from Take are.
LuaValue LuaInterpreter::Read(lua_State* state, int index) {
    const auto refer = [&] {
        lua_pushvalue(state, index);
        return luaL_ref(state, LUA_REGISTRYINDEX);
    };
    switch (lua_type(state, index)) {
    case LUA_TBOOLEAN:
        return LuaValue(LuaValue::Data(lua_toboolean(state, index) != 0));
    case LUA_TNUMBER:
        return LuaValue(LuaValue::Data(lua_tonumber(state, index)));
    case LUA_TSTRING:
        return LuaValue(LuaValue::Data(std::string(textAt(state, index))));
    case LUA_TTABLE:
        return LuaValue(LuaValue::Data(LuaTable(shared_from_this(), refer())));
    case LUA_TFUNCTION:
        return LuaValue(LuaValue::Data(LuaFunction(shared_from_this(), refer())));
    case LUA_TTHREAD:
        return LuaValue(LuaValue::Data(LuaCoroutine(shared_from_this(), refer())));
    case LUA_TUSERDATA: {
        const HostValue& value = HostCalls::hostValue(state, index);
        // An error that the script caught and hands over arrives as its message.
        if (value.Error) return LuaValue(LuaValue::Data(zub::MessageOf(value.Error)));
        return LuaValue(LuaValue::Data(value.Object));
    }
    default:
        return LuaValue();
    }
}

} // namespace platform
