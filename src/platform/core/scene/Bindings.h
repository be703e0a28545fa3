#pragma once

#include "foundation/Members.h"
#include "platform/core/scene/SceneValues.h"

#include <functional>
#include <string_view>
#include <type_traits>
#include <utility>

// Rows of member tables for what is no plain data member: see Component.h for an example of a table.

namespace platform {

namespace detail {

template <class T>
struct SetterOf;

template <class Class, class Value>
struct SetterOf<void (Class::*)(Value)> {
    using Owner = Class;
    using Type = std::remove_cvref_t<Value>;
};

template <class Class>
struct SetterOf<void (Class::*)()> {
    using Owner = Class;
    using Type = void;
};

// Where a value is put together before a method gets it.
template <class Value>
Value& Scratch() {
    static Value value;
    return value;
}

// The type of operations without argument.
const zub::ValueType& NothingType();

} // namespace detail

// A value that is read and written through methods: `Property<&Label::Text, &Label::SetText>("text")`.
template <auto Getter, auto Setter>
zub::Member Property(std::string_view name, std::string_view xmlName = {}) {
    using Target = detail::SetterOf<decltype(Setter)>;
    using Owner = typename Target::Owner;
    using Value = typename Target::Type;
    zub::Member member{name, &zub::TypeOf<Value>(), nullptr, xmlName};
    member.Address = [](zub::Bindable& object) -> void* {
        detail::Scratch<Value>() = std::invoke(Getter, static_cast<Owner&>(object));
        return &detail::Scratch<Value>();
    };
    member.Set = [](zub::Bindable& object, const void* value) {
        Value copy = *static_cast<const Value*>(value);
        std::invoke(Setter, static_cast<Owner&>(object), std::move(copy));
    };
    member.Copy = [](zub::Bindable& to, const zub::Bindable& from) {
        using zub::CopyValue;
        Value copy{};
        CopyValue(copy, static_cast<const Value&>(std::invoke(Getter, static_cast<const Owner&>(from))));
        std::invoke(Setter, static_cast<Owner&>(to), std::move(copy));
    };
    return member;
}

// Something to do, for events that are wired in scene files: `Operation<&Popup::Close>("Close")`. It takes no
// argument, or one that can be written as text.
template <auto Method>
zub::Member Operation(std::string_view name) {
    using Target = detail::SetterOf<decltype(Method)>;
    using Owner = typename Target::Owner;
    zub::Member member{name};
    if constexpr (std::is_void_v<typename Target::Type>) {
        member.Type = &detail::NothingType();
        member.Address = [](zub::Bindable&) -> void* { return nullptr; };
        member.Set = [](zub::Bindable& object, const void*) {
            std::invoke(Method, static_cast<Owner&>(object));
        };
    } else {
        using Value = typename Target::Type;
        member.Type = &zub::TypeOf<Value>();
        member.Address = [](zub::Bindable&) -> void* { return &(detail::Scratch<Value>() = Value{}); };
        member.Set = [](zub::Bindable& object, const void* value) {
            Value copy = *static_cast<const Value*>(value);
            std::invoke(Method, static_cast<Owner&>(object), std::move(copy));
        };
    }
    return member;
}

// A member that copies of the object get in another way: from the part that it really belongs to.
inline zub::Member Uncopied(zub::Member member) {
    member.Copy = nullptr;
    return member;
}

// A member that every scene file must give.
inline zub::Member Required(zub::Member member) {
    member.IsRequired = true;
    return member;
}

} // namespace platform
