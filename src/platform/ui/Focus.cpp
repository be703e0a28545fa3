#include "platform/ui/Focus.h"

#include "platform/core/scene/SceneManager.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/Handlers.h"
#include "platform/ui/Selectable.h"

#include <cmath>
#include <limits>

namespace platform {

namespace {

Vector2 centerOf(const Selectable& control) {
    return control.Place().ToWorld(control.Box().LocalRect().Center()).Flat();
}

struct Arrow {
    Key Pressed;
    FocusWay Way;
    Vector2 Direction;
};
constexpr Arrow arrows[] = {{Key::Up, FocusWay::Up, {0, 1}},
                            {Key::Down, FocusWay::Down, {0, -1}},
                            {Key::Left, FocusWay::Left, {-1, 0}},
                            {Key::Right, FocusWay::Right, {1, 0}}};

} // namespace

void Focus::Select(Handle<Object> object) {
    if (object == selected_) return;
    Handle<Object> before = std::exchange(selected_, object);
    CallHandlers<SelectHandler>(before, [](SelectHandler& handler) { handler.OnDeselect(); });
    if (selected_ == object)
        CallHandlers<SelectHandler>(object, [](SelectHandler& handler) { handler.OnSelect(); });
}

void Focus::PointerPressed(Handle<Object> target) {
    isShown_ = false;
    Handle<Selectable> control = target ? target->InParents<Selectable>() : nullptr;
    // The control takes the focus by itself; a press beside all controls clears it.
    if (!control || !control->IsInteractable()) Select({});
}

Handle<Selectable> Focus::Next(const Selectable& from, FocusWay way) {
    Vector2 direction = arrows[int(way)].Direction;
    Vector2 start = centerOf(from);
    Handle<Selectable> best;
    float bestCost = std::numeric_limits<float>::max();
    for (const Handle<Selectable>& control : FindAll<Selectable>()) {
        if (control == &from || !control->IsRunning() || !control->IsInteractable()) continue;
        Vector2 offset = centerOf(*control) - start;
        float along = offset.x * direction.x + offset.y * direction.y;
        float aside = std::abs(offset.x * direction.y) + std::abs(offset.y * direction.x);
        // What lies more aside than ahead is in another direction.
        if (along < 1 || aside > 2 * along) continue;
        float cost = along + 2 * aside;
        if (cost >= bestCost) continue;
        best = control;
        bestCost = cost;
    }
    return best;
}

void Focus::Take(const InputEvent& event) {
    // Screens move the focus by this key.
    if (event.What == InputEvent::Kind::KeyPressed && event.Key == Key::Tab) isShown_ = true;
    if (!selected_ || !selected_->IsActive() || !EventSystem::IsInputOn()) return;
    if (event.What == InputEvent::Kind::KeyPressed) PressKey(event);
    if (event.What == InputEvent::Kind::TextTyped)
        CallHandlers<KeyHandler>(selected_, [&](KeyHandler& handler) { handler.OnTyped(event.Text); });
}

void Focus::PressKey(const InputEvent& key) {
    bool isTaken = false;
    CallHandlers<KeyHandler>(selected_,
                             [&](KeyHandler& handler) { isTaken = handler.OnKey(key) || isTaken; });
    Handle<Selectable> control = selected_ ? selected_->Get<Selectable>() : nullptr;
    if (isTaken || !control) return;
    for (const Arrow& arrow : arrows) {
        if (arrow.Pressed != key.Key) continue;
        isShown_ = true;
        if (Handle<Selectable> next = Next(*control, arrow.Way)) next->Select();
    }
}

} // namespace platform
