/*
 * Moves values by name between objects and JSON or text, guided by the member table of each class.
 * A read finds the member, lets its value type convert into the address the member gives, then
 * calls the member's setter if it has one. A write walks the tables and asks each value type for
 * its JSON. Nested records come back into ReadMembers and WriteMembers through their value types.
 */
#include "foundation/Members.h"

#include "foundation/Errors.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"

#include <nlohmann/json.hpp>

namespace zub {

using Json = nlohmann::ordered_json;

const Member* MemberTable::Find(std::string_view name) const {
    const Member* similar = nullptr;
    for (const MemberTable* table = this; table; table = table->Base) {
        for (const Member& member : table->Members) {
            // An exact match returns at once, even from a base table, while the first near match
            // only waits. With `hp` in the class and `HP` in its base, asking for `HP` finds the
            // base's member.
            if (member.Name == name) return &member;
            if (!similar && EqualsIgnoreCase(member.Name, name)) similar = &member;
        }
    }
    return similar;
}

void SetMember(Bindable& object, std::string_view name, std::string_view text) {
    const Member* member = object.GetMembers().Find(name);
    if (!member) throw KeyNotFoundError("There is no member " + std::string(name));
    SetMember(object, *member, text);
}

void SetMember(Bindable& object, const Member& member, std::string_view text) {
    void* value = member.Address(object);
    member.Type->Parse(value, text);
    // Runs only once the conversion has succeeded: when Parse throws, the setter is never called
    // with a half-made value.
    if (member.Set) member.Set(object, value);
}

void SetMember(Bindable& object, const Member& member, const Json& json) {
    void* value = member.Address(object);
    member.Type->FromJson(value, json);
    if (member.Set) member.Set(object, value);
}

void ReadMembers(Bindable& object, const Json& json) {
    if (json.is_null()) return;
    if (json.is_string())
        return ReadMembers(object, ObjectExtensions::ParseJson(json.get_ref<const std::string&>()));
    if (!json.is_object()) throw FormatError("Expected an object, found " + std::string(json.type_name()));
    for (const auto& [name, value] : json.items()) {
        const Member* member = object.GetMembers().Find(name);
        if (!member) continue;
        // Members read before a failure keep their new values. An Error from a nested record gains
        // a name at each level, as in `Buff: Offense: ...`.
        try {
            SetMember(object, *member, value);
        } catch (const Error& error) {
            throw FormatError(name + ": " + error.Message(), std::current_exception());
        }
    }
}

namespace {

void writeTable(const MemberTable* table, Bindable& object, Json& json) {
    if (!table) return;
    writeTable(table->Base, object, json);
    for (const Member& member : table->Members)
        if (const void* value = member.Address(object))
            member.Type->ToJson(value, json[std::string(member.Name)]);
}

} // namespace

void WriteMembers(const Bindable& object, Json& json) {
    // Starting from an object makes a class without members print as `{}` and not as null.
    json = Json::object();
    // Addresses are asked of a changeable object, but only read here.
    writeTable(&object.GetMembers(), const_cast<Bindable&>(object), json);
}

namespace detail {

void ParseAsJson(const ValueType& type, void* value, std::string_view text) {
    type.FromJson(value, ObjectExtensions::ParseJson(text));
}

std::string PrintAsJson(const ValueType& type, const void* value) {
    Json json;
    type.ToJson(value, json);
    return ObjectExtensions::PrintJson(json);
}

void ReadRecords(const Json& json, const std::function<Bindable&()>& append) {
    if (!json.is_array() && !json.is_null())
        throw FormatError("Expected a list, found " + std::string(json.type_name()));
    // A null list adds nothing, but a null element still adds a record, left as append made it.
    // Each record is filled before the next append, which may move the earlier ones.
    for (const Json& record : json) ReadMembers(append(), record);
}

void WriteRecords(Json& json, std::size_t count, const std::function<const Bindable&(std::size_t)>& at) {
    json = Json::array();
    for (std::size_t i = 0; i < count; ++i) WriteMembers(at(i), json.emplace_back());
}

} // namespace detail

void CopyMembers(Bindable& to, const Bindable& from) {
    for (const MemberTable* table = &from.GetMembers(); table; table = table->Base)
        for (const Member& member : table->Members)
            if (member.Copy) member.Copy(to, from);
}

} // namespace zub
