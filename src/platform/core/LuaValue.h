#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace platform {

class LuaInterpreter;
class LuaValue;
struct LuaType;

// An object of the program in the hands of a script, with the description of its class.
struct LuaObject {
    const LuaType* Type = nullptr;
    std::shared_ptr<void> Pointer;
    bool IsConst = false;
};

// Something that lives inside an interpreter. The reference keeps it and the interpreter alive, and may be
// used and dropped on any thread: calls into one interpreter wait for each other.
class LuaReference {
public:
    LuaReference(std::shared_ptr<LuaInterpreter> interpreter, int slot);
    bool operator==(const LuaReference&) const = default;

protected:
    struct Slot;
    std::shared_ptr<Slot> slot_;
    friend class LuaInterpreter;
};

class LuaTable : public LuaReference {
public:
    using LuaReference::LuaReference;
    // Nil when the table has no such entry.
    LuaValue Get(std::string_view key) const;
    // The entries 1, 2, 3 ... up to the first missing one.
    std::vector<LuaValue> Items() const;
};

// A function of a script. It stays callable as long as somebody holds it.
class LuaFunction : public LuaReference {
public:
    using LuaReference::LuaReference;
    // Calls it with any values that scripts understand. Include LuaBinding.h to use this.
    template <class... Arguments>
    LuaValue operator()(Arguments&&... arguments) const;
    LuaValue Invoke(std::span<const LuaValue> arguments) const;
};

// A coroutine that a script has handed to the host, which decides when it goes on.
class LuaCoroutine : public LuaReference {
public:
    using LuaReference::LuaReference;
    // Runs it up to its next yield or its end and returns the first value that it gives there.
    LuaValue Resume(std::span<const LuaValue> arguments = {}) const;
    bool IsFinished() const;
};

using LuaArguments = std::span<const LuaValue>;

// Exact: the values are of the declared kinds. Loose: they can be turned into them ("3" into 3), and surplus
// arguments are dropped.
enum class LuaMatch { Exact, Loose };

// A function of the program as scripts call it.
struct LuaCallable {
    bool (*Accepts)(LuaArguments arguments, LuaMatch match) = nullptr;
    std::function<LuaValue(LuaArguments arguments)> Call;
};

// Any value that travels between the program and a script. A missing value is nil.
class LuaValue {
public:
    using List = std::vector<LuaValue>;
    using Data = std::variant<std::monostate, bool, double, std::string, LuaObject, LuaTable, LuaFunction,
                              LuaCoroutine, List, std::shared_ptr<const LuaCallable>>;

    LuaValue() = default;
    explicit LuaValue(Data data) : data_(std::move(data)) {}

    bool IsNil() const { return data_.index() == 0; }
    // As scripts test values: only nil and false are untrue.
    bool IsTrue() const;
    // "3", "true", "nil"; the class name of an object.
    std::string Text() const;
    // "number", "text", "table" or the class name, for messages.
    std::string Kind() const;

    // The value as a T of the program; a LuaConversionError when it is none. Include LuaBinding.h to use
    // this.
    template <class T>
    T As() const;
    template <class T>
    const T* TryGet() const {
        return std::get_if<T>(&data_);
    }
    const Data& Get() const { return data_; }

private:
    Data data_;
};

} // namespace platform
