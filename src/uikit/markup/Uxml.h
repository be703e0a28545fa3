#pragma once

#include "foundation/ValueTypes.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/Geometry.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Sprite.h"
#include "platform/ui/WidgetValues.h"

#include <array>
#include <functional>
#include <string>
#include <string_view>

namespace pugi {
class xml_node;
}

namespace platform {
class Button;
struct ColorBlock;
} // namespace platform

namespace quelt {

class UxmlContext;

// Makes user interface from a markup page: an XML document, mostly from the game server. Each element becomes
// a copy of the template that the context has under its name, set up by its attributes (UxmlAttributes.cpp
// lists them):
//
//     <column spacing="8">
//         <heading text="News"/>
//         <picture image="https://news.example/dragon.png" preferredheight="180"/>
//         <button text="Read on" onclick="go:news/dragon"/>
//     </column>
//
// A value of the wrong form is an error that ends the page; nothing is left of it then.
class Uxml {
public:
    using Element = pugi::xml_node;
    using Object = platform::Object;

    static platform::Handle<Object> Generate(UxmlContext& context, const Element& element, Object& parent);
    // The steps of it: a copy of the template, its components with all attributes, and its place.
    static platform::Handle<Object> GenerateGraphic(UxmlContext& context, const Element& element);
    static Object& Decorate(UxmlContext& context, Object& object, const Element& element);
    static void SetupTransforms(UxmlContext& context, Object& object, const Element& element);

    // "res://" with a path in the game's bundles, an address whose picture has been fetched before, or the
    // name of one of the context's sprites. What cannot be found is the default sprite.
    static platform::SpritePtr GetSprite(const UxmlContext& context, const std::string& reference,
                                         platform::Vector4 border = {});

    // The value of an attribute, or the default when there is none.
    template <class T>
    static T GetAttr(const Element& element, const char* name, T def) {
        Optional(element, name, [&def](const std::string& text) { zub::TypeOf<T>().Parse(&def, text); });
        return def;
    }
    static std::string GetAttr(const Element& element, const char* name, const char* def);
    static platform::Color GetAttrColor(const Element& element, const char* name, platform::Color def);
    // The default together with every style that the attribute names.
    static platform::TextStyleSet GetAddAttr(const Element& element, const char* name,
                                             platform::TextStyleSet def);
    static platform::TextStyleSet ParseAddAttr(std::string_view text, platform::TextStyleSet def);
    // Calls the action with the text of the attribute if there is one.
    template <class Action>
    static void Optional(const Element& element, const char* name, Action action) {
        if (const char* text = Find(element, name)) action(std::string(text));
    }

    static platform::Vector2 ParseVector2(std::string_view text);
    static platform::Vector3 ParseVector3(std::string_view text);
    static platform::Vector4 ParseVector4(std::string_view text);
    static platform::Color ParseColor(std::string_view text);
    // Upper left, upper right, lower left, lower right.
    static std::array<platform::Color, 4> ParseVertexGradient(std::string_view text);
    static platform::Color NewColor(platform::Vector4 parts) { return {parts.x, parts.y, parts.z, parts.w}; }
    static platform::Color NewColor(platform::Vector3 parts) { return {parts.x, parts.y, parts.z, 1}; }

    template <class T, class Action>
    static void WithComponent(const Object& object, Action action) {
        if (const platform::Handle<T> component = object.Get<T>()) action(*component);
    }

    // `SetInt<Label>(object, element, "lines", [](Label& label, int lines) { ... })`: for the object's own
    // component, if it has one and the attribute is there.
    template <class T, class Action>
    static void SetString(const Object& object, const Element& element, const char* name, Action action) {
        Set<T, std::string>(object, element, name, action);
    }
    template <class T, class Action>
    static void SetInt(const Object& object, const Element& element, const char* name, Action action) {
        Set<T, int>(object, element, name, action);
    }
    template <class T, class Action>
    static void SetFloat(const Object& object, const Element& element, const char* name, Action action) {
        Set<T, float>(object, element, name, action);
    }
    template <class T, class Action>
    static void SetBool(const Object& object, const Element& element, const char* name, Action action) {
        Set<T, bool>(object, element, name, action);
    }
    template <class T, class Enum, class Action>
    static void SetEnum(const Object& object, const Element& element, const char* name, Action action) {
        Set<T, Enum>(object, element, name, action);
    }
    template <class T, class Action>
    static void SetColor(const Object& object, const Element& element, const char* name, Action action) {
        Set<T, platform::Color>(object, element, name, action);
    }
    template <class T, class Action>
    static void SetVector2(const Object& object, const Element& element, const char* name, Action action) {
        Set<T, platform::Vector2>(object, element, name, action);
    }

    // The same, but an object without such a component gets one.
    template <class T, class Action>
    static void CreateString(Object& object, const Element& element, const char* name, Action action) {
        Create<T, std::string>(object, element, name, action);
    }
    template <class T, class Action>
    static void CreateFloat(Object& object, const Element& element, const char* name, Action action) {
        Create<T, float>(object, element, name, action);
    }
    template <class T, class Enum, class Action>
    static void CreateEnum(Object& object, const Element& element, const char* name, Action action) {
        Create<T, Enum>(object, element, name, action);
    }

    // Changes some of a button's tints.
    static void SetColor(platform::Button& button, const std::function<void(platform::ColorBlock&)>& action);

private:
    // Null when there is none.
    static const char* Find(const Element& element, const char* name);

    template <class Value>
    static Value Parse(const std::string& text) {
        Value value{};
        zub::TypeOf<Value>().Parse(&value, text);
        return value;
    }
    template <class T, class Value, class Action>
    static void Set(const Object& object, const Element& element, const char* name, Action action) {
        WithComponent<T>(object, [&](T& component) {
            Optional(element, name, [&](const std::string& text) { action(component, Parse<Value>(text)); });
        });
    }
    template <class T, class Value, class Action>
    static void Create(Object& object, const Element& element, const char* name, Action action) {
        Optional(element, name,
                 [&](const std::string& text) { action(*object.GetOrAdd<T>(), Parse<Value>(text)); });
    }
};

} // namespace quelt
