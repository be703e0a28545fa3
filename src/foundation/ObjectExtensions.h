#pragma once

#include "foundation/Errors.h"
#include "foundation/Members.h"

#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

// Records as JSON texts, and objects made by the name of their class.
namespace zub::ObjectExtensions {

// The document of a JSON text, members in their order, a later duplicate winning. Throws a FormatError.
nlohmann::ordered_json ParseJson(std::string_view text);
// Compact, on one line. Never fails: damaged texts are mended.
std::string PrintJson(const nlohmann::ordered_json& json);
// Indented by two blanks.
std::string PrettyJson(const nlohmann::ordered_json& json);
std::string Indent(std::string_view json);
// The member of this name in any letter case; an exact match goes first. Null when there is none, or when
// this is no object.
const nlohmann::ordered_json* FindMember(const nlohmann::ordered_json& object, std::string_view name);

// Records with a member table, and all values that such a table may hold.
template <class T>
std::string SerializeJson(const T& source) {
    return detail::PrintAsJson(TypeOf<T>(), &source);
}
template <class T>
std::string ToPrettyJson(const T& source) {
    return Indent(SerializeJson(source));
}
template <class T>
T DeSerializeJson(std::string_view json) {
    T value{};
    detail::ParseAsJson(TypeOf<T>(), &value, json);
    return value;
}

using Factory = std::unique_ptr<Bindable> (*)();
// Makes a class known by its full name, namespace included. Call it from a list of classes at the start.
void RegisterClass(std::string_view typeName, Factory make);
bool TypeExists(std::string_view typeName);
// Throws an ArgumentError for an unknown name.
std::unique_ptr<Bindable> CreateFromString(std::string_view typeName);
// Throws a CastError when the class is no T.
template <class T>
std::unique_ptr<T> CreateFromString(std::string_view typeName) {
    std::unique_ptr<Bindable> object = CreateFromString(typeName);
    if (!dynamic_cast<T*>(object.get())) throw CastError(std::string(typeName) + " is of another kind");
    return std::unique_ptr<T>(dynamic_cast<T*>(object.release()));
}

// The value of a name in any letter case. Throws a FormatError.
template <class Enum>
Enum ToEnum(std::string_view text) {
    return static_cast<Enum>(ParseEnumIgnoreCase(NamesOf(Enum{}), text));
}

} // namespace zub::ObjectExtensions
