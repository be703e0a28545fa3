/*
 * Shows a note copied from the "tooltip" template next to an object once the pointer has rested on
 * it for Delay seconds. Entering schedules Show, while leaving or being disabled runs Hide, which
 * drops both the pending call and the note. Show fills the copy, has it laid out and only then
 * calls PlaceNote, because the position depends on the finished size. While note_ is set, a
 * further Show does nothing.
 */
#include "platform/ui/Tooltip.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/ui/LayoutElement.h"
#include "platform/ui/TextMesh.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

// From the object to the note: the height of the tip that points at it.
constexpr float TipHeight = 12;
constexpr float TipFromEdge = 20;
constexpr float ScreenMargin = 8;
constexpr float FadeSeconds = 0.12f;
constexpr float LongestLine = 340;

const zub::Member members[] = {
    zub::Field<&Tooltip::Title>("tooltip.title"), zub::Field<&Tooltip::Text>("tooltip"),
    zub::Field<&Tooltip::Icon>("tooltip.icon"), zub::Field<&Tooltip::Delay>("tooltip.delay")};

} // namespace

const zub::MemberTable Tooltip::Members{"Tooltip", &Component::Members, members};

void Tooltip::OnPointerEnter(PointerRecord& record) {
    // Touches start no delay. The IsScheduled test keeps a repeated enter from queuing a second
    // Show.
    if (!record.IsTouch && !IsScheduled<&Tooltip::Show>()) Schedule<&Tooltip::Show>(Delay);
}

void Tooltip::OnPointerExit(PointerRecord&) {
    Hide();
}

void Tooltip::OnDisabled() {
    Hide();
}

void Tooltip::Hide() {
    Cancel<&Tooltip::Show>();
    if (note_) note_->Destroy();
    note_ = {};
}

void Tooltip::Show() {
    Handle<Canvas> canvas = Canvas::Of(Owner());
    if (note_ || !canvas || (Title.empty() && Text.empty())) return;
    note_ = Copy(Template::Need("tooltip"), canvas->Owner());
    if (Handle<Label> title = note_->InChildren<Label>(Search::All)) {
        title->SetText(Title);
        title->Owner().SetActive(!Title.empty());
    }
    if (Handle<TextMesh> text = note_->InChildren<TextMesh>(Search::All)) {
        text->SetText(Text);
        text->Owner().SetActive(!Text.empty());
        // The measured width is rounded up with one unit to spare, and capped: a text 200.3 wide
        // asks for 202, one 500 wide for 340.
        text->Owner().GetOrAdd<LayoutElement>()->PreferredWidth =
            std::min(LongestLine, std::ceil(text->SizeAt(0).x) + 1);
    }
    if (Handle<Object> icon = note_->Child("Icon")) {
        icon->Need<Image>().SetSprite(Icon);
        icon->SetActive(Icon != nullptr);
    }
    Layout::Update(*note_);
    PlaceNote();
    if (Handle<CanvasGroup> group = note_->Get<CanvasGroup>()) {
        group->SetAlpha(0);
        Animate(Change(*group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 1.f), FadeSeconds);
    }
}

void Tooltip::PlaceNote() {
    Handle<Object> whole = note_->Parent();
    Rect own = Box().LocalRect(), screen = whole->Box().LocalRect();
    // The object's corners go through world space into the space of the note's parent, so that all
    // sums below share one coordinate system.
    Vector2 low = whole->Place().ToLocal(Place().ToWorld({own.x, own.y})).Flat();
    Vector2 high = whole->Place().ToLocal(Place().ToWorld({own.Right(), own.Top()})).Flat();
    Vector2 size = note_->Box().Size();
    bool isAbove = high.y + TipHeight + size.y <= screen.Top() - ScreenMargin;
    float middle = (low.x + high.x) / 2;
    // The max keeps the upper bound from falling below the lower one when the note is wider than
    // the screen, which std::clamp does not allow. On a screen from 0 to 1000 a note 200 wide may
    // start at 8 to 792; an object with its middle at 900 wants 860 and gets 792, and the tip then
    // stands at 108 within the note.
    float farthest = std::max(screen.x + ScreenMargin, screen.Right() - ScreenMargin - size.x);
    float left = std::clamp(middle - TipFromEdge * 2, screen.x + ScreenMargin, farthest);
    float bottom = isAbove ? high.y + TipHeight : low.y - TipHeight - size.y;
    RectTransform& box = note_->Box();
    // With anchors and pivot at zero the position counts from the parent's lower left corner,
    // hence the subtraction of screen.x and screen.y.
    box.SetAnchorMin({});
    box.SetAnchorMax({});
    box.SetPivot({});
    box.SetAnchoredPosition({left - screen.x, bottom - screen.y});
    Handle<Object> tip = note_->Child("Tip");
    if (!tip) return;
    float at = std::clamp(middle - left, TipFromEdge, std::max(TipFromEdge, size.x - TipFromEdge));
    // A note above the object has its tip on the lower edge; a note below has it on the upper
    // edge, mirrored by the negative scale.
    tip->Box().SetAnchorMin({0, isAbove ? 0.f : 1.f});
    tip->Box().SetAnchorMax({0, isAbove ? 0.f : 1.f});
    tip->Box().SetAnchoredPosition({at, 0});
    tip->Place().SetLocalScale({1, isAbove ? 1.f : -1.f, 1});
}

} // namespace platform
