/*
 * Decides which object gets the keys and in what order they are offered. Take hands a key press to
 * the handlers of the selected object, then to the topmost scope, then lets an arrow move the
 * focus, and at last lets the scope scroll. Enter and Leave keep a stack of open scopes, whose
 * entries remember what to select once they close. Select consults that stack: an object behind a
 * box that holds keys is only noted there until the box leaves. MoveTo changes the selection
 * itself and tells both objects.
 */
#include "platform/ui/Focus.h"

#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/FocusScope.h"
#include "platform/ui/Handlers.h"
#include "platform/ui/Input.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/Selectable.h"
#include "platform/ui/UserInterface.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace platform {

namespace {

Vector2 centerOf(const Selectable& control) {
    return control.Place().ToWorld(control.Box().LocalRect().Center()).Flat();
}

bool isPartOf(const Object& whole, const Object& object) {
    return &object == &whole || object.IsInside(whole);
}

// Whether a box on a canvas of the whole screen covers what opens now.
bool covers(const FocusScope& box, const FocusScope& opening) {
    const Handle<Canvas> over = Canvas::Of(box.Owner()), under = Canvas::Of(opening.Owner());
    if (!box.HoldsKeys || !over || !under || over->Mode == CanvasMode::World) return false;
    // A world canvas lies under a screen canvas whatever its Order. Between two screen canvases an
    // equal Order does not count as covering, so the scope that opens later goes on top.
    return under->Mode == CanvasMode::World || over->Order > under->Order;
}

struct Arrow {
    Key Pressed;
    FocusWay Way;
    Vector2 Direction;
};
// Next uses a FocusWay as index into this table, so the rows must keep the order of that enum.
constexpr Arrow arrows[] = {{Key::Up, FocusWay::Up, {0, 1}},
                            {Key::Down, FocusWay::Down, {0, -1}},
                            {Key::Left, FocusWay::Left, {-1, 0}},
                            {Key::Right, FocusWay::Right, {1, 0}}};

} // namespace

Focus::OpenScope* Focus::FindHolder(const Object& object) {
    OpenScope* holder = nullptr;
    // Runs from the top down. Each box passed on the way keeps the object out, and the last one
    // stored is the lowest of them. An object that is in no open scope runs through to the bottom.
    for (auto open = scopes_.rbegin(); open != scopes_.rend(); ++open) {
        if (!open->Scope) continue;
        if (isPartOf(open->Scope->Owner(), object)) break;
        if (open->Scope->HoldsKeys) holder = &*open;
    }
    return holder;
}

bool Focus::Reaches(const Object& object) const {
    return !const_cast<Focus*>(this)->FindHolder(object);
}

void Focus::Enter(FocusScope& scope) {
    const auto cover = std::find_if(scopes_.begin(), scopes_.end(), [&](const OpenScope& one) {
        return one.Scope && covers(*one.Scope, scope);
    });
    if (cover != scopes_.end()) {
        // It opens underneath, so neither the selection nor the held keys change. Until something
        // is selected in it, both entries remember the same object.
        scopes_.insert(cover, {scope, cover->Before});
        return;
    }
    scopes_.push_back({scope, selected_});
    if (!scope.HoldsKeys) return;
    MoveTo({});
    // Keys that are held now were meant for what lies behind.
    UserInterface::Current().Keys().UseUp();
}

void Focus::Leave(FocusScope& scope) {
    const Handle<FocusScope> leaving = scope; // equal also when it is being destroyed
    const auto left = std::find_if(scopes_.begin(), scopes_.end(),
                                   [&](const OpenScope& one) { return one.Scope == leaving; });
    if (left == scopes_.end()) return;
    const Handle<Object> before = left->Before;
    // When box B opened over box A, B may remember a control of A. If A closes first, B takes over
    // what A remembered, or it would later give the focus to a control of a closed box.
    const auto above = scopes_.erase(left);
    // Boxes may close in any order.
    if (above != scopes_.end() && above->Before && isPartOf(scope.Owner(), *above->Before))
        above->Before = before;
    if (!scope.HoldsKeys) return;
    UserInterface::Current().Keys().UseUp();
    // A focus that has already moved out of the box stays where it is. Select is used here instead
    // of MoveTo because another box may still lie above the old control and must then remember it.
    if (!selected_ || isPartOf(scope.Owner(), *selected_)) Select(before);
}

