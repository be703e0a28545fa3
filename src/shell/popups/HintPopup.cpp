/*
 * Shows a short note beside an object, keeps it within the canvas and takes it away after a time
 * or at a touch. Show sets the text, places the note against the sender, moves it under
 * originRoot, corrects its position and then activates it. Activation starts the opening animation
 * through OnEnabled, and deactivation by either way of closing ends the timer and tweens through
 * OnDisabled.
 */
#include "shell/popups/HintPopup.h"

#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Input.h"
#include "platform/ui/Layout.h"
#include "platform/ui/LayoutElement.h"
#include "platform/ui/TextMesh.h"

#include <algorithm>
#include <cmath>

using platform::CanvasGroup;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

// Between a hint and the edge of the screen.
constexpr float margin = 8;
constexpr float longestLine = 480;

const zub::Member members[] = {
    Field<&HintPopup::animationDuration>("animationDuration"),
    Required(Field<&HintPopup::originRoot>("originRoot")),
    Required(Field<&HintPopup::canvasGroup>("canvasGroup")),
    Required(Field<&HintPopup::tmp>("tmp")),
    Field<&HintPopup::defaultSecondsToClose>("defaultSecondsToClose"),
};

} // namespace

const zub::MemberTable HintPopup::Members{"HintPopup", &Component::Members, members};

void HintPopup::Show(platform::Object& sender, std::string message) {
    constexpr platform::Vector2 middle{0.5f, 0.5f};
    Show(sender, {std::move(message), middle, middle, middle});
}

void HintPopup::Show(platform::Object& sender, const HintPopupSettings& settings,
                     std::optional<float> secondsToClose) {
    originRoot->SetActive(true);
    // Switching off first makes a hint that is still open end its timer and tweens, so that the
    // activation below starts it afresh.
    Owner().SetActive(false);
    tmp->SetText(zub::ReplaceAll(settings.Message, "[NEWLINE]", "\n"));
    // The measured width is rounded up with 1 to spare and then capped: 200.3 gives 202, while 700
    // gives 480.
    tmp->Owner().GetOrAdd<platform::LayoutElement>()->PreferredWidth =
        std::min(longestLine, std::ceil(tmp->SizeAt(0).x) + 1);

    // The anchors and offset are meant relative to the sender, so the hint is its child while they
    // are set. It moves to originRoot before MoveIntoSight, which reckons in that object's local
    // space.
    Owner().SetParent(sender);
    Box().SetAnchorMin(settings.Anchors);
    Box().SetAnchorMax(settings.Anchors);
    Box().SetPivot(settings.Pivot);
    Box().SetAnchoredPosition(settings.Offset);
    Owner().SetParent(originRoot);

    MoveIntoSight();
    Owner().SetActive(true);
    // The timer must start last: MoveIntoSight switches the hint on and off again, and OnDisabled
    // would stop a timer started earlier.
    CloseAfter(secondsToClose);
}

void HintPopup::MoveIntoSight() {
    const auto canvas = platform::Canvas::Of(Owner());
    if (!canvas) return;
    // The size follows from the text.
    Owner().SetActive(true);
    platform::Layout::Update(Owner());
    Owner().SetActive(false);
    const platform::Object& root = *originRoot;
    const platform::Rect screen = canvas->Box().LocalRect();
    // Canvas corners go through world space into the local space of originRoot, where they can be
    // compared with the hint's local position.
    const auto toRoot = [&](platform::Vector2 corner) {
        return root.Place().ToLocal(canvas->Place().ToWorld(corner)).Flat();
    };
    const platform::Vector2 size = Box().Size(), pivot = Box().Pivot();
    const platform::Vector2 low = toRoot({screen.x, screen.y}), high = toRoot({screen.Right(), screen.Top()});
    // Clamps the pivot, not an edge; share is the part of the length that lies before it. From 0
    // to 800 with length 200 and share 0.5 the pivot may lie between 108 and 692, so 50 becomes
    // 108. With length 800 the limits cross at 408 and 392, and the hint is centred at 400.
    const auto within = [](float place, float from, float to, float length, float share) {
        const float least = from + margin + length * share, most = to - margin - length * (1 - share);
        return least > most ? (least + most) / 2 : std::clamp(place, least, most);
    };
    platform::Vector3 place = Place().LocalPosition();
    place.x = within(place.x, low.x, high.x, size.x, pivot.x);
    place.y = within(place.y, low.y, high.y, size.y, pivot.y);
    Place().SetLocalPosition(place);
}

// A new call replaces the running timer, so the time counts from the latest call.
void HintPopup::CloseAfter(std::optional<float> seconds) {
    StopRoutine(closeCoroutine);
    closeCoroutine = StartRoutine(CloseRoutine(seconds.value_or(defaultSecondsToClose)));
}

zub::Routine HintPopup::CloseRoutine(float seconds) {
    co_await zub::Seconds(seconds);
    Owner().SetActive(false);
}

// Only the height starts from 0; the x and z scale stay as they are.
void HintPopup::OnEnabled() {
    isNextTouch_ = false;
    const platform::Vector3 scale = Place().LocalScale();
    Place().SetLocalScale({scale.x, 0, scale.z});
    canvasGroup->SetAlpha(0);
    canvasTween =
        platform::Animate(platform::Change(*canvasGroup, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 1.f),
                          animationDuration, {.Ease = platform::Ease::InQuad});
    transformTween = platform::Animate(platform::ScaleAxis(Owner(), platform::Axis::Y, 1), animationDuration);
}

void HintPopup::OnFrame() {
    const platform::Input& input = platform::Input::Current();
    const bool isTouched = input.IsHeld(platform::PointerButton::Left) || input.TouchCount() > 0;
    // The finger that asked for the hint counts until it has been lifted.
    if (isTouched && isNextTouch_) Owner().SetActive(false);
    // Set after the test, so a touch counts only if the frame before had none. A finger still down
    // at the opening keeps this false until it lifts.
    isNextTouch_ = !isTouched;
}

void HintPopup::OnDisabled() {
    StopRoutine(closeCoroutine);
    canvasTween.Kill();
    transformTween.Kill();
}

} // namespace quelt
