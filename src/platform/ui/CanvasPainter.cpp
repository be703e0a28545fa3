/*
 * Walks the object tree depth first and fills the draw list, so parents are drawn before their
 * children and later siblings after earlier ones. The alpha of the groups is multiplied on the way
 * down, and masks clip their children. Each object shows its Graphic or, without one, its canvas
 * guest and its placeholder.
 */
#include "platform/ui/CanvasPainter.h"

#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/Placeholder.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/drawing/CanvasGuest.h"
#include "platform/drawing/DrawGroup.h"
#include "platform/drawing/DrawList.h"
#include "platform/drawing/TextLayout.h"
#include "platform/drawing/TextPicture.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Graphic.h"

#include <map>

namespace platform {

namespace {

constexpr Color PlaceholderGround{0.45f, 0, 0.45f, 0.9f};

// Kept, so that a screen with a gap can rest like any other.
TextPicture& messageText(const std::string& message) {
    // One picture for each distinct message, kept until the program ends. Gaps with the same
    // message share it, which is why the box is set anew before each drawing.
    static std::map<std::string, TextPicture> texts;
    auto [entry, isNew] = texts.try_emplace(message);
    if (!isNew) return entry->second;
    TextStyle style;
    style.Family = "DejaVu Sans Condensed";
    style.Size = 14;
    style.Overflow = TextOverflow::CutOff;
    style.Margins = {8, 6, 8, 6};
    entry->second.SetStyle(style);
    entry->second.SetText(message);
    return entry->second;
}

void drawPlaceholder(DrawList& list, const std::string& message, Rect place) {
    list.DrawRectangle(place, PlaceholderGround);
    TextPicture& text = messageText(message);
    text.SetBox(place.Size());
    text.Draw(list, {place.x, place.Top()});
}

// The canvas in the world over which a canvas within it rises: for notes, which lie over the cards around it.
Handle<Canvas> groundBelow(const Handle<Canvas>& canvas) {
    if (!canvas || canvas->Order == 0) return {};
    Handle<Canvas> ground = Canvas::Of(canvas->Owner());
    // Only a canvas within another one in the world gets a ground; on the screen the order has no
    // effect here.
    return ground == canvas || ground->IsOnScreen() ? nullptr : ground;
}

} // namespace

void CanvasPainter::Draw(Object& object, float alpha) {
    if (!object.IsActive()) return;
    Handle<CanvasGroup> group = object.Get<CanvasGroup>();
    if (group && group->IsEnabled()) alpha *= group->Alpha();
    // Alphas multiply, so 0.5 within 0.5 leaves 0.25. At 0 the whole branch is skipped, children
    // included.
    if (alpha <= 0) return;
    Handle<Canvas> canvas = object.Get<Canvas>();
    if (canvas && !canvas->IsSeenFrom(list_.View().Position())) return;
    Handle<Canvas> ground = groundBelow(canvas);
    if (ground) DrawGroup::Enter(list_, object, canvas->Order);
    DrawGraphic(object, alpha);
    Handle<Mask> mask = object.Get<Mask>();
    bool isCut = mask && mask->IsEnabled();
    if (isCut) {
        // Set again because DrawGraphic can return before it sets the place, and the clip is given
        // in this object's own space.
        list_.SetPlace(object.Place().LocalToWorld());
        list_.PushClip(object.Box().LocalRect());
    }
    for (int i = 0; i < object.ChildCount(); ++i) Draw(*object.Child(i), alpha);
    // Must match the PushClip above, or the clip would reach the siblings that follow.
    if (isCut) list_.PopClip();
    // Back to the group of the ground, so that what is drawn next does not rise with this canvas.
    if (ground) DrawGroup::Enter(list_, ground->Owner(), ground->Order);
}

void CanvasPainter::DrawGraphic(Object& object, float alpha) {
    Handle<Graphic> graphic = object.Get<Graphic>();
    // An object with a Graphic never gets to DrawOther, even when the graphic is not running.
    if (!graphic) return DrawOther(object, alpha);
    if (!graphic->IsRunning()) return;
    Tint tint = graphic->OwnTint();
    tint.Color.a *= alpha;
    if (tint.Color.a <= 0) return;
    list_.SetPlace(object.Place().LocalToWorld());
    Guarded([&] { graphic->Draw({list_, shapes_, tint}); });
}

void CanvasPainter::DrawOther(Object& object, float alpha) {
    if (Handle<CanvasGuest> guest = object.Get<CanvasGuest>())
        Guarded([&] { guest->DrawOnCanvas(list_, alpha); });
    Handle<Placeholder> gap = object.Get<Placeholder>();
    if (!gap) return;
    list_.SetPlace(object.Place().LocalToWorld());
    drawPlaceholder(list_, gap->Message, object.Box().LocalRect());
}

void CanvasPainter::DrawStrayPlaceholders(float scale) {
    Affine place;
    place.X.x = place.Y.y = scale;
    list_.SetPlace(place);
    float y = 20;
    for (const Handle<Placeholder>& gap : FindAll<Placeholder>()) {
        // Those on a canvas are drawn by DrawOther, in their own place.
        if (Canvas::Of(gap->Owner())) continue;
        drawPlaceholder(list_, gap->Message, {20, y, 500, 60});
        y += 70;
    }
}

} // namespace platform
