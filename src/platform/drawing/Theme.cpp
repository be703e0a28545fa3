#include "platform/drawing/Theme.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/TextResources.h"

#include <nlohmann/json.hpp>
#include <set>

namespace platform {

namespace {

using Json = nlohmann::ordered_json;
using Colors = std::map<std::string, Color>;

Color hexColor(std::string_view text) {
    auto part = [&](std::size_t at) {
        std::size_t read = 0;
        int value = std::stoi(std::string(text.substr(at, 2)), &read, 16);
        if (read != 2) throw std::invalid_argument("no hexadecimal digits");
        return float(value) / 255;
    };
    if (text.size() != 7 && text.size() != 9) throw std::invalid_argument("not #RRGGBB or #RRGGBBAA");
    return {part(1), part(3), part(5), text.size() == 9 ? part(7) : 1};
}

// Reads the parts of a theme. Errors of every kind come out as one FormatError that names the entry.
class Reader {
public:
    Reader(Theme& theme, const Theme::FileReader& readFile) : theme_(theme), readFile_(readFile) {}

    void Read(const Json& json) {
        each(json, "colors", [&](const std::string& name, const Json& entry) {
            theme_.Colors[name] = color(entry, theme_.Colors);
        });
        each(json, "sizes", [&](const std::string& name, const Json& entry) { theme_.Sizes[name] = entry; });
        each(json, "texts",
             [&](const std::string& name, const Json& entry) { theme_.Texts[name] = text(entry); });
        shapes_ = json.value("shapes", Json::object());
        each(json, "shapes",
             [&](const std::string& name, const Json& entry) { theme_.Shapes[name] = shape(entry); });
    }

private:
    template <class Action>
    static void each(const Json& json, const char* section, Action action) {
        if (!json.contains(section)) return;
        for (const auto& [name, entry] : json.at(section).items()) {
            try {
                action(name, entry);
            } catch (const std::exception& error) {
                throw zub::FormatError("The theme's \"" + std::string(section) + "\" entry \"" + name +
                                       "\" is wrong: " + error.what());
            }
        }
    }

    static Color color(const Json& json, const Colors& names) {
        std::string text = json.get<std::string>();
        std::size_t blank = text.find(' ');
        std::string name = text.substr(0, blank);
        Color color = name.starts_with('#') ? hexColor(name) : names.at(name);
        if (blank != std::string::npos) color.a *= zub::ParseFloat(text.substr(blank + 1));
        return color;
    }

    template <class Value>
    static void take(const Json& json, const char* key, Value& value) {
        if (json.contains(key)) value = json.at(key).get<Value>();
    }

    static unsigned styles(const Json& json) {
        static const std::map<std::string, unsigned> names{{"Bold", BoldText},
                                                           {"Italic", ItalicText},
                                                           {"SmallCaps", SmallCapsText},
                                                           {"UpperCase", UpperCaseText}};
        unsigned styles = PlainText;
        for (const Json& name : json) styles |= names.at(name.get<std::string>());
        return styles;
    }

    TextStyle text(const Json& json) const {
        TextStyle style;
        if (json.contains("like")) style = theme_.Texts.at(json.at("like"));
        if (json.contains("font")) style.BoldFamily = style.Family = json.at("font");
        take(json, "boldFont", style.BoldFamily);
        take(json, "size", style.Size);
        take(json, "smallest", style.SmallestSize);
        take(json, "lineHeight", style.LineHeight);
        take(json, "balanced", style.IsBalanced);
        take(json, "outline", style.OutlineWidth);
        if (json.contains("styles")) style.Styles = styles(json.at("styles"));
        if (json.contains("color")) style.Color = color(json.at("color"), theme_.Colors);
        if (json.contains("outlineColor")) style.OutlineColor = color(json.at("outlineColor"), theme_.Colors);
        if (json.contains("shadow")) style.Shadow = shadow(json.at("shadow"));
        return style;
    }

