#pragma once

#include "foundation/ValueTypes.h"
#include "platform/drawing/TextStyle.h"

// How scene files and markup pages write the choices that widgets know. Letter case never matters, and the
// number of a choice serves as well as its name.

namespace platform {

// Where something stands in its box, in nine steps.
enum class Anchor {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};
std::span<const zub::EnumName> NamesOf(Anchor);

enum class FontStyle { Normal, Bold, Italic, BoldAndItalic };
std::span<const zub::EnumName> NamesOf(FontStyle);

enum class HorizontalOverflow { Wrap, Overflow };
std::span<const zub::EnumName> NamesOf(HorizontalOverflow);

enum class VerticalOverflow { Truncate, Overflow };
std::span<const zub::EnumName> NamesOf(VerticalOverflow);

// What a size follows: nothing, or the smallest or best size of the content.
enum class FitMode { Unconstrained, MinSize, PreferredSize };
std::span<const zub::EnumName> NamesOf(FitMode);

// What may be typed into a field.
enum class ContentType {
    Standard,
    Autocorrected,
    IntegerNumber,
    DecimalNumber,
    Alphanumeric,
    Name,
    EmailAddress,
    Password,
    Pin,
    Custom
};
std::span<const zub::EnumName> NamesOf(ContentType);

// The ways to write of a rich text, several joined by "+": "Bold+SmallCaps". The numbers are TextStyles.
struct TextStyleSet {
    unsigned Styles = PlainText;

    bool operator==(const TextStyleSet&) const = default;
};
const zub::ValueType& ValueTypeOf(TextStyleSet*);

// One of 36 names such as "Top", "MidlineLeft" and "BottomJustified", or its number.
const zub::ValueType& ValueTypeOf(TextAlignment*);

namespace detail {

// The value of a name or of a number that stands for one. Throws a FormatError for all others.
int ParseChoice(zub::EnumNames names, std::string_view text);

template <class Enum>
const zub::ValueType& AnyCaseType() {
    static const zub::ValueType type = [] {
        zub::ValueType lenient = zub::detail::EnumType<Enum>();
        lenient.Parse = [](void* value, std::string_view text) {
            *static_cast<Enum*>(value) = static_cast<Enum>(ParseChoice(NamesOf(Enum{}), text));
        };
        return lenient;
    }();
    return type;
}

} // namespace detail

inline const zub::ValueType& ValueTypeOf(Anchor*) {
    return detail::AnyCaseType<Anchor>();
}
inline const zub::ValueType& ValueTypeOf(FontStyle*) {
    return detail::AnyCaseType<FontStyle>();
}
inline const zub::ValueType& ValueTypeOf(HorizontalOverflow*) {
    return detail::AnyCaseType<HorizontalOverflow>();
}
inline const zub::ValueType& ValueTypeOf(VerticalOverflow*) {
    return detail::AnyCaseType<VerticalOverflow>();
}
inline const zub::ValueType& ValueTypeOf(FitMode*) {
    return detail::AnyCaseType<FitMode>();
}
inline const zub::ValueType& ValueTypeOf(ContentType*) {
    return detail::AnyCaseType<ContentType>();
}

} // namespace platform
