#pragma once

#include "foundation/ValueTypes.h"

#include <concepts>
#include <cstddef>
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace zub {

class Bindable;

// One member of a class that data can fill or read by name.
struct Member {
    // The member's own name, used in messages, JSON records and scripts.
    std::string_view Name;
    // How its values are read and written.
    const ValueType* Type = nullptr;
    // Where the member lives in an object; with Set, where a new value is put together.
    void* (*Address)(Bindable&) = nullptr;
    // The attribute that feeds it in XML, when that differs from Name.
    std::string_view XmlName = {};
    bool IsRequired = false;
    // For members that need more than a store: called with the new value once it is complete.
    void (*Set)(Bindable&, const void* value) = nullptr;
    // Gives the member of one object the value that another object of the same class has; null when there is
    // nothing to copy.
    void (*Copy)(Bindable& to, const Bindable& from) = nullptr;

    std::string_view AttributeName() const { return XmlName.empty() ? Name : XmlName; }
};

// The members of one class, and the table of its base class. Each class has one, written in its source file;
// it serves card definitions, scene files, JSON records and scripts alike.
struct MemberTable {
    std::string_view ClassName;
    const MemberTable* Base = nullptr;
    std::span<const Member> Members = {};

    // The member of that name, base classes included. Letter case is ignored, unless there is an exact match
    // too. Null when there is none.
    const Member* Find(std::string_view name) const;
};

// The base of every class whose members can be filled by name.
class Bindable {
public:
    virtual ~Bindable() = default;
    virtual const MemberTable& GetMembers() const = 0;
};

// Stores a text in the member of that name, converted to the member's type. Throws a KeyNotFoundError when
// the class has no such member, or the conversion's error.
void SetMember(Bindable& object, std::string_view name, std::string_view text);
void SetMember(Bindable& object, const Member& member, std::string_view text);
void SetMember(Bindable& object, const Member& member, const nlohmann::ordered_json& json);

// A JSON object fills the members that it names; it may be null, or wrapped in a text. What it does not
// mention, or no member claims, is left alone.
void ReadMembers(Bindable& object, const nlohmann::ordered_json& json);
// All members, those of base classes first.
void WriteMembers(const Bindable& object, nlohmann::ordered_json& json);

// Copies all members that can be copied, base classes included, between objects of one class.
void CopyMembers(Bindable& to, const Bindable& from);

// How one value is copied along with its object. Types that mean something else in the copy, such as
// references into the copied whole, have an overload of their own in their namespace.
template <class Value>
void CopyValue(Value& to, const Value& from) {
    to = from;
}

// Records: plain structures with members of their own, as members of others or in lists.
template <std::derived_from<Bindable> Record>
void CopyValue(Record& to, const Record& from) {
    to = from;
    CopyMembers(to, from);
}
template <std::derived_from<Bindable> Record>
void CopyValue(std::vector<Record>& to, const std::vector<Record>& from) {
    to = from;
    for (std::size_t i = 0; i < from.size(); ++i) CopyMembers(to[i], from[i]);
}

// The table row of a plain data member: `Field<&Buff::Offense>("Offense")`.
template <auto Pointer>
struct FieldOf;

template <class Class, class Value, Value Class::*Pointer>
struct FieldOf<Pointer> {
    static void* Address(Bindable& object) { return &(static_cast<Class&>(object).*Pointer); }
    static const ValueType& Type() { return TypeOf<Value>(); }
    static void Copy(Bindable& to, const Bindable& from) {
        CopyValue(static_cast<Class&>(to).*Pointer, static_cast<const Class&>(from).*Pointer);
    }
};

template <auto Pointer>
Member Field(std::string_view name, std::string_view xmlName = {}) {
    Member member{name, &FieldOf<Pointer>::Type(), &FieldOf<Pointer>::Address, xmlName};
    member.Copy = &FieldOf<Pointer>::Copy;
    return member;
}

namespace detail {

// Values that are written as JSON also where a plain text is asked for.
void ParseAsJson(const ValueType& type, void* value, std::string_view text);
std::string PrintAsJson(const ValueType& type, const void* value);

void ReadRecords(const nlohmann::ordered_json& json, const std::function<Bindable&()>& append);
void WriteRecords(nlohmann::ordered_json& json, std::size_t count,
                  const std::function<const Bindable&(std::size_t)>& at);

} // namespace detail

// Records within records, and lists of them, are values like any other: in JSON an object and a list of
// objects.
template <std::derived_from<Bindable> Record>
const ValueType& ValueTypeOf(Record*) {
    static const ValueType type{
        "record",
        [](void* record, std::string_view text) { detail::ParseAsJson(TypeOf<Record>(), record, text); },
        [](const void* record) { return detail::PrintAsJson(TypeOf<Record>(), record); },
        [](void* record, const nlohmann::ordered_json& json) {
            ReadMembers(*static_cast<Record*>(record), json);
        },
        [](const void* record, nlohmann::ordered_json& json) {
            WriteMembers(*static_cast<const Record*>(record), json);
        },
        [](void* record) -> Bindable& { return *static_cast<Record*>(record); }};
    return type;
}

template <std::derived_from<Bindable> Record>
const ValueType& ValueTypeOf(std::vector<Record>*) {
    using List = std::vector<Record>;
    static const ValueType type{
        "record list",
        [](void* list, std::string_view text) { detail::ParseAsJson(TypeOf<List>(), list, text); },
        [](const void* list) { return detail::PrintAsJson(TypeOf<List>(), list); },
        [](void* list, const nlohmann::ordered_json& json) {
            List records;
            detail::ReadRecords(json, [&]() -> Bindable& { return records.emplace_back(); });
            *static_cast<List*>(list) = std::move(records);
        },
        [](const void* list, nlohmann::ordered_json& json) {
            const List& records = *static_cast<const List*>(list);
            detail::WriteRecords(json, records.size(),
                                 [&](std::size_t i) -> const Bindable& { return records[i]; });
        },
        [](void* list) -> Bindable& { return static_cast<List*>(list)->emplace_back(); }};
    return type;
}

} // namespace zub