void Focus::Select(Handle<Object> object) {
    if (OpenScope* holder = object ? FindHolder(*object) : nullptr)
        holder->Before = object;
    else
        MoveTo(object);
}

void Focus::MoveTo(Handle<Object> object) {
    if (object == selected_) return;
    // Exchanged before the handlers run, so that they see the new selection. If OnDeselect selects
    // something else, the comparison below skips an OnSelect that would come too late.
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

bool Focus::CanHave(const Selectable& control) {
    if (!control.IsRunning() || !control.IsInteractable()) return false;
    const Handle<Canvas> canvas = Canvas::Of(control.Owner());
    // Position counts only for controls on a screen canvas outside a ScrollView.
    if (!canvas || canvas->Mode == CanvasMode::World || control.Owner().InParents<ScrollView>()) return true;
    // Pages and panels wait beside the window until they slide in.
    const Vector2 center = centerOf(control), screen = UserInterface::Current().Screen();
    return center.x >= 0 && center.y >= 0 && center.x <= screen.x && center.y <= screen.y;
}

Handle<Selectable> Focus::Next(const Selectable& from, FocusWay way) {
    Vector2 direction = arrows[int(way)].Direction;
    Vector2 start = centerOf(from);
    Handle<Selectable> best;
    float bestCost = std::numeric_limits<float>::max();
    for (const Handle<Selectable>& control : FindAll<Selectable>()) {
        if (control == &from || !CanHave(*control)) continue;
        if (!UserInterface::Current().Focus().Reaches(control->Owner())) continue;
        Vector2 offset = centerOf(*control) - start;
        // Going right, an offset of (100, 50) gives along 100, aside 50 and cost 200, so a control
        // at (180, 0) with cost 180 wins although it is further away. At (10, 30) aside exceeds
        // twice along and the control is passed over. A limit of 1 also drops what lies behind or
        // at the same place.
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
    // Screens move the focus by these keys.
    if (event.What == InputEvent::Kind::KeyPressed && (event.Key == Key::Tab || event.Key == Key::Escape))
        isShown_ = true;
    if (!EventSystem::IsInputOn()) return;
    // An object that has been switched off must not get this key or text.
    if (selected_ && !selected_->IsActive()) MoveTo({});
    if (event.What == InputEvent::Kind::KeyPressed) PressKey(event);
    // Keyboards without Latin letters send the letter of a command as text, too.
    if (event.What == InputEvent::Kind::TextTyped && !Input::Current().IsCommandHeld())
        CallHandlers<KeyHandler>(selected_, [&](KeyHandler& handler) { handler.OnTyped(event.Text); });
}

void Focus::PressKey(const InputEvent& key) {
    bool isTaken = false;
    // Each running handler gets the key, even after another has taken it, because the call stands
    // before the `||`.
    CallHandlers<KeyHandler>(selected_,
                             [&](KeyHandler& handler) { isTaken = handler.OnKey(key) || isTaken; });
    if (isTaken) return;
    if (!scopes_.empty() && scopes_.back().Scope && scopes_.back().Scope->Take(key)) return;
    Handle<Selectable> control = selected_ ? selected_->Get<Selectable>() : nullptr;
    const auto arrow = std::ranges::find(arrows, key.Key, &Arrow::Pressed);
    if (control && arrow != std::end(arrows)) {
        isShown_ = true;
        // Without a neighbour in that direction the arrow is still free to scroll the scope below.
        if (Handle<Selectable> next = Next(*control, arrow->Way)) return next->Select();
    }
    if (!scopes_.empty() && scopes_.back().Scope) scopes_.back().Scope->Scroll(key.Key);
}

} // namespace platform
