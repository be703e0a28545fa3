#include "platform/drawing/InputEvent.h"

namespace platform {

namespace {

struct NamedKey {
    std::string_view Name;
    Key Value;
};

constexpr NamedKey namedKeys[] = {
    {"None", Key::None},
    {"Backspace", Key::Backspace},
    {"Tab", Key::Tab},
    {"Return", Key::Return},
    {"Escape", Key::Escape},
    {"Space", Key::Space},
    {"Delete", Key::Delete},
    {"F1", Key::F1},
    {"F2", Key::F2},
    {"F3", Key::F3},
    {"F4", Key::F4},
    {"F5", Key::F5},
    {"F6", Key::F6},
    {"F7", Key::F7},
    {"F8", Key::F8},
    {"F9", Key::F9},
    {"F10", Key::F10},
    {"F11", Key::F11},
    {"F12", Key::F12},
    {"Home", Key::Home},
    {"PageUp", Key::PageUp},
    {"End", Key::End},
    {"PageDown", Key::PageDown},
    {"Right", Key::Right},
    {"Left", Key::Left},
    {"Down", Key::Down},
    {"Up", Key::Up},
    {"KeypadEnter", Key::KeypadEnter},
    {"LeftControl", Key::LeftControl},
    {"LeftShift", Key::LeftShift},
    {"LeftAlt", Key::LeftAlt},
    {"RightControl", Key::RightControl},
    {"RightShift", Key::RightShift},
    {"RightAlt", Key::RightAlt},
};

// Letters and digits are their own names.
constexpr std::string_view signs = "abcdefghijklmnopqrstuvwxyz0123456789";

std::vector<zub::EnumName> makeNames() {
    std::vector<zub::EnumName> names;
    for (const NamedKey& key : namedKeys) names.push_back({key.Name, static_cast<int>(key.Value)});
    for (std::size_t i = 0; i < signs.size(); ++i) names.push_back({signs.substr(i, 1), signs[i]});
    return names;
}

} // namespace

zub::EnumNames NamesOf(Key) {
    static const std::vector<zub::EnumName> names = makeNames();
    return names;
}

} // namespace platform
