#pragma once

#include "platform/core/LuaErrors.h"
#include "platform/core/LuaValue.h"

#include <cstdint>
#include <optional>
#include <type_traits>
#include <utility>

// How classes and functions of the program are shown to scripts. Only source files that do so include this.
//
// A class is shown through a function beside it, found by its argument, that returns the table of its
// members:
//
//     const platform::LuaClass<ScriptCard>& LuaTypeOf(const ScriptCard*) {
//         static const platform::LuaClass<ScriptCard> type{"ScriptCard", {
//             platform::LuaProperty("Name", &ScriptCard::Name),              // computed at each read
//             platform::LuaField("cardId", &ScriptCard::cardId),             // a data member, also writable
//             platform::LuaMethod("HasProperty", &ScriptCard::HasProperty),  // repeat a name to overload it
//         }};
//         return type;
//     }
//
// Derived classes without a table of their own show that of their base. A zub::Bindable without any shows its
// bound members. Objects go to scripts by value (a copy), as a shared_ptr, or through std::ref, which is
// valid only as long as the script runs.

namespace zub {
class Bindable;
}

namespace platform {

// For host functions whose work grows with what they are given: how many items they go through. Throws a
// LuaRuntimeError when that is more than the script that has called may still do (LuaLimits).
void LuaWork(std::size_t items);

struct LuaMember {
    std::string_view Name;
    std::function<LuaValue(const LuaObject&)> Read;
    std::function<void(const LuaObject&, const LuaValue&)> Write;
    // Methods take the object as their first argument.
    LuaCallable Method;
    // Belongs to the class: takes no object.
    LuaCallable Function;
};

struct LuaType {
    std::string Name;
    std::vector<LuaMember> Members;
    const LuaType* Base = nullptr;
    void* (*ToBase)(void*) = nullptr;
    // Null when the object is of another class.
    void* (*FromBase)(void*) = nullptr;
    // For members that no table here lists; return false when there is no such member either.
    bool (*ReadOther)(const std::shared_ptr<void>& object, std::string_view name, LuaValue& value) = nullptr;
    bool (*WriteOther)(void* object, std::string_view name, const LuaValue& value) = nullptr;
};

template <class T>
struct LuaClass : LuaType {
    using Class = T;
    LuaClass(std::string name, std::vector<LuaMember> members)
        : LuaType{std::move(name), std::move(members)} {}

    // For a class whose base has a table of its own: scripts see the members of both.
    template <class BaseClass>
    LuaClass(std::string name, const LuaClass<BaseClass>& base, std::vector<LuaMember> members)
        : LuaClass(std::move(name), std::move(members)) {
        Base = &base;
        ToBase = [](void* object) -> void* { return static_cast<BaseClass*>(static_cast<T*>(object)); };
        FromBase = [](void* object) -> void* { return dynamic_cast<T*>(static_cast<BaseClass*>(object)); };
    }
};

} // namespace platform

namespace zub {
const platform::LuaClass<Bindable>& LuaTypeOf(const Bindable*);
}

