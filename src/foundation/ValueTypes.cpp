/*
 * Converts values to and from text and JSON behind ValueType records, whose functions take untyped
 * pointers. typeNamed fills such a record from the parse, print, read and write overloads for its
 * type, and the list forms call the overloads of their elements. TypeOf hands out the record of a
 * type. Enums take a separate path as ints with a table of names. Input that does not fit is
 * refused with a FormatError.
 */
#include "foundation/ValueTypes.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <nlohmann/json.hpp>

namespace zub {

using Json = nlohmann::ordered_json;

// Where two names share a value, the first in the table is used. A value without a name gives its
// digits, which ReadEnum takes back from a JSON string.
std::string EnumText(EnumNames names, int value) {
    for (const EnumName& name : names)
        if (name.Value == value) return std::string(name.Name);
    return std::to_string(value);
}

int ParseEnum(EnumNames names, std::string_view text) {
    for (const EnumName& name : names)
        if (name.Name == Trim(text)) return name.Value;
    throw FormatError("\"" + std::string(text) + "\" is none of the known names");
}

int ParseEnumIgnoreCase(EnumNames names, std::string_view text) {
    const std::string_view word = Trim(text);
    // An exact match goes first, so that names which differ only in letter case can be told apart.
    // The loop is then skipped, and ParseEnum finds the exact name or throws.
    const bool isExact = std::ranges::find(names, word, &EnumName::Name) != names.end();
    for (const EnumName& name : names)
        if (!isExact && EqualsIgnoreCase(name.Name, word)) return name.Value;
    return ParseEnum(names, text);
}

namespace {

// The text forms of single values.
void parse(std::string& value, std::string_view text) {
    value = text;
}
void parse(std::optional<std::string>& value, std::string_view text) {
    // Any text makes the value present. Only a JSON null, in read, makes it absent.
    value = text;
}
void parse(bool& value, std::string_view text) {
    value = ParseBool(text);
}
void parse(std::int32_t& value, std::string_view text) {
    value = ParseInt(text);
}
void parse(std::int64_t& value, std::string_view text) {
    value = ParseLong(text);
}
void parse(float& value, std::string_view text) {
    value = ParseFloat(text);
}
void parse(double& value, std::string_view text) {
    value = ParseDouble(text);
}

std::string print(const std::string& value) {
    return value;
}
std::string print(const std::optional<std::string>& value) {
    return value.value_or("");
}
std::string print(bool value) {
    // ParseBool ignores letter case and so reads these back.
    return value ? "True" : "False";
}
std::string print(std::int32_t value) {
    return std::to_string(value);
}
std::string print(std::int64_t value) {
    return std::to_string(value);
}
std::string print(float value) {
    return NumberText(value);
}
std::string print(double value) {
    return NumberText(value);
}

[[noreturn]] void refuse(const Json& json, const char* wanted) {
    throw FormatError("Expected " + std::string(wanted) + ", found " + json.type_name());
}

// Reading from JSON: null leaves a number or flag as it is, texts may hold numbers and flags.
void read(std::string& value, const Json& json) {
    // Unlike a number or flag, a text does not keep its old value on null.
    if (json.is_null())
        value.clear();
    else if (json.is_string())
        value = json.get_ref<const std::string&>();
    else
        value = json.dump(); // numbers and flags; an object or list gives its own JSON text
}

void read(std::optional<std::string>& value, const Json& json) {
    if (json.is_null()) return value.reset();
    read(value.emplace(), json);
}

void read(bool& value, const Json& json) {
    if (json.is_boolean())
        value = json.get<bool>();
    else if (json.is_number())
        value = json.get<double>() != 0;
    else if (json.is_string())
        value = ParseBool(json.get_ref<const std::string&>());
    else if (!json.is_null())
        refuse(json, "true or false");
}

std::int64_t wholeNumber(const Json& json) {
    if (json.is_string()) return ParseLong(json.get_ref<const std::string&>());
    constexpr auto most = static_cast<std::uint64_t>(std::numeric_limits<std::int64_t>::max());
    // This must come before the signed read below, where such a number would wrap around to a
    // negative one.
    if (json.is_number_unsigned() && json.get<std::uint64_t>() > most) refuse(json, "a smaller whole number");
    if (json.is_number_integer()) return json.get<std::int64_t>();
    if (!json.is_number_float()) refuse(json, "a whole number");
    const double number = json.get<double>();
    // Takes 3.0 as 3 and refuses 3.5. The limit lies just below 2 to the power of 63, so the cast
    // stays in range; NaN is refused because it is unequal to itself.
    if (std::trunc(number) != number || std::abs(number) >= 9e18) refuse(json, "a whole number");
    return static_cast<std::int64_t>(number);
}

void read(std::int64_t& value, const Json& json) {
    if (!json.is_null()) value = wholeNumber(json);
}

void read(std::int32_t& value, const Json& json) {
    if (json.is_null()) return;
    const std::int64_t number = wholeNumber(json);
    // The cast changes a number that needs more than 32 bits: 4294967296 becomes 0, which differs,
    // and is refused.
    if (number != static_cast<std::int32_t>(number)) refuse(json, "a whole number of 32 bits");
    value = static_cast<std::int32_t>(number);
}

void read(double& value, const Json& json) {
    if (json.is_number())
        value = json.get<double>();
    else if (json.is_string())
        value = ParseDouble(json.get_ref<const std::string&>());
    else if (!json.is_null())
        refuse(json, "a number");
}

void read(float& value, const Json& json) {
    // Starts from the present value, so that a null, which leaves number alone, leaves the float
    // alone too.
    double number = value;
    read(number, json);
    value = static_cast<float>(number);
}

template <class T>
void write(const T& value, Json& json) {
    json = value;
}
void write(const std::optional<std::string>& value, Json& json) {
    json = value ? Json(*value) : Json(nullptr);
}
// The shortest digits that give the same float, not those of the nearest double.
void write(float value, Json& json) {
    // 0.1 as a float is 0.10000000149 when widened to a double. The way through its text gives the
    // double nearest to 0.1 instead, which JSON writes as 0.1.
    json = std::isfinite(value) ? ParseDouble(NumberText(value)) : value;
}

// Lists: texts separated by commas, of which each piece counts, and JSON arrays.
template <class T>
void parse(std::vector<T>& values, std::string_view text) {
    // The pieces are gathered aside, so a bad one throws before values has changed. "1,2" gives
    // two numbers, while "1,,2" is refused for its empty piece.
    std::vector<T> pieces;
    for (std::string_view piece : Split(text, ',')) parse(pieces.emplace_back(), piece);
    values = std::move(pieces);
}

template <class T>
std::string print(const std::vector<T>& values) {
    std::vector<std::string> pieces;
    for (const T& value : values) pieces.push_back(print(value));
    return Join(pieces, ",");
}

template <class T>
void read(std::vector<T>& values, const Json& json) {
    if (!json.is_array() && !json.is_null()) refuse(json, "a list");
    std::vector<T> pieces;
    // A null has no elements to go through, so it empties the list. A null inside the list leaves
    // a number at the zero it was created with.
    for (const Json& piece : json) read(pieces.emplace_back(), piece);
    values = std::move(pieces);
}

template <class T>
void write(const std::vector<T>& values, Json& json) {
    // Set first, so that an empty list becomes [] and not null.
    json = Json::array();
    // Goes through write for each element, so that floats in a list get their short digits too.
    for (const T& value : values) write(value, json.emplace_back());
}

// Each function casts the pointer back to T without a check, so a record may only be used with
// values of its own type. Overloads for numbers and flags must stand above the list templates,
// which otherwise do not find them.
template <class T>
ValueType typeNamed(std::string_view name) {
    return {name, [](void* value, std::string_view text) { parse(*static_cast<T*>(value), text); },
            [](const void* value) { return print(*static_cast<const T*>(value)); },
            [](void* value, const Json& json) { read(*static_cast<T*>(value), json); },
            [](const void* value, Json& json) { write(*static_cast<const T*>(value), json); }};
}

} // namespace

template <>
const ValueType& TypeOf<std::string>() {
    // Made at the first call, even if several threads arrive at once, and kept to the end of the
    // program, so callers may hold on to the reference. The other types below do the same.
    static const ValueType type = typeNamed<std::string>("text");
    return type;
}

template <>
const ValueType& TypeOf<std::optional<std::string>>() {
    static const ValueType type = typeNamed<std::optional<std::string>>("optional text");
    return type;
}

template <>
const ValueType& TypeOf<bool>() {
    static const ValueType type = typeNamed<bool>("flag");
    return type;
}

template <>
const ValueType& TypeOf<std::int32_t>() {
    static const ValueType type = typeNamed<std::int32_t>("integer");
    return type;
}

template <>
const ValueType& TypeOf<std::int64_t>() {
    static const ValueType type = typeNamed<std::int64_t>("long integer");
    return type;
}

template <>
const ValueType& TypeOf<float>() {
    static const ValueType type = typeNamed<float>("float");
    return type;
}

template <>
const ValueType& TypeOf<double>() {
    static const ValueType type = typeNamed<double>("double");
    return type;
}

template <>
const ValueType& TypeOf<std::vector<std::string>>() {
    static const ValueType type = typeNamed<std::vector<std::string>>("text list");
    return type;
}

template <>
const ValueType& TypeOf<std::vector<std::int32_t>>() {
    static const ValueType type = typeNamed<std::vector<std::int32_t>>("integer list");
    return type;
}

template <>
const ValueType& TypeOf<std::vector<float>>() {
    static const ValueType type = typeNamed<std::vector<float>>("float list");
    return type;
}

namespace detail {

void ReadEnum(EnumNames names, int& value, const Json& json) {
    // A JSON number is taken without a look at the names, so values that have none get through.
    // Null leaves the value as it is.
    if (!json.is_string()) return read(value, json);
    const auto& text = json.get_ref<const std::string&>();
    const std::string_view word = Trim(text);
    // Decides by the characters alone: "2" and "-1" are numbers, "Two" is looked up as a name.
    // Something like "1-2" also counts as a number here, and ParseInt then refuses it.
    const bool isNumber = !word.empty() && word.find_first_not_of("-0123456789") == word.npos;
    value = isNumber ? ParseInt(word) : ParseEnumIgnoreCase(names, word);
}

void WriteEnum(EnumNames, int value, Json& json) {
    // JSON holds the number, not the name, so renaming an entry of the table does not affect it.
    // ReadEnum understands both.
    json = value;
}

void ParseEnumList(EnumNames names, std::vector<int>& values, std::string_view text) {
    // Adds to what values already holds. If a name is unknown, the pieces before it have been
    // added when the error is thrown.
    for (std::string_view piece : Split(text, ',')) values.push_back(ParseEnum(names, piece));
}

std::string PrintEnumList(EnumNames names, const std::vector<int>& values) {
    std::vector<std::string> pieces;
    for (int value : values) pieces.push_back(EnumText(names, value));
    return Join(pieces, ",");
}

void ReadEnumList(EnumNames names, std::vector<int>& values, const Json& json) {
    if (!json.is_array() && !json.is_null()) refuse(json, "a list");
    // Adds to values as well. Each new element starts at 0 and stays so if its piece is null; a
    // null in place of the list adds nothing.
    for (const Json& piece : json) ReadEnum(names, values.emplace_back(), piece);
}

void WriteEnumList(EnumNames, const std::vector<int>& values, Json& json) {
    json = values;
}

} // namespace detail

} // namespace zub
