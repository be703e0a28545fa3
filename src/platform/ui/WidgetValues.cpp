/*
 * Converts the choices of widgets to and from text. Plain enums use fixed tables of names and
 * numbers, which the NamesOf overloads hand to the parser in the header. Alignments get a table
 * built from rows and columns at first use, and style sets are split into and joined from single
 * names. For these two, textType wraps a pair of read and write functions into a value type that
 * serves plain text and JSON alike. Reading passes through ParseChoice in every case, so numbers
 * and names work everywhere.
 */
#include "platform/ui/WidgetValues.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"

#include <nlohmann/json.hpp>

namespace platform {

namespace {

// In this table and the next five the numbers follow the order of the enumerators in the header.
// Parsed numbers are cast straight to the enum, so a new enumerator in the middle means
// renumbering its table.
constexpr zub::EnumName anchorNames[] = {{"UpperLeft", 0},  {"UpperCenter", 1},  {"UpperRight", 2},
                                         {"MiddleLeft", 3}, {"MiddleCenter", 4}, {"MiddleRight", 5},
                                         {"LowerLeft", 6},  {"LowerCenter", 7},  {"LowerRight", 8}};
constexpr zub::EnumName fontStyleNames[] = {{"Normal", 0}, {"Bold", 1}, {"Italic", 2}, {"BoldAndItalic", 3}};
constexpr zub::EnumName acrossOverflowNames[] = {{"Wrap", 0}, {"Overflow", 1}};
constexpr zub::EnumName upOverflowNames[] = {{"Truncate", 0}, {"Overflow", 1}};
constexpr zub::EnumName fitNames[] = {{"Unconstrained", 0}, {"MinSize", 1}, {"PreferredSize", 2}};
constexpr zub::EnumName contentNames[] = {
    {"Standard", 0}, {"Autocorrected", 1}, {"IntegerNumber", 2}, {"DecimalNumber", 3}, {"Alphanumeric", 4},
    {"Name", 5},     {"EmailAddress", 6},  {"Password", 7},      {"Pin", 8},           {"Custom", 9}};
// The order of this table is also the order in which writeStyles joins the names.
constexpr zub::EnumName textStyleNames[] = {{"Normal", PlainText},
                                            {"Bold", BoldText},
                                            {"Italic", ItalicText},
                                            {"Underline", UnderlinedText},
                                            {"LowerCase", LowerCaseText},
                                            {"UpperCase", UpperCaseText},
                                            {"SmallCaps", SmallCapsText},
                                            {"Strikethrough", StruckText},
                                            {"Superscript", SuperscriptText},
                                            {"Subscript", SubscriptText},
                                            {"Highlight", HighlightedText}};

// The middle row has names of its own; the others put theirs in front, and stand alone for the centre.
std::vector<zub::EnumName> makeAlignmentNames() {
    struct Row {
        std::string_view Name;
        UpAlignment Up;
    };
    struct Column {
        std::string_view Name, MiddleName;
        AcrossAlignment Across;
    };
    constexpr Row rows[] = {{"Top", UpAlignment::Top},         {"", UpAlignment::Middle},
                            {"Bottom", UpAlignment::Bottom},   {"Baseline", UpAlignment::Baseline},
                            {"Midline", UpAlignment::Midline}, {"Capline", UpAlignment::Capline}};
    constexpr Column columns[] = {{"Left", "Left", AcrossAlignment::Left},
                                  {"", "Center", AcrossAlignment::Center},
                                  {"Right", "Right", AcrossAlignment::Right},
                                  {"Justified", "Justified", AcrossAlignment::Justified},
                                  {"Flush", "Flush", AcrossAlignment::Flush},
                                  {"GeoAligned", "CenterGeoAligned", AcrossAlignment::Drawn}};
    // The entries in names only refer to these strings, so the strings must outlive the function
    // and must not move. Reserving all 36 places up front prevents the reallocation that would
    // leave earlier names dangling.
    static std::vector<std::string> texts;
    texts.reserve(std::size(rows) * std::size(columns));
    std::vector<zub::EnumName> names;
    for (const Row& row : rows) {
        for (const Column& column : columns) {
            // The row "Top" gives "TopLeft" with the first column and plain "Top" with the second.
            // The row without a name takes MiddleName instead: "Left", "Center",
            // "CenterGeoAligned".
            texts.push_back(row.Name.empty() ? std::string(column.MiddleName)
                                             : std::string(row.Name) + std::string(column.Name));
            // The number is the sum of both parts, the same sum that numberOf forms, which lets
            // writeAlignment find the name again.
            names.push_back({texts.back(), int(column.Across) + int(row.Up)});
        }
    }
    return names;
}

zub::EnumNames alignmentNames() {
    // The static builds the table once and keeps it alive for callers. A second run of
    // makeAlignmentNames would add to the same strings beyond the reserved space.
    static const std::vector<zub::EnumName> names = makeAlignmentNames();
    return names;
}

int numberOf(TextAlignment alignment) {
    return int(alignment.Across) + int(alignment.Up);
}

// Types that have a text form only: in JSON they are that text.
template <class Value, void (*Read)(Value&, std::string_view), std::string (*Write)(const Value&)>
constexpr zub::ValueType textType(std::string_view name) {
    return {name, [](void* value, std::string_view text) { Read(*static_cast<Value*>(value), text); },
            [](const void* value) { return Write(*static_cast<const Value*>(value)); },
            [](void* value, const nlohmann::ordered_json& json) {
                // get<std::string> throws for JSON that is not a string: "2" in quotes is read, a
                // bare 2 is refused.
                Read(*static_cast<Value*>(value), json.get<std::string>());
            },
            [](const void* value, nlohmann::ordered_json& json) {
                json = Write(*static_cast<const Value*>(value));
            }};
}

void readStyles(TextStyleSet& set, std::string_view text) {
    // Cleared first, since the loop only adds bits and would otherwise keep old styles.
    // "Bold+Italic" ends as BoldText | ItalicText.
    set.Styles = PlainText;
    for (std::string_view name : zub::Split(text, '+'))
        set.Styles |= unsigned(detail::ParseChoice(textStyleNames, name));
}

std::string writeStyles(const TextStyleSet& set) {
    std::string text;
    for (const zub::EnumName& name : textStyleNames)
        if (set.Styles & unsigned(name.Value)) text += (text.empty() ? "" : "+") + std::string(name.Name);
    // An empty set is written as "Normal" so that the text can be read back. Names come in table
    // order, so "Italic+Bold" returns as "Bold+Italic".
    return text.empty() ? "Normal" : text;
}

void readAlignment(TextAlignment& alignment, std::string_view text) {
    alignment = TextAlignment::FromNumber(unsigned(detail::ParseChoice(alignmentNames(), text)));
}

std::string writeAlignment(const TextAlignment& alignment) {
    return zub::EnumText(alignmentNames(), numberOf(alignment));
}

} // namespace

int detail::ParseChoice(zub::EnumNames names, std::string_view text) {
    // A number counts only if the table lists it. For anchors "4" gives 4, while "9" matches no
    // entry, goes on to the lookup by name and fails there with that lookup's error.
    if (const std::optional<int> number = zub::TryParseInt(text))
        for (const zub::EnumName& name : names)
            if (name.Value == *number) return *number;
    return zub::ParseEnumIgnoreCase(names, text);
}

// The argument only selects the overload and its value is ignored, which is why AnyCaseType can
// pass Enum{}. The same holds for the overloads below.
std::span<const zub::EnumName> NamesOf(Anchor) {
    return anchorNames;
}
std::span<const zub::EnumName> NamesOf(FontStyle) {
    return fontStyleNames;
}
std::span<const zub::EnumName> NamesOf(HorizontalOverflow) {
    return acrossOverflowNames;
}
std::span<const zub::EnumName> NamesOf(VerticalOverflow) {
    return upOverflowNames;
}
std::span<const zub::EnumName> NamesOf(FitMode) {
    return fitNames;
}
std::span<const zub::EnumName> NamesOf(ContentType) {
    return contentNames;
}

// The pointer is a tag for overload resolution and is never read. The static makes every call
// return the same object.
const zub::ValueType& ValueTypeOf(TextStyleSet*) {
    static constexpr zub::ValueType type = textType<TextStyleSet, readStyles, writeStyles>("text styles");
    return type;
}

const zub::ValueType& ValueTypeOf(TextAlignment*) {
    static constexpr zub::ValueType type =
        textType<TextAlignment, readAlignment, writeAlignment>("text alignment");
    return type;
}

} // namespace platform
