/*
 * Carries values between the program and scripts. References to tables, functions and coroutines
 * hold a registry index; their methods lock the interpreter, fetch the Lua value by that index and
 * work on its stack. The helpers in detail turn a LuaValue into numbers, lists and objects of a
 * wanted class. Bindable objects are shown to scripts through their member descriptions, with JSON
 * as the step between for members other than enumerations and records.
 */
#include "platform/core/LuaValue.h"

#include "foundation/Members.h"
#include "platform/core/LuaInterpreter.h"

#include <charconv>
#include <cmath>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace platform {

// All copies share this one Slot, and the last to go releases the index. Equality compares Slots,
// so two references made separately to the same Lua table are not equal.
LuaReference::LuaReference(std::shared_ptr<LuaInterpreter> interpreter, int slot)
    : slot_(new Slot{std::move(interpreter), slot}) {}

LuaValue LuaTable::Get(std::string_view key) const {
    LuaInterpreter::Lock lock(*slot_->Interpreter);
    lua_rawgeti(lock.State, LUA_REGISTRYINDEX, slot_->Index);
    lua_pushlstring(lock.State, key.data(), key.size());
    // The raw read replaces the key with its value and runs no metamethod, so no script code
    // starts here.
    lua_rawget(lock.State, -2);
    return slot_->Interpreter->Read(lock.State, -1);
}

std::vector<LuaValue> LuaTable::Items() const {
    LuaInterpreter::Lock lock(*slot_->Interpreter);
    lua_rawgeti(lock.State, LUA_REGISTRYINDEX, slot_->Index);
    std::vector<LuaValue> items;
    while (true) {
        // Lua counts from 1, so the next index is the number of items plus one. With 10, 20, nil,
        // 40 the result is 10 and 20.
        lua_rawgeti(lock.State, -1, static_cast<int>(items.size()) + 1);
        // Leaves the nil and the table on the stack; the lock's end removes them.
        if (lua_isnil(lock.State, -1)) return items;
        items.push_back(slot_->Interpreter->Read(lock.State, -1));
        lua_pop(lock.State, 1);
    }
}

LuaValue LuaFunction::Invoke(std::span<const LuaValue> arguments) const {
    // Keeps the interpreter until the lock is gone, should the call drop this function.
    const std::shared_ptr<Slot> slot = slot_;
    LuaInterpreter::Lock lock(*slot->Interpreter);
    // Lua promises only LUA_MINSTACK free places, and a long argument list could need more.
    lua_checkstack(lock.State, static_cast<int>(arguments.size()) + LUA_MINSTACK);
    lua_rawgeti(lock.State, LUA_REGISTRYINDEX, slot->Index);
    for (const LuaValue& argument : arguments) slot->Interpreter->Push(lock.State, argument);
    return slot->Interpreter->Call(lock.State, static_cast<int>(arguments.size()));
}

LuaValue LuaCoroutine::Resume(std::span<const LuaValue> arguments) const {
    // Declared before the lock and so destroyed after it: the mutex still exists when the guard
    // lets go, even if the script drops this coroutine meanwhile.
    const std::shared_ptr<Slot> slot = slot_;
    LuaInterpreter::Lock lock(*slot->Interpreter);
    lua_rawgeti(lock.State, LUA_REGISTRYINDEX, slot->Index);
    return slot->Interpreter->Resume(lua_tothread(lock.State, -1), lock.State, arguments);
}

// A yielded coroutine can go on, and one that stopped with an error cannot. Status 0 stands for
// both a fresh and an ended one, and the stack tells them apart: it is empty only if the last
// results have been taken off.
bool LuaCoroutine::IsFinished() const {
    LuaInterpreter::Lock lock(*slot_->Interpreter);
    lua_rawgeti(lock.State, LUA_REGISTRYINDEX, slot_->Index);
    lua_State* coroutine = lua_tothread(lock.State, -1);
    const int status = lua_status(coroutine);
    // Before its first stretch a coroutine holds its function.
    return status != LUA_YIELD && (status != 0 || lua_gettop(coroutine) == 0);
}

// Unlike in C++, 0 and an empty text are true.
bool LuaValue::IsTrue() const {
    const bool* flag = TryGet<bool>();
    return flag ? *flag : !IsNil();
}

std::string LuaValue::Text() const {
    if (const auto* text = TryGet<std::string>()) return *text;
    // Fourteen digits hide rounding noise: 3.0 gives "3", and 0.1 + 0.2 gives "0.3".
    if (const auto* number = TryGet<double>()) return fmt::format("{:.14g}", *number);
    if (const auto* flag = TryGet<bool>()) return *flag ? "true" : "false";
    return Kind();
}

std::string LuaValue::Kind() const {
    if (const auto* object = TryGet<LuaObject>()) return object->Type ? object->Type->Name : "function";
    // In the order of the alternatives in LuaValue::Data; a change there must be made here too.
    constexpr const char* kinds[] = {"nil",   "flag",     "number",    "text",  "object",
                                     "table", "function", "coroutine", "table", "function"};
    return kinds[data_.index()];
}