namespace platform {

// The remaining arguments of a call, any number of them. Only as the last parameter.
template <class T>
struct LuaRest : std::vector<T> {};

namespace detail {

template <class T>
concept Shown = std::is_class_v<T> && requires(const T* object) {
    LuaTypeOf(object);
};

template <Shown T>
using ShownAs = typename std::remove_cvref_t<decltype(LuaTypeOf(static_cast<const T*>(nullptr)))>::Class;

template <class T, template <class...> class Template>
inline constexpr bool isOf = false;
template <class... Arguments, template <class...> class Template>
inline constexpr bool isOf<Template<Arguments...>, Template> = true;

template <class T>
concept Text = std::is_convertible_v<const T&, std::string_view>;
template <class T>
concept Number = std::is_arithmetic_v<T> || std::is_enum_v<T>;
template <class T>
concept Listed = !Text<T> && requires(const T& list) {
    list.begin(), list.end();
};

// The object as one of the class `type`; null when it is of another class or may not be changed.
void* castObject(const LuaObject& object, const LuaType& type, bool toChange);
[[noreturn]] void failConversion(const LuaValue& value, const std::string& wanted);
std::optional<double> readNumber(const LuaValue& value, LuaMatch match);
std::int64_t cutToInteger(double number);
std::vector<LuaValue> listItems(const LuaValue& value);
bool isList(const LuaValue& value);

template <class T>
T* findObject(const LuaValue& value) {
    using Plain = std::remove_const_t<T>;
    const LuaObject* object = value.TryGet<LuaObject>();
    if (!object) return nullptr;
    const LuaType& type = LuaTypeOf(static_cast<const Plain*>(nullptr));
    auto* found = static_cast<ShownAs<Plain>*>(castObject(*object, type, !std::is_const_v<T>));
    if constexpr (std::is_same_v<ShownAs<Plain>, Plain>)
        return found;
    else
        return dynamic_cast<T*>(found);
}

template <class T>
bool accepts(const LuaValue& value, LuaMatch match) {
    using Plain = std::remove_cvref_t<T>;
    if constexpr (std::is_same_v<Plain, LuaValue>)
        return true;
    else if constexpr (std::is_same_v<Plain, bool>)
        return match == LuaMatch::Loose || value.TryGet<bool>();
    else if constexpr (Number<Plain>)
        return readNumber(value, match).has_value();
    else if constexpr (Text<Plain>)
        return value.TryGet<std::string>() || (match == LuaMatch::Loose && value.TryGet<double>());
    else if constexpr (isOf<Plain, std::optional>)
        return value.IsNil() || accepts<typename Plain::value_type>(value, match);
    else if constexpr (isOf<Plain, std::shared_ptr>)
        return value.IsNil() || findObject<typename Plain::element_type>(value);
    else if constexpr (std::is_pointer_v<Plain>)
        return value.IsNil() || findObject<std::remove_pointer_t<Plain>>(value);
    else if constexpr (isOf<Plain, std::function>)
        return value.TryGet<LuaFunction>();
    else if constexpr (isOf<Plain, std::vector>)
        return isList(value);
    else if constexpr (Shown<Plain>)
        return findObject<std::remove_reference_t<std::conditional_t<std::is_reference_v<T>, T, const T>>>(
            value);
    else
        return value.TryGet<Plain>();
}

template <class Result, class... Parameters>
std::function<Result(Parameters...)> asFunction(LuaFunction function, std::function<Result(Parameters...)>*) {
    return [function = std::move(function)](Parameters... parameters) -> Result {
        if constexpr (std::is_void_v<Result>)
            function(parameters...);
        else
            return function(parameters...).template As<Result>();
    };
}

// The value as a parameter of type T: a reference to a shown object, else a new value.
template <class T>
auto convert(const LuaValue& value)
    -> std::conditional_t<std::is_lvalue_reference_v<T> && Shown<std::remove_cvref_t<T>>, T,
                          std::remove_cvref_t<T>> {
    using Plain = std::remove_cvref_t<T>;
    if (!accepts<T>(value, LuaMatch::Loose)) {
        if constexpr (Shown<Plain>)
            failConversion(value, LuaTypeOf(static_cast<const Plain*>(nullptr)).Name);
        else if constexpr (isOf<Plain, std::shared_ptr>)
            failConversion(value, LuaTypeOf(static_cast<const typename Plain::element_type*>(nullptr)).Name);
        else
            failConversion(value, Number<Plain> ? "number" : Text<Plain> ? "text" : "value of another kind");
    }
    if constexpr (std::is_same_v<Plain, LuaValue>)
        return value;
    else if constexpr (std::is_same_v<Plain, bool>)
        return value.IsTrue();
    else if constexpr (std::is_floating_point_v<Plain>)
        return static_cast<Plain>(*readNumber(value, LuaMatch::Loose));
    else if constexpr (Number<Plain>)
        return static_cast<Plain>(cutToInteger(*readNumber(value, LuaMatch::Loose)));
    else if constexpr (std::is_same_v<Plain, std::string_view>)
        return *value.TryGet<std::string>();
    else if constexpr (Text<Plain>)
        return value.Text();
    else if constexpr (isOf<Plain, std::optional>)
        return value.IsNil() ? Plain() : Plain(convert<typename Plain::value_type>(value));
    else if constexpr (isOf<Plain, std::shared_ptr>)
        return value.IsNil() ? nullptr
                             : Plain(value.TryGet<LuaObject>()->Pointer,
                                     findObject<typename Plain::element_type>(value));
    else if constexpr (std::is_pointer_v<Plain>)
        return value.IsNil() ? nullptr : findObject<std::remove_pointer_t<Plain>>(value);
    else if constexpr (isOf<Plain, std::function>)
        return asFunction(*value.TryGet<LuaFunction>(), static_cast<Plain*>(nullptr));
    else if constexpr (isOf<Plain, std::vector>) {
        Plain items;
        for (const LuaValue& item : listItems(value))
            items.push_back(convert<typename Plain::value_type>(item));
        return items;
    } else if constexpr (Shown<Plain> && std::is_lvalue_reference_v<T>)
        return *findObject<std::remove_reference_t<T>>(value);
    else if constexpr (Shown<Plain>)
        return *findObject<const Plain>(value);
    else
        return *value.TryGet<Plain>();
}

template <class T>
auto argument(LuaArguments arguments, std::size_t index) -> decltype(convert<T>(LuaValue())) {
    using Plain = std::remove_cvref_t<T>;
    static const LuaValue nil;
    if constexpr (isOf<Plain, LuaRest>) {
        Plain rest;
        for (; index < arguments.size(); ++index)
            rest.push_back(convert<typename Plain::value_type>(arguments[index]));
        return rest;
    } else
        return convert<T>(index < arguments.size() ? arguments[index] : nil);
}

template <class T>
bool acceptsArgument(LuaArguments arguments, std::size_t& index, LuaMatch match) {
    using Plain = std::remove_cvref_t<T>;
    static const LuaValue nil;
    if constexpr (isOf<Plain, LuaRest>) {
        while (index < arguments.size())
            if (!accepts<typename Plain::value_type>(arguments[index++], match)) return false;
        return true;
    } else {
        const LuaValue& value = index < arguments.size() ? arguments[index] : nil;
        // A parameter may be left out only in a loose match, so that overloads go by number first.
        if (match == LuaMatch::Exact && index >= arguments.size()) return false;
        ++index;
        return accepts<T>(value, match);
    }
}

} // namespace detail

template <class T>
LuaValue ToLua(T&& value);

template <class Result, class... Parameters>
LuaCallable MakeLuaCallable(std::function<Result(Parameters...)> function) {
    return {[](LuaArguments arguments, LuaMatch match) {
                std::size_t index = 0;
                return (detail::acceptsArgument<Parameters>(arguments, index, match) && ...) &&
                       (match == LuaMatch::Loose || index == arguments.size());
            },
            [function = std::move(function)](LuaArguments arguments) {
                return [&]<std::size_t... Index>(std::index_sequence<Index...>) {
                    if constexpr (std::is_void_v<Result>) {
                        function(detail::argument<Parameters>(arguments, Index)...);
                        return LuaValue();
                    } else
                        return ToLua(function(detail::argument<Parameters>(arguments, Index)...));
                }
                (std::index_sequence_for<Parameters...>());
            }};
}

template <class Class, class Result, class... Parameters>
LuaCallable MakeLuaCallable(Result (Class::*method)(Parameters...) const) {
    return MakeLuaCallable(std::function<Result(const Class&, Parameters...)>(method));
}

template <class Class, class Result, class... Parameters>
LuaCallable MakeLuaCallable(Result (Class::*method)(Parameters...)) {
    return MakeLuaCallable(std::function<Result(Class&, Parameters...)>(method));
}

template <class Function>
LuaCallable MakeLuaCallable(Function function) {
    return MakeLuaCallable(std::function(std::move(function)));
}

// A value that scripts only read: a method without arguments, or a function of the object.
template <class Getter>
LuaMember LuaProperty(std::string_view name, Getter getter) {
    LuaCallable callable = MakeLuaCallable(getter);
    return {name,
            [call = std::move(callable.Call)](const LuaObject& object) {
                const LuaValue self{LuaValue::Data(object)};
                return call(LuaArguments(&self, 1));
            },
            {},
            {},
            {}};
}

// A data member that scripts read and write.
template <class Class, class Value>
LuaMember LuaField(std::string_view name, Value Class::*member) {
    return {name,
            [member](const LuaObject& object) {
                return ToLua(detail::convert<const Class&>(LuaValue(LuaValue::Data(object))).*member);
            },
            [member](const LuaObject& object, const LuaValue& value) {
                detail::convert<Class&>(LuaValue(LuaValue::Data(object))).*member =
                    detail::convert<Value>(value);
            },
            {},
            {}};
}

// A method, or a function whose first parameter is the object. Scripts call it with "." or ":".
template <class Method>
LuaMember LuaMethod(std::string_view name, Method method) {
    return {name, {}, {}, MakeLuaCallable(method), {}};
}

// A function that belongs to the class and not to one object.
template <class Function>
LuaMember LuaStatic(std::string_view name, Function function) {
    return {name, {}, {}, {}, MakeLuaCallable(function)};
}

template <class T>
LuaValue ToLua(T&& value) {
    using Plain = std::remove_cvref_t<T>;
    if constexpr (std::is_same_v<Plain, LuaValue>)
        return std::forward<T>(value);
    else if constexpr (std::is_same_v<Plain, std::nullptr_t>)
        return LuaValue();
    else if constexpr (std::is_same_v<Plain, bool>)
        return LuaValue(LuaValue::Data(static_cast<bool>(value)));
    else if constexpr (detail::Number<Plain>)
        return LuaValue(LuaValue::Data(static_cast<double>(value)));
    else if constexpr (detail::Text<Plain>)
        return LuaValue(LuaValue::Data(std::string(std::string_view(value))));
    else if constexpr (detail::isOf<Plain, std::optional>)
        return value ? ToLua(*value) : LuaValue();
    else if constexpr (detail::isOf<Plain, std::shared_ptr>) {
        using Class = std::remove_const_t<typename Plain::element_type>;
        if (!value) return LuaValue();
        std::shared_ptr<detail::ShownAs<Class>> shown = std::const_pointer_cast<Class>(value);
        return LuaValue(
            LuaValue::Data(LuaObject{&LuaTypeOf(static_cast<const Class*>(nullptr)), std::move(shown),
                                     std::is_const_v<typename Plain::element_type>}));
    } else if constexpr (detail::isOf<Plain, std::reference_wrapper>)
        return ToLua(std::shared_ptr<typename Plain::type>(std::shared_ptr<void>(), &value.get()));
    else if constexpr (std::is_constructible_v<LuaValue::Data, const Plain&> && !detail::Listed<Plain>)
        return LuaValue(LuaValue::Data(value));
    else if constexpr (detail::Shown<Plain>)
        return ToLua(std::make_shared<Plain>(std::forward<T>(value)));
    else if constexpr (detail::Listed<Plain>) {
        LuaValue::List list;
        for (const auto& item : value) list.push_back(ToLua(item));
        return LuaValue(LuaValue::Data(std::move(list)));
    } else
        return LuaValue(LuaValue::Data(std::make_shared<const LuaCallable>(MakeLuaCallable(value))));
}

template <class T>
T LuaValue::As() const {
    return detail::convert<T>(*this);
}

template <class... Arguments>
LuaValue LuaFunction::operator()(Arguments&&... arguments) const {
    if constexpr (sizeof...(Arguments) == 0)
        return Invoke({});
    else {
        const LuaValue values[] = {ToLua(std::forward<Arguments>(arguments))...};
        return Invoke(values);
    }
}

} // namespace platform
