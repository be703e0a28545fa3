#pragma once

#include "foundation/ValueTypes.h"

#include <span>
#include <string_view>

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

    // The member of that name, base classes included; letter case is ignored. Null when there is none.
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

// Copies all members that can be copied, base classes included, between objects of one class.
void CopyMembers(Bindable& to, const Bindable& from);

// How one value is copied along with its object. Types that mean something else in the copy, such as references
// into the copied whole, have an overload of their own in their namespace.
template <class Value>
void CopyValue(Value& to, const Value& from) {
    to = from;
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

} // namespace zub
