#pragma once

#include "foundation/ValueTypes.h"

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

namespace zub {

// A value on its way into a text.
class FormatArgument {
public:
    template <class T>
    FormatArgument(const T& value) : value_(Hold(value)) {}

    // The value as text; `format` is one of those of FormatNumber and ignored by other values.
    std::string Text(std::string_view format = {}) const;

private:
    using Held = std::variant<std::string_view, std::string, bool, std::int64_t, float, double>;

    template <class T>
    static Held Hold(const T& value) {
        if constexpr (std::is_same_v<T, char>)
            return std::string(1, value);
        else if constexpr (std::is_same_v<T, bool>)
            return value;
        else if constexpr (std::is_enum_v<T>)
            return ToText(value);
        else if constexpr (std::is_integral_v<T>)
            return static_cast<std::int64_t>(value);
        else if constexpr (std::is_floating_point_v<T>)
            return value;
        else if constexpr (std::is_convertible_v<const T&, std::string_view>)
            return std::string_view(value);
        else
            return std::string_view(static_cast<const std::string&>(value));
    }

    Held value_;
};

// Fills numbered placeholders: {0}, {0,8} (at least 8 wide; {0,-8} fills up on the right), {0:N0}. Doubled
// braces stand for braces. Throws a FormatError for a placeholder without an argument.
std::string FormatWith(std::string_view format, std::initializer_list<FormatArgument> arguments);

// `Format("Player {0} wins", name)`. A text without arguments stays as it is.
template <class... Arguments>
std::string Format(std::string_view format, const Arguments&... arguments) {
    if constexpr (sizeof...(arguments) == 0)
        return std::string(format);
    else
        return FormatWith(format, {FormatArgument(arguments)...});
}

// Numbers as players read them, the same on every machine. Formats: "N0" 1,234,567; "F" two decimals; "F1";
// "D2" at least two digits; "X8" hexadecimal; patterns of 0, #, comma and full stop such as "00", "0.00",
// ".00" and "#,##0". Halves are rounded away from zero.
std::string FormatNumber(double value, std::string_view format);
std::string FormatNumber(std::int64_t value, std::string_view format);
inline std::string FormatNumber(int value, std::string_view format) {
    return FormatNumber(static_cast<std::int64_t>(value), format);
}

} // namespace zub
