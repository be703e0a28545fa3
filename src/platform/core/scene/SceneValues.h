#pragma once

#include "foundation/Members.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/Curve.h"
#include "platform/core/scene/Event.h"
#include "platform/core/scene/Geometry.h"
#include "platform/core/scene/Handle.h"

#include <string>
#include <string_view>
#include <vector>

// How scene files write the values that only scenes know, and how these are copied along with an object.
//
//     point, size       "10,20", "0,1.5,-3"            rotation   "0,90,0" (degrees)
//     colour            "1,0,0", "1,0,0,0.5", "#C9A227", "#C9A22780"
//     gradient          "0:#000000+1:#FFFFFF" (time:colour)
//     curve             "0:0+0.5:2+1:0" (time:value), with tangents "0:0:1:1", or "linear", "easeinout"
//     object, component "#Name" in the same file, or the path of a template; lists with commas between
//     event             "#Popup.Close", "#Popup.DoAction(ok)"; several with ";" between

namespace platform {

namespace detail {

// The object that a text in the scene file being read refers to. Throws a FormatError when there is none.
Handle<Object> Referenced(std::string_view text);
[[noreturn]] void ThrowNoSuchPart(std::string_view text, const std::type_info& type);
// What stands in the copy being made for a thing of the original; null for things outside of it.
HandleTarget* CounterpartOf(HandleId original);

zub::ValueType ReferenceType(void (*parse)(void* value, std::string_view text));

// Goes through the components of the object referred to until one is accepted.
void EachComponentOf(std::string_view text, const std::function<bool(HandleTarget&)>& accept);

template <class T>
Handle<T> ParseReference(std::string_view text) {
    if constexpr (std::same_as<T, Object>) {
        return Referenced(text);
    } else {
        T* found = nullptr;
        EachComponentOf(text,
                        [&found](HandleTarget& component) { return (found = dynamic_cast<T*>(&component)); });
        if (!found) ThrowNoSuchPart(text, typeid(T));
        return found;
    }
}

std::vector<std::string_view> SplitReferences(std::string_view text);

} // namespace detail

const zub::ValueType& ValueTypeOf(Vector2*);
const zub::ValueType& ValueTypeOf(Vector3*);
const zub::ValueType& ValueTypeOf(Vector4*);
const zub::ValueType& ValueTypeOf(Quaternion*);
const zub::ValueType& ValueTypeOf(Color*);
const zub::ValueType& ValueTypeOf(Gradient*);
const zub::ValueType& ValueTypeOf(Curve*);
const zub::ValueType& ValueTypeOf(std::vector<WiredCall>*);

template <class T>
const zub::ValueType& ValueTypeOf(Handle<T>*) {
    static const zub::ValueType type = detail::ReferenceType([](void* value, std::string_view text) {
        *static_cast<Handle<T>*>(value) = detail::ParseReference<T>(text);
    });
    return type;
}

template <class T>
const zub::ValueType& ValueTypeOf(std::vector<Handle<T>>*) {
    static const zub::ValueType type = detail::ReferenceType([](void* value, std::string_view text) {
        auto& list = *static_cast<std::vector<Handle<T>>*>(value);
        list.clear();
        for (std::string_view one : detail::SplitReferences(text))
            list.push_back(detail::ParseReference<T>(one));
    });
    return type;
}

namespace detail {

template <class T>
concept IsBasicValue =
    std::same_as<T, std::string> || std::same_as<T, bool> || std::same_as<T, int> || std::same_as<T, float>;

// Null unless scene files know the type.
template <class T>
const zub::ValueType* KnownTypeOf() {
    if constexpr (IsBasicValue<T> || requires(T * none) { ValueTypeOf(none); })
        return &zub::TypeOf<T>();
    else
        return nullptr;
}

} // namespace detail

template <class... Args>
const zub::ValueType& ValueTypeOf(Event<Args...>*) {
    static const zub::ValueType type = detail::ReferenceType([](void* value, std::string_view text) {
        std::vector<WiredCall>& calls = static_cast<Event<Args...>*>(value)->Wired;
        ValueTypeOf(static_cast<std::vector<WiredCall>*>(nullptr)).Parse(&calls, text);
        if constexpr (sizeof...(Args) == 1)
            for (WiredCall& call : calls)
                call.EventType = detail::KnownTypeOf<std::remove_cvref_t<Args>...>();
    });
    return type;
}

template <class T>
void CopyValue(Handle<T>& to, const Handle<T>& from) {
    HandleTarget* copy = detail::CounterpartOf(from.Id());
    to = copy ? Handle<T>(dynamic_cast<T*>(copy)) : from;
}

template <class T>
void CopyValue(std::vector<Handle<T>>& to, const std::vector<Handle<T>>& from) {
    to.resize(from.size());
    for (std::size_t i = 0; i < from.size(); ++i) CopyValue(to[i], from[i]);
}

template <class... Args>
void CopyValue(Event<Args...>& to, const Event<Args...>& from) {
    to.Wired = from.Wired;
    for (WiredCall& call : to.Wired) CopyValue(call.Target, Handle<Object>(call.Target));
}

} // namespace platform
