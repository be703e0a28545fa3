#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "platform/core/scene/SceneValues.h"
#include "uikit/markup/Uxml.h"

#include <pugixml.hpp>

// How attributes of markup pages are read.

namespace quelt {

using namespace platform;

const char* Uxml::Find(const Element& element, const char* name) {
    const pugi::xml_attribute attribute = element.attribute(name);
    return attribute ? attribute.value() : nullptr;
}

std::string Uxml::GetAttr(const Element& element, const char* name, const char* def) {
    const char* text = Find(element, name);
    return text ? text : def;
}

Color Uxml::GetAttrColor(const Element& element, const char* name, Color def) {
    return GetAttr(element, name, def);
}

TextStyleSet Uxml::GetAddAttr(const Element& element, const char* name, TextStyleSet def) {
    const char* text = Find(element, name);
    return text ? ParseAddAttr(text, def) : def;
}

TextStyleSet Uxml::ParseAddAttr(std::string_view text, TextStyleSet def) {
    return {def.Styles | Parse<TextStyleSet>(std::string(text)).Styles};
}

Vector2 Uxml::ParseVector2(std::string_view text) {
    return Parse<Vector2>(std::string(text));
}

Vector3 Uxml::ParseVector3(std::string_view text) {
    return Parse<Vector3>(std::string(text));
}

Vector4 Uxml::ParseVector4(std::string_view text) {
    return Parse<Vector4>(std::string(text));
}

Color Uxml::ParseColor(std::string_view text) {
    return Color::Parse(text);
}

std::array<Color, 4> Uxml::ParseVertexGradient(std::string_view text) {
    const std::vector<std::string_view> parts = zub::Split(text, '+');
    if (parts.size() < 4) throw zub::FormatError("A gradient takes four colours");
    return {ParseColor(parts[0]), ParseColor(parts[1]), ParseColor(parts[2]), ParseColor(parts[3])};
}

} // namespace quelt
