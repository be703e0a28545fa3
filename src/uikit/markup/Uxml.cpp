/*
 * Builds a tree of objects from an XML element. Generate copies the template, has it decorated,
 * recurses into the child elements and only then attaches the finished piece to its parent and
 * sets its place. Until the end an Unfinished guard owns the piece, so an exception at any depth
 * takes down what was built so far. GetSprite serves the image attributes and chooses between
 * bundles, fetched pictures and the context's sprites.
 */
#include "uikit/markup/Uxml.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/scene/SceneValues.h"
#include "platform/core/scene/Template.h"
#include "platform/drawing/Picture.h"
#include "platform/ui/Fitters.h"
#include "platform/ui/LayoutElement.h"
#include "platform/ui/ScrollView.h"
#include "uikit/markup/UxmlContext.h"
#include "uikit/markup/UxmlImages.h"

#include <pugixml.hpp>

namespace quelt {

using namespace platform;

namespace {

constexpr std::string_view ResourcePrefix = "res://";

// Takes an unfinished piece of a page away when something has gone wrong.
struct Unfinished {
    Handle<Object> Piece;

    // Does nothing after Keep, which empties the handle.
    ~Unfinished() {
        if (Piece) Piece->Destroy();
    }
    void Keep() { Piece = {}; }
};

// A scroll view takes its children into the viewport, whose content from the template is removed
// first: Generate later takes the viewport's first child as the content.
Object& placeForChildren(Object& object) {
    const Handle<ScrollView> view = object.Get<ScrollView>();
    if (!view || !view->Viewport) return object;
    view->Viewport->DestroyChildren();
    return *view->Viewport;
}

// A sprite is returned as it is and a texture is wrapped in a new one. Without a loader, or when
// the asset is neither, the result is null.
SpritePtr fromResources(const UxmlContext& context, const std::string& path) {
    const UxmlContext::Asset asset =
        context.ResourceLoader ? context.ResourceLoader(path) : UxmlContext::Asset{};
    if (const auto* sprite = std::get_if<SpritePtr>(&asset)) return *sprite;
    if (const auto* texture = std::get_if<TexturePtr>(&asset); texture && *texture)
        return Sprite::Of(*texture);
    return nullptr;
}

// Looks only into the cache and never fetches; null means that the picture is not there or cannot
// be decoded.
SpritePtr fromWeb(const std::string& address, Vector4 border) {
    const std::optional<std::string> bytes = UxmlImages::LoadCachedImage(address);
    if (!bytes) return nullptr;
    try {
        const auto picture =
            Picture::Decode({reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size()});
        return Sprite::Of(Texture::Of(picture, TextureUse::Scaled), border);
    } catch (const zub::FormatError&) {
        zub::ZubLogger::LogWarning("What came from " + address + " is no picture");
        // So that it is fetched again the next time.
        UxmlImages::Forget(address);
        return nullptr;
    }
}

SpritePtr byName(const UxmlContext& context, const std::string& name) {
    // Pages do not know from which bundle a sprite comes: "icons/cog" is "cog".
    const auto isMeant = [&name](const std::string& asset) {
        // Without a stroke rfind gives npos, and npos + 1 is 0, so the whole name is compared.
        // Only the last part of the asset's name counts, so a reference that itself contains a
        // stroke matches nothing.
        return zub::EqualsIgnoreCase(std::string_view(asset).substr(asset.rfind('/') + 1), name);
    };
    for (const SpritePtr& sprite : context.Sprites)
        if (sprite && isMeant(sprite->Name)) return sprite;
    return nullptr;
}

} // namespace

Handle<Object> Uxml::Generate(UxmlContext& context, const Element& element, Object& parent) {
    // From here on the guard owns the copy. The children hang below it, so destroying it takes
    // them along.
    Unfinished object{GenerateGraphic(context, element)};
    Object& made = Decorate(context, *object.Piece, element);
    Object& place = placeForChildren(made);
    // Text and comments between the elements are passed over.
    for (const Element& child : element.children())
        if (child.type() == pugi::node_element) Generate(context, child, place);

    const Handle<ScrollView> view = made.Get<ScrollView>();
    if (view) {
        if (place.ChildCount() == 0)
            throw zub::InvalidOperationError("A scroll view needs something to scroll");
        // Only the first child scrolls; a page that wants more has to put them into one container.
        view->Content = place.Child(0);
    }
    made.SetParent(parent, Keep::LocalPlace);
    made.Place().SetLocalPosition({});
    SetupTransforms(context, made, element);
    // Unlike ProcessElement, which Decorate calls before there are children, this step sees the
    // element complete and in its parent.
    context.Process(&UxmlCustomProcessor::PostProcessElement, made, element);
    // Scroll positions wait until the content is assigned and the box has its place.
    SetFloat<ScrollView>(made, element, "vscrollto",
                         [](ScrollView& one, float position) { one.SetVerticalPosition(position); });
    SetFloat<ScrollView>(made, element, "hscrollto",
                         [](ScrollView& one, float position) { one.SetHorizontalPosition(position); });
    object.Keep();
    return made;
}

// The first template with exactly this name wins. An unknown element still becomes an object, so
// its children are made and the rest of the page goes on.
Handle<Object> Uxml::GenerateGraphic(UxmlContext& context, const Element& element) {
    for (const UxmlPrefab& prefab : context.Prefabs)
        if (prefab.Name == element.name() && prefab.Prefab) return Copy(prefab.Prefab);
    const Handle<Object> missing = Object::Make("MissingContextPrefab");
    missing->Box();
    return missing;
}

void Uxml::SetupTransforms(UxmlContext&, Object& object, const Element& element) {
    RectTransform& box = object.Box();
    // Filling the parent comes first, since the defaults below are read back from the box: an
    // absent attribute keeps the value of a filling box, not the template's.
    box.FillParent();
    object.Place().SetLocalScale(1);
    box.SetSizeDelta(GetAttr(element, "sizedelta", box.SizeDelta()));
    box.SetAnchoredPosition(GetAttr(element, "anchoredposition", box.AnchoredPosition()));
    box.SetAnchorMin(GetAttr(element, "anchormin", box.AnchorMin()));
    box.SetAnchorMax(GetAttr(element, "anchormax", box.AnchorMax()));
    box.SetPivot(GetAttr(element, "pivot", box.Pivot()));

    using Size = LayoutElement;
    // These add the layout component only when the attribute is there, so a plain element gets
    // none.
    CreateFloat<Size>(object, element, "flexiblewidth", [](Size& to, float is) { to.FlexibleWidth = is; });
    CreateFloat<Size>(object, element, "flexibleheight", [](Size& to, float is) { to.FlexibleHeight = is; });
    CreateFloat<Size>(object, element, "preferredwidth", [](Size& to, float is) { to.PreferredWidth = is; });
    CreateFloat<Size>(object, element, "preferredheight",
                      [](Size& to, float is) { to.PreferredHeight = is; });
    using Fitter = ContentFitter;
    CreateEnum<Fitter, FitMode>(object, element, "verticalfit",
                                [](Fitter& to, FitMode is) { to.VerticalFit = is; });
    CreateEnum<Fitter, FitMode>(object, element, "horizontalfit",
                                [](Fitter& to, FitMode is) { to.HorizontalFit = is; });

    object.SetName(GetAttr(element, "name", object.Name()));
    // The template may be switched off; its copy is not to be.
    object.SetActive(true);
}

SpritePtr Uxml::GetSprite(const UxmlContext& context, const std::string& reference, Vector4 border) {
    SpritePtr sprite;
    // The border is used for web pictures only; sprites from bundles and from the context come
    // with their own settings.
    if (reference.starts_with(ResourcePrefix))
        sprite = fromResources(context, reference.substr(ResourcePrefix.size()));
    else if (UxmlImages::IsWebAddress(reference))
        sprite = fromWeb(reference, border);
    else
        sprite = byName(context, reference);
    // An empty reference that finds nothing stays null, which leaves the image without a sprite;
    // any other failure gives the default sprite.
    return sprite || reference.empty() ? sprite : context.DefaultSprite;
}

} // namespace quelt
