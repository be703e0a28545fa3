#pragma once

#include <cstdint>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace zub {

class Bindable;

// How the values of one C++ type are read from text and JSON and written back, without the caller knowing the
// type. Values are passed by address.
struct ValueType {
    std::string_view Name;
    // Reads the text form used in XML attributes; throws a FormatError.
    void (*Parse)(void* value, std::string_view text);
    std::string (*Print)(const void* value);
    void (*FromJson)(void* value, const nlohmann::ordered_json& json);
    void (*ToJson)(const void* value, nlohmann::ordered_json& json);
    // Only for records and lists of records: the record to fill next.
    Bindable& (*NextRecord)(void* value) = nullptr;
};

// One name of an enumeration.
struct EnumName {
    std::string_view Name;
    int Value;
};

// The names of an enumeration in the order of their values. Every enumeration that data can mention has a
// function `std::span<const EnumName> NamesOf(TheEnum)` beside it, found through its argument.
using EnumNames = std::span<const EnumName>;

// The name of a value; its decimal number when it has none.
std::string EnumText(EnumNames names, int value);
// The value of a name: letter case counts, blanks around it do not. Throws a FormatError.
int ParseEnum(EnumNames names, std::string_view text);
// The same in any letter case; an exact match goes first.
int ParseEnumIgnoreCase(EnumNames names, std::string_view text);

template <class Enum>
std::string ToText(Enum value) {
    return EnumText(NamesOf(value), static_cast<int>(value));
}

// The type object of T, one for the whole program. Defined for texts, optional texts, flags, 32- and 64-bit
// integers, float, double, enumerations with names, and lists of texts, integers, floats and enumeration
// values. Any other type can have a function `const ValueType& ValueTypeOf(TheType*)` beside it, found
// through its argument.
template <class T>
const ValueType& TypeOf();

template <>
const ValueType& TypeOf<std::string>();
template <>
const ValueType& TypeOf<std::optional<std::string>>();
template <>
const ValueType& TypeOf<bool>();
template <>
const ValueType& TypeOf<std::int32_t>();
template <>
const ValueType& TypeOf<std::int64_t>();
template <>
const ValueType& TypeOf<float>();
template <>
const ValueType& TypeOf<double>();
template <>
const ValueType& TypeOf<std::vector<std::string>>();
template <>
const ValueType& TypeOf<std::vector<std::int32_t>>();
template <>
const ValueType& TypeOf<std::vector<float>>();

namespace detail {

void ReadEnum(EnumNames names, int& value, const nlohmann::ordered_json& json);
void WriteEnum(EnumNames names, int value, nlohmann::ordered_json& json);
void ParseEnumList(EnumNames names, std::vector<int>& values, std::string_view text);
std::string PrintEnumList(EnumNames names, const std::vector<int>& values);
void ReadEnumList(EnumNames names, std::vector<int>& values, const nlohmann::ordered_json& json);
void WriteEnumList(EnumNames names, const std::vector<int>& values, nlohmann::ordered_json& json);

template <class Enum>
const ValueType& EnumType() {
    static_assert(sizeof(Enum) == sizeof(int), "enumerations that data can mention are plain ints");
    static const ValueType type{
        "enum",
        [](void* value, std::string_view text) {
            *static_cast<Enum*>(value) = static_cast<Enum>(ParseEnum(NamesOf(Enum{}), text));
        },
        [](const void* value) { return ToText(*static_cast<const Enum*>(value)); },
        [](void* value, const nlohmann::ordered_json& json) {
            int number = static_cast<int>(*static_cast<Enum*>(value));
            ReadEnum(NamesOf(Enum{}), number, json);
            *static_cast<Enum*>(value) = static_cast<Enum>(number);
        },
        [](const void* value, nlohmann::ordered_json& json) {
            WriteEnum(NamesOf(Enum{}), static_cast<int>(*static_cast<const Enum*>(value)), json);
        }};
    return type;
}

template <class Enum>
std::vector<int> Numbers(const void* list) {
    std::vector<int> numbers;
    for (Enum value : *static_cast<const std::vector<Enum>*>(list))
        numbers.push_back(static_cast<int>(value));
    return numbers;
}

template <class Enum>
void Store(void* list, const std::vector<int>& numbers) {
    auto& values = *static_cast<std::vector<Enum>*>(list);
    values.clear();
    for (int number : numbers) values.push_back(static_cast<Enum>(number));
}

template <class Enum>
const ValueType& EnumListType() {
    static const ValueType type{
        "enum list",
        [](void* value, std::string_view text) {
            std::vector<int> numbers;
            ParseEnumList(NamesOf(Enum{}), numbers, text);
            Store<Enum>(value, numbers);
        },
        [](const void* value) { return PrintEnumList(NamesOf(Enum{}), Numbers<Enum>(value)); },
        [](void* value, const nlohmann::ordered_json& json) {
            std::vector<int> numbers;
            ReadEnumList(NamesOf(Enum{}), numbers, json);
            Store<Enum>(value, numbers);
        },
        [](const void* value, nlohmann::ordered_json& json) {
            WriteEnumList(NamesOf(Enum{}), Numbers<Enum>(value), json);
        }};
    return type;
}

} // namespace detail

template <class T>
const ValueType& TypeOf() {
    if constexpr (requires(T * none) { ValueTypeOf(none); })
        return ValueTypeOf(static_cast<T*>(nullptr));
    else if constexpr (std::is_enum_v<T>)
        return detail::EnumType<T>();
    else
        return detail::EnumListType<typename T::value_type>();
}

} // namespace zub
