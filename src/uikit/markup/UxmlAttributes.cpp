/*
 * Applies the attributes of an element to the components that its object has. Decorate goes
 * through a fixed list of component types; for each one present, the matching decorate overload
 * reads its attributes and writes them to the component, and afterwards the context's custom
 * processors get their turn. Where an overload passes the component's current value as the
 * default, an absent attribute keeps the template's setting; where it passes a constant, the
 * constant wins.
 */
#include "platform/core/scene/SceneValues.h"
#include "platform/ui/Button.h"
#include "platform/ui/Dropdown.h"
#include "platform/ui/Fitters.h"
#include "platform/ui/Image.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "platform/ui/LayoutGroup.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TextMesh.h"
#include "platform/ui/Toggle.h"
#include "uikit/markup/ImagePlaceholder.h"
#include "uikit/markup/Uxml.h"
#include "uikit/markup/UxmlContext.h"

#include <cmath>
#include <pugixml.hpp>

// The attributes of markup pages, component by component. What is read by GetAttr replaces the template's own
// setting also when the attribute is absent, which page authors rely on.

namespace quelt {

using namespace platform;

namespace {

using Element = Uxml::Element;

constexpr Color ShadowColor{0, 0, 0, 0.5f};

void decorate(UxmlContext&, Label& label, const Element& element) {
    label.SetText(Uxml::GetAttr(element, "text", ""));
    label.SetPlacing(Uxml::GetAttr(element, "alignment", Anchor::MiddleCenter));

    // Works on a copy and writes it back at the end, so parts of the style that are not touched
    // here, such as a shadow without its attribute, stay as in the template.
    TextStyle style = label.Writing();
    style.Size = float(Uxml::GetAttr(element, "fontsize", 16));
    style.Styles = unsigned(Uxml::GetAttr(element, "fontstyle", FontStyle::Normal));
    style.Color = Uxml::GetAttrColor(element, "color", style.Color);
    const auto up = Uxml::GetAttr(element, "verticaloverflow", VerticalOverflow::Overflow);
    // Anything but Overflow cuts the text off.
    style.Overflow = up == VerticalOverflow::Overflow ? TextOverflow::Shown : TextOverflow::CutOff;
    const auto across = Uxml::GetAttr(element, "horizontaloverflow", HorizontalOverflow::Overflow);
    style.IsWrapped = across == HorizontalOverflow::Wrap;
    // Zero drops a range that the template may have set; only the attribute brings one back.
    style.SmallestSize = 0;
    // Has to follow the font size, which it replaces: a range of 10.5 and 24 gives a smallest size
    // of 10 and a size of 24.
    Uxml::Optional(element, "bestfit", [&style](const std::string& text) {
        const Vector2 range = Uxml::ParseVector2(text);
        style.SmallestSize = std::trunc(range.x);
        style.Size = std::trunc(range.y);
    });
    Uxml::Optional(element, "shadow", [&](const std::string& text) {
        style.Shadow = TextShadow{.Offset = Uxml::ParseVector2(text),
                                  .Color = Uxml::GetAttrColor(element, "shadowcolor", ShadowColor)};
    });
    label.SetWriting(style);
}

void decorate(UxmlContext&, TextMesh& label, const Element& element) {
    label.SetText(Uxml::GetAttr(element, "text", ""));

    TextStyle style = label.Writing();
    style.Size = float(Uxml::GetAttr(element, "fontsize", 16));
    // Starts from an empty set, so styles of the template do not remain.
    style.Styles = Uxml::GetAddAttr(element, "fontstyle", {}).Styles;
    style.Alignment =
        Uxml::GetAttr(element, "alignment", TextAlignment{AcrossAlignment::Center, UpAlignment::Top});
    style.Color = Uxml::GetAttrColor(element, "color", style.Color);
    style.OutlineColor = Uxml::GetAttrColor(element, "outlinecolor", style.OutlineColor);
    style.OutlineWidth = Uxml::GetAttr(element, "outlinewidth", style.OutlineWidth);
    // Four numbers here, but two for a Label: the first two are the offset, the others fill the
    // members of TextShadow between offset and color.
    Uxml::Optional(element, "shadow", [&](const std::string& text) {
        const Vector4 shadow = Uxml::ParseVector4(text);
        style.Shadow = TextShadow{{shadow.x, shadow.y},
                                  shadow.z,
                                  shadow.w,
                                  Uxml::GetAttrColor(element, "shadowcolor", ShadowColor)};
    });
    Uxml::Optional(element, "gradient",
                   [&](const std::string& text) { style.Gradient = Uxml::ParseVertexGradient(text); });
    label.SetWriting(style);
}

void decorate(UxmlContext& context, Image& image, const Element& element) {
    // The border is read only together with a new sprite; without the attribute the template's
    // sprite stays.
    Uxml::Optional(element, "image", [&](const std::string& reference) {
        const Vector4 border = Uxml::GetAttr(element, "sprite.border", Vector4{});
        image.SetSprite(Uxml::GetSprite(context, reference, border));
    });
    image.SetColor(Uxml::GetAttrColor(element, "image.color", image.Color()));
    // The mere presence of the attribute makes the image a simple one, even when its value is
    // false.
    Uxml::Optional(element, "image.preserveaspect", [&](const std::string&) {
        image.Type = ImageType::Simple;
        image.PreserveAspect = Uxml::GetAttr(element, "image.preserveaspect", false);
    });
}

// The target takes the same attributes as an image of the object's own. Either handle may be empty
// and is then left out.
void decorate(UxmlContext& context, ImagePlaceholder& placeholder, const Element& element) {
    if (placeholder.target) decorate(context, *placeholder.target, element);
    if (!placeholder.fitter) return;
    placeholder.fitter->Ratio = Uxml::GetAttr(element, "image.aspectratio", placeholder.fitter->Ratio);
}

void decorate(UxmlContext& context, Button& button, const Element& element) {
    if (const Handle<Label> label = button.Owner().InChildren<Label>(Search::All)) {
        label->SetText(Uxml::GetAttr(element, "text", label->Text()));
        label->SetColor(Uxml::GetAttrColor(element, "text.color", label->Color()));
    }
    // A button without the attribute still calls the handler, with "nohandler" as its link.
    const std::string link = Uxml::GetAttr(element, "onclick", "nohandler");
    // The click comes long after the page is built, so the context is held by a handle and tested
    // then. Its handler is looked up at the click, too, and may be set or exchanged after the page
    // was made.
    button.OnClick.Add([context = Handle(context), link] {
        if (context && context->ClickHandler) context->ClickHandler(link);
    });
    button.SetInteractable(Uxml::GetAttr(element, "interactable", true));
    constexpr std::pair<const char*, Color ColorBlock::*> tints[] = {
        {"color.highlight", &ColorBlock::Highlighted},
        {"color.normal", &ColorBlock::Normal},
        {"color.pressed", &ColorBlock::Pressed}};
    // A tint that is not named keeps its value. Naming a single one is enough for SetColor to
    // change the button's transition.
    for (const auto& [name, tint] : tints)
        Uxml::Optional(element, name, [&button, tint = tint](const std::string& text) {
            Uxml::SetColor(button, [&](ColorBlock& colors) { colors.*tint = Uxml::ParseColor(text); });
        });
}

void decorate(UxmlContext&, Dropdown& dropdown, const Element& element) {
    // The options go in before the value that chooses among them.
    dropdown.SetOptions(Uxml::GetAttr(element, "options", std::vector<std::string>{"NoOption"}));
    dropdown.SetValue(Uxml::GetAttr(element, "value", 0));
}

void decorate(UxmlContext&, Toggle& toggle, const Element& element) {
    // Unlike a button, a toggle without a text attribute loses the label text of its template.
    if (const Handle<Label> label = toggle.Owner().InChildren<Label>(Search::All))
        label->SetText(Uxml::GetAttr(element, "text", ""));
    toggle.SetOn(Uxml::GetAttr(element, "ison", true));
}

void decorate(UxmlContext&, ScrollView& view, const Element& element) {
    // A view scrolls in neither direction unless the page says so. Its content and scroll position
    // follow in Generate, once the children exist.
    view.Horizontal = Uxml::GetAttr(element, "horizontal", false);
    view.Vertical = Uxml::GetAttr(element, "vertical", false);
    view.Sensitivity = Uxml::GetAttr(element, "sensitivity", 50.f);
}

void decorate(UxmlContext&, InputField& field, const Element& element) {
    field.SetText(Uxml::GetAttr(element, "text", ""));
    if (field.Placeholder) field.Placeholder->SetText(Uxml::GetAttr(element, "placeholder", ""));
    field.ContentType = Uxml::GetAttr(element, "contenttype", ContentType::Standard);
}

// Shared by both layouts, which differ only in whether width is forced by default: the vertical
// one does so, the horizontal one does not.
void decorate(LayoutGroup& group, const Element& element, bool forcesWidth) {
    group.Spacing = float(Uxml::GetAttr(element, "spacing", 0));
    group.Alignment = Uxml::GetAttr(element, "alignment", Anchor::UpperLeft);
    group.ControlHeight = Uxml::GetAttr(element, "controlheight", true);
    group.ControlWidth = Uxml::GetAttr(element, "controlwidth", true);
    group.ForceHeight = Uxml::GetAttr(element, "forceheight", false);
    group.ForceWidth = Uxml::GetAttr(element, "forcewidth", forcesWidth);
    const Vector4 padding = Uxml::GetAttr(element, "padding", Vector4{});
    // The four numbers go to the padding in the order written and lose their fractions: 8.9
    // becomes 8.
    group.Padding = {std::trunc(padding.x), std::trunc(padding.y), std::trunc(padding.z),
                     std::trunc(padding.w)};
}

void decorate(UxmlContext&, VerticalLayout& group, const Element& element) {
    decorate(group, element, true);
}

void decorate(UxmlContext&, HorizontalLayout& group, const Element& element) {
    decorate(group, element, false);
}

// Calls the overloads in the order of the type list and skips types that the object lacks; an
// object with both an Image and a Button is set up by both. A new overload must stand above this
// template, or the call inside does not find it.
template <class... Components>
void decorateAll(UxmlContext& context, Object& object, const Element& element) {
    (Uxml::WithComponent<Components>(object,
                                     [&](Components& component) { decorate(context, component, element); }),
     ...);
}

} // namespace

void Uxml::SetColor(Button& button, const std::function<void(ColorBlock&)>& action) {
    // The action changes the button's own colors in place.
    action(button.Colors);
    // The looks of the theme have no tints.
    if (button.Transition == Transition::Look) button.Transition = Transition::ColorTint;
}

Object& Uxml::Decorate(UxmlContext& context, Object& object, const Element& element) {
    // A component type missing from this list is not decorated, even if it has an overload.
    decorateAll<Label, TextMesh, Image, ImagePlaceholder, Button, Dropdown, Toggle, ScrollView, InputField,
                VerticalLayout, HorizontalLayout>(context, object, element);
    // Runs last, so custom processors see the built-in attributes already applied and can change
    // the outcome.
    context.Process(&UxmlCustomProcessor::ProcessElement, object, element);
    return object;
}

} // namespace quelt
