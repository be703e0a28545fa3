/*
 * Flattens the JSON resource "theme" into a map from dotted names to text and answers lookups from
 * it. Text and Resolve call each other, so an entry that names another is followed until plain
 * text is left. Color and Number parse that final text.
 */
#include "platform/core/scene/Theme.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/TextResources.h"

#include <map>
#include <nlohmann/json.hpp>

namespace platform {

namespace {

using Entries = std::map<std::string, std::string, std::less<>>;

// Strings are taken without the quotes that dump would add. Arrays are flattened: [[1,2],3]
// becomes "1,2,3".
std::string textOf(const nlohmann::json& value) {
    if (value.is_string()) return value.get<std::string>();
    if (!value.is_array()) return value.dump();
    std::vector<std::string> parts;
    for (const nlohmann::json& part : value) parts.push_back(textOf(part));
    return zub::Join(parts, ",");
}

void collect(const nlohmann::json& value, const std::string& name, Entries& entries) {
    // The name grows on the way down: {"text":{"muted":"x"}} ends as "text.muted" with the value
    // "x". An empty object leaves no entry.
    if (!value.is_object()) {
        entries[name] = textOf(value);
        return;
    }
    for (const auto& [key, inner] : value.items())
        collect(inner, name.empty() ? key : name + "." + key, entries);
}

const Entries& entries() {
    static const TextResources* source = nullptr;
    static Entries entries;
    const TextResources& texts = SceneManager::Current().Texts();
    // Read again only when the current manager has another TextResources object. Without the
    // resource the map is empty and each lookup throws.
    if (source == &texts) return entries;
    source = &texts;
    entries.clear();
    if (texts.Exists("theme")) collect(nlohmann::json::parse(texts.Load("theme")), "", entries);
    return entries;
}

// An entry may itself stand for another one.
std::string resolvePart(std::string_view value) {
    // A lone "$" and "$" before a blank or a digit stay as they are, so "$5" is plain text. The
    // size is tested first, since value[1] needs it.
    bool isName =
        value.size() > 1 && value[0] == '$' && !zub::IsBlank(value[1]) && (value[1] < '0' || value[1] > '9');
    return isName ? Theme::Text(value.substr(1)) : std::string(value);
}

} // namespace

std::string Theme::Text(std::string_view name) {
    auto found = entries().find(name);
    if (found == entries().end()) throw zub::KeyNotFoundError("The theme has no entry " + std::string(name));
    return Resolve(found->second);
}

platform::Color Theme::Color(std::string_view name) {
    return platform::Color::Parse(Text(name));
}

float Theme::Number(std::string_view name) {
    return zub::ParseFloat(Text(name));
}

// An entry that is a list widens the list around it: "$base,0.5" with base as [1,0,0] gives
// "1,0,0,0.5". Entries must not lead back to themselves.
std::string Theme::Resolve(std::string_view value) {
    if (value.find('$') == value.npos) return std::string(value);
    std::vector<std::string> parts;
    for (std::string_view part : zub::Split(value, ',')) parts.push_back(resolvePart(part));
    return zub::Join(parts, ",");
}

} // namespace platform
