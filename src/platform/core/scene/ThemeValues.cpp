/*
 * Replaces "$name" in values by colours and sizes from the JSON resource "look/theme". Resolve
 * splits a list at its commas, and resolved looks up each part by itself, going through colorOf
 * for colours. The parsed JSON is kept between calls and read again when the current TextResources
 * object changes.
 */
#include "platform/core/scene/ThemeValues.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/TextResources.h"

#include <nlohmann/json.hpp>

namespace platform {

namespace {

const nlohmann::json& theme() {
    static const TextResources* source = nullptr;
    static nlohmann::json theme;
    const TextResources& texts = SceneManager::Current().Texts();
    if (source != &texts) {
        source = &texts;
        // An empty object stands in for a resource that does not exist, so that find can search it
        // and return null.
        theme = texts.Exists("look/theme") ? nlohmann::json::parse(texts.Load("look/theme"))
                                           : nlohmann::json::object();
    }
    return theme;
}

// The result points into the kept JSON and holds only until that is read again.
const nlohmann::json* find(const char* section, const std::string& name) {
    auto entries = theme().find(section);
    if (entries == theme().end()) return nullptr;
    auto entry = entries->find(name);
    return entry == entries->end() ? nullptr : &*entry;
}

// "gilt" or "#E3B968", either with an opacity behind it.
Color colorOf(std::string_view text) {
    std::string_view name = text.substr(0, text.find(' '));
    const nlohmann::json* entry = name.starts_with('#') ? nullptr : find("colors", std::string(name));
    Color color = entry ? colorOf(entry->get<std::string>()) : Color::Parse(name);
    // Opacities multiply along the chain: if gilt is "#E3B968 0.5", then "gilt 0.5" ends with 0.25
    // of the colour's own alpha.
    if (name.size() < text.size()) color.a *= zub::ParseFloat(text.substr(name.size() + 1));
    return color;
}

std::string resolved(std::string_view text) {
    bool isName =
        text.size() > 1 && text[0] == '$' && (text[1] < '0' || text[1] > '9') && !zub::IsBlank(text[1]);
    if (!isName) return std::string(text);
    text.remove_prefix(1);
    std::string name(text.substr(0, text.find(' ')));
    // Colours go first, so a name in both sections gives the colour. The whole text is passed on,
    // since colorOf reads the opacity behind the name; for a size, whatever follows the name is
    // dropped.
    if (find("colors", name)) return colorOf(text).ToHex();
    if (const nlohmann::json* size = find("sizes", name)) return size->dump();
    throw zub::KeyNotFoundError("The theme has no colour or size '" + name + "'");
}

} // namespace

std::string ThemeValues::Resolve(std::string_view value) {
    if (value.find('$') == value.npos) return std::string(value);
    std::vector<std::string> parts;
    for (std::string_view part : zub::Split(value, ',')) parts.push_back(resolved(part));
    return zub::Join(parts, ",");
}

} // namespace platform