    TextShadow shadow(const Json& json) const {
        TextShadow shadow;
        take(json, "x", shadow.Offset.x);
        if (json.contains("y")) shadow.Offset.y = -json.at("y").get<float>();
        take(json, "blur", shadow.Blur);
        take(json, "spread", shadow.Spread);
        if (json.contains("color")) shadow.Color = color(json.at("color"), theme_.Colors);
        return shadow;
    }

    ShapeLook shape(const Json& json) const {
        if (json.contains("svg")) return {{}, readFile_(json.at("svg"))};
        Colors colors = theme_.Colors;
        const Json* layers = &json;
        // The nearest colours win: those of the shape itself over those of the one that it is like.
        Colors own;
        while (layers->is_object()) {
            if (layers->contains("colors")) {
                for (const auto& [name, value] : layers->at("colors").items())
                    own.emplace(name, color(value, colors));
            }
            layers = &shapes_.at(layers->at("like").get<std::string>());
        }
        for (const auto& [name, value] : own) colors[name] = value;
        ShapeLook look;
        for (const Json& entry : *layers) look.Layers.push_back(layer(entry, colors));
        return look;
    }

    static ShapeLayer layer(const Json& json, const Colors& colors) {
        static const std::map<std::string, CornerShape> corners{{"round", CornerShape::Round},
                                                                {"hollow", CornerShape::Hollow},
                                                                {"hollowAbove", CornerShape::HollowAbove}};
        ShapeLayer layer;
        if (json.contains("corners")) layer.Corners = corners.at(json.at("corners"));
        take(json, "radius", layer.Radius);
        take(json, "largestRadius", layer.LargestRadius);
        take(json, "inset", layer.Inset);
        take(json, "x", layer.Offset.x);
        take(json, "y", layer.Offset.y);
        take(json, "across", layer.IsFilledAcross);
        take(json, "lineWidth", layer.LineWidth);
        take(json, "blur", layer.Blur);
        if (json.contains("line")) layer.Line = color(json.at("line"), colors);
        if (json.contains("fill")) {
            for (const Json& stop : json.at("fill")) layer.Fill.push_back(color(stop, colors));
        }
        return layer;
    }

    Theme& theme_;
    const Theme::FileReader& readFile_;
    Json shapes_;
};

// The entry of that name, or the given default with one line in the log.
template <class Value>
const Value& entryOr(const std::map<std::string, Value>& entries, const std::string& name,
                     const Value& missing) {
    if (auto found = entries.find(name); found != entries.end()) return found->second;
    static std::set<std::string> reported;
    if (reported.insert(name).second) zub::ZubLogger::LogError("The theme has no entry \"" + name + "\"");
    return missing;
}

} // namespace

Theme Theme::Parse(std::string_view json, const FileReader& readFile) {
    Theme theme;
    try {
        Reader(theme, readFile).Read(Json::parse(json, nullptr, true, true));
    } catch (const nlohmann::json::exception& error) {
        throw zub::FormatError(std::string("The theme is no valid JSON: ") + error.what());
    }
    return theme;
}

Theme Theme::Load(const TextResources& resources, const std::string& path) {
    return Parse(resources.Load(path), [&](const std::string& drawing) { return resources.Load(drawing); });
}

Color Theme::Color(const std::string& name) const {
    static const platform::Color missing{1, 0, 1, 1};
    return entryOr(Colors, name, missing);
}

float Theme::Size(const std::string& name) const {
    static const float missing = 16;
    return entryOr(Sizes, name, missing);
}

const TextStyle& Theme::Text(const std::string& name) const {
    static const TextStyle missing;
    return entryOr(Texts, name, missing);
}

const ShapeLook* Theme::FindShape(const std::string& name) const {
    auto found = Shapes.find(name);
    return found == Shapes.end() ? nullptr : &found->second;
}

} // namespace platform