namespace detail {

namespace {

// Finds the way between two classes up or down the tables of their bases.
void* cast(void* object, const LuaType* from, const LuaType* to) {
    // The pointer moves to the base before the type does, since ToBase belongs to the class being
    // left. A class without a base ends the walk with null.
    for (void* shown = object; from; shown = from->Base ? from->ToBase(shown) : nullptr, from = from->Base)
        if (from == to) return shown;
    return nullptr;
}

// Tries the way up first. Otherwise it reaches the base of the wanted class by the same means and
// takes one step down from there. With C derived from B and B from A, an object held as A becomes
// a C through A, then B, then C. A null on the way stays null.
void* castDown(void* object, const LuaType* from, const LuaType* to) {
    if (void* found = cast(object, from, to)) return found;
    if (!to->Base) return nullptr;
    void* base = castDown(object, from, to->Base);
    return base ? to->FromBase(base) : nullptr;
}

} // namespace

void* castObject(const LuaObject& object, const LuaType& type, bool toChange) {
    if (!object.Pointer.get() || (toChange && object.IsConst)) return nullptr;
    return castDown(object.Pointer.get(), object.Type, &type);
}

void failConversion(const LuaValue& value, const std::string& wanted) {
    throw LuaConversionError("Cannot convert " + value.Kind() + " to " + wanted);
}

// Loose matching takes a text only if all of it is a number: "3" gives 3, while "3x", " 3" and an
// empty text give nothing, as from_chars skips no leading spaces.
std::optional<double> readNumber(const LuaValue& value, LuaMatch match) {
    if (const auto* number = value.TryGet<double>()) return *number;
    const auto* text = value.TryGet<std::string>();
    if (!text || match == LuaMatch::Exact) return std::nullopt;
    double number = 0;
    const char* end = text->data() + text->size();
    const auto [stop, error] = std::from_chars(text->data(), end, number);
    if (error != std::errc() || stop != end) return std::nullopt;
    return number;
}

// Converting NaN or a double out of range to an integer is undefined in C++, hence the checks. The
// limit lies just below 2^63, about 9.22e18. The fraction is cut towards zero: -2.9 gives -2.
std::int64_t cutToInteger(double number) {
    constexpr double limit = 9.2e18;
    if (std::isnan(number)) return 0;
    return static_cast<std::int64_t>(std::clamp(number, -limit, limit));
}

// The value must have passed isList, since anything that is not a List is taken for a table here.
std::vector<LuaValue> listItems(const LuaValue& value) {
    if (const auto* list = value.TryGet<LuaValue::List>()) return *list;
    return value.TryGet<LuaTable>()->Items();
}

bool isList(const LuaValue& value) {
    return value.TryGet<LuaTable>() || value.TryGet<LuaValue::List>();
}

} // namespace detail

namespace {

LuaValue fromJson(const nlohmann::ordered_json& json) {
    if (json.is_boolean()) return ToLua(json.get<bool>());
    if (json.is_number()) return ToLua(json.get<double>());
    if (json.is_string()) return ToLua(json.get<std::string>());
    if (json.is_null()) return LuaValue();
    // An object reaches the script as its JSON text, not as a table.
    if (!json.is_array()) return ToLua(json.dump());
    LuaValue::List list;
    for (const auto& item : json) list.push_back(fromJson(item));
    return LuaValue(LuaValue::Data(std::move(list)));
}

nlohmann::ordered_json toJson(const LuaValue& value) {
    if (const auto* flag = value.TryGet<bool>()) return *flag;
    if (const auto* text = value.TryGet<std::string>()) return *text;
    if (const auto* number = value.TryGet<double>()) {
        // Whole numbers go out as integers, so 3.0 is written as 3. Below 9e15, just under 2^53, a
        // double holds every whole number exactly; larger ones, infinity and NaN stay doubles.
        const bool isWhole = std::trunc(*number) == *number && std::abs(*number) < 9e15;
        return isWhole ? nlohmann::ordered_json(static_cast<std::int64_t>(*number))
                       : nlohmann::ordered_json(*number);
    }
    // Nil, objects, functions and coroutines become null. Of a table only the entries from 1 up to
    // the first gap are written, so one with nothing but named keys gives an empty array.
    if (!detail::isList(value)) return nullptr;
    nlohmann::ordered_json list = nlohmann::ordered_json::array();
    for (const LuaValue& item : detail::listItems(value)) list.push_back(toJson(item));
    return list;
}

bool readBoundMember(const std::shared_ptr<void>& object, std::string_view name, LuaValue& value) {
    // The shared pointer must have been made from a Bindable pointer, because a cast from void
    // adjusts nothing.
    auto& bindable = *static_cast<zub::Bindable*>(object.get());
    const zub::Member* member = bindable.GetMembers().Find(name);
    // False means that there is no such member to read, and leaves value as it was.
    if (!member || !member->Address) return false;
    void* address = member->Address(bindable);
    if (member->Type->Name == "enum") {
        // Scripts compare enumerations as numbers, as the tables of their names hold them.
        value = ToLua(*static_cast<const int*>(address));
        return true;
    }
    if (member->Type->Name == "record") {
        // Lives as long as the object that holds it.
        value = ToLua(std::shared_ptr<zub::Bindable>(object, &member->Type->NextRecord(address)));
        return true;
    }
    // What comes from here is a copy: a script that changes a list it has read does not change the
    // member.
    nlohmann::ordered_json json;
    member->Type->ToJson(address, json);
    value = fromJson(json);
    return true;
}

bool writeBoundMember(void* object, std::string_view name, const LuaValue& value) {
    auto& bindable = *static_cast<zub::Bindable*>(object);
    const zub::Member* member = bindable.GetMembers().Find(name);
    if (!member || !member->Address) return false;
    zub::SetMember(bindable, *member, toJson(value));
    return true;
}

} // namespace

} // namespace platform

namespace zub {

const platform::LuaClass<Bindable>& LuaTypeOf(const Bindable*) {
    // Built once and returned by reference, since cast tells classes apart by the addresses of
    // their descriptions.
    static const platform::LuaClass<Bindable> type = [] {
        platform::LuaClass<Bindable> shown{"object", {}};
        shown.ReadOther = &platform::readBoundMember;
        shown.WriteOther = &platform::writeBoundMember;
        return shown;
    }();
    return type;
}

} // namespace zub
