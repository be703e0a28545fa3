/*
 * Translates between keys and their names in both directions. KeyName and ParseKey share one table
 * for keys that need a word; for the others the key's value is taken as a code point and the
 * character itself is the name. ValueTypeOf hands ParseKey to the value types, so that a key can
 * be read from text.
 */
#include "platform/ui/KeyNames.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "foundation/Unicode.h"
#include "platform/core/scene/SceneValues.h"

#include <algorithm>

namespace platform {

namespace {

// A key that is missing here gets the character with its number as its name, so keys without a
// readable character belong in this table.
constexpr zub::EnumName keyNames[] = {
    {"None", int(Key::None)},
    {"Backspace", int(Key::Backspace)},
    {"Tab", int(Key::Tab)},
    {"Return", int(Key::Return)},
    {"Escape", int(Key::Escape)},
    {"Space", int(Key::Space)},
    {"Delete", int(Key::Delete)},
    {"F1", int(Key::F1)},
    {"F2", int(Key::F2)},
    {"F3", int(Key::F3)},
    {"F4", int(Key::F4)},
    {"F5", int(Key::F5)},
    {"F6", int(Key::F6)},
    {"F7", int(Key::F7)},
    {"F8", int(Key::F8)},
    {"F9", int(Key::F9)},
    {"F10", int(Key::F10)},
    {"F11", int(Key::F11)},
    {"F12", int(Key::F12)},
    {"Home", int(Key::Home)},
    {"PageUp", int(Key::PageUp)},
    {"End", int(Key::End)},
    {"PageDown", int(Key::PageDown)},
    {"Right", int(Key::Right)},
    {"Left", int(Key::Left)},
    {"Down", int(Key::Down)},
    {"Up", int(Key::Up)},
    {"KeypadEnter", int(Key::KeypadEnter)},
    {"LeftControl", int(Key::LeftControl)},
    {"LeftShift", int(Key::LeftShift)},
    {"LeftAlt", int(Key::LeftAlt)},
    {"RightControl", int(Key::RightControl)},
    {"RightShift", int(Key::RightShift)},
    {"RightAlt", int(Key::RightAlt)},
};

} // namespace

std::string KeyName(Key key) {
    const auto named = std::ranges::find(keyNames, int(key), &zub::EnumName::Value);
    if (named != std::end(keyNames)) return std::string(named->Name);
    std::string letter;
    zub::AppendUtf8(letter, static_cast<char32_t>(key));
    return letter;
}

// Words are tried first and in any case, so "RETURN" and "return" are the same key. Anything else
// has to be exactly one character: "A" gives the key a, while "ab" and an empty name throw.
Key ParseKey(std::string_view name) {
    for (const zub::EnumName& named : keyNames)
        if (zub::EqualsIgnoreCase(named.Name, name)) return static_cast<Key>(named.Value);
    std::size_t end = 0;
    const char32_t letter = name.empty() ? 0 : zub::NextCodePoint(name, end);
    // NextCodePoint has moved end behind the first character, so a letter of several bytes passes,
    // but a second character does not.
    if (letter == 0 || end != name.size()) throw zub::FormatError("There is no key " + std::string(name));
    // Letter keys carry the code of the small letter.
    return static_cast<Key>(zub::ToLower(letter));
}

// The argument only picks the overload and is not read. The type is made at the first call and
// shared by all later ones.
const zub::ValueType& ValueTypeOf(Key*) {
    static const zub::ValueType type = detail::ReferenceType(
        [](void* value, std::string_view text) { *static_cast<Key*>(value) = ParseKey(text); });
    return type;
}

} // namespace platform
