/*
 * Turns pointer events on an object into calls on its gesture handlers. A press clicks at once
 * when nothing else could be meant; otherwise the release or the long press routine decides.
 * IsAnswered on the shared record marks a press that has been used up, which keeps the release
 * from clicking after a long press. The handlers are looked up again at each event, so a change
 * between press and release counts.
 */
#include "uikit/input/FlexEventTrigger.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Input.h"
#include "platform/ui/Pointer.h"
#include "platform/ui/UserInterface.h"
#include "platform/world/Collider.h"

#include <algorithm>

using platform::PointerButton;
using platform::PointerRecord;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&FlexEventTrigger::triggers>("triggers"),
    Field<&FlexEventTrigger::eventsEnabled>("eventsEnabled"),
    Field<&FlexEventTrigger::LongPressTiming>("LongPressTiming"),
    platform::Operation<&FlexEventTrigger::InvokeLeftClick>("InvokeLeftClick"),
};

} // namespace

const zub::MemberTable FlexEventTrigger::Members{"FlexEventTrigger", &Component::Members, members};

// Only this list decides about the collider: an empty one switches it off even when triggers holds
// components. Without a collider the handlers are still set, and the lack is logged.
void FlexEventTrigger::SetHandlers(std::vector<FlexHandlerPtr> handlers) {
    triggersV2 = std::move(handlers);
    if (const auto collider = Owner().Get<platform::Collider>())
        collider->SetEnabled(!triggersV2.empty());
    else
        zub::ZubLogger::LogError("FlexEventTrigger with no collider");
}

// Leaves the collider as it is and does not look for duplicates: a handler added twice is called
// twice.
void FlexEventTrigger::AddHandlers(const std::vector<FlexHandlerPtr>& handlers) {
    triggersV2.insert(triggersV2.end(), handlers.begin(), handlers.end());
}

// Uses a fresh record and skips the press logic, but an object that is not listening still gets no
// click.
void FlexEventTrigger::InvokeLeftClick() {
    PointerRecord record;
    record.Pressed = Owner();
    LeftClick(record);
}

bool FlexEventTrigger::IsListening() const {
    return eventsEnabled && Owner().IsActive();
}

bool FlexEventTrigger::CanRightClick() const {
    return std::ranges::any_of(GetActiveHandlers<IFlexClick>(),
                               [](const auto& handler) { return handler->IsHandlesRightClick(); });
}

// Without a drag or a right click to tell apart, there is no need to wait for the release. False
// when there are no click handlers.
bool FlexEventTrigger::IsLeftClickOnly() const {
    return GetActiveHandlers<IFlexDrag>().empty() && !GetActiveHandlers<IFlexClick>().empty() &&
           !CanRightClick();
}

void FlexEventTrigger::LeftClick(PointerRecord& record) {
    // The loop runs over a new vector, so a handler may replace the trigger's lists during its
    // click without upsetting it.
    for (const auto& handler : GetActiveHandlers<IFlexClick>()) handler->OnLeftClick(record);
}
void FlexEventTrigger::RightClick(PointerRecord& record) {
    for (const auto& handler : GetActiveHandlers<IFlexClick>()) handler->OnRightClick(record);
}

void FlexEventTrigger::OnPointerDown(PointerRecord& record) {
    // The click handlers are given Pressed as their object, so it is filled in before any of them
    // runs.
    if (!record.Pressed) record.Pressed = record.PressTarget;
    if (record.Button == PointerButton::Right) return RightClick(record);
    // Ends the wait of an earlier press, which could otherwise answer this one too soon.
    StopRoutine(std::exchange(LongPressCoroutine, {}));
    if (IsLeftClickOnly()) {
        record.IsAnswered = true;
        LeftClick(record);
    } else if (CanRightClick()) {
        LongPressCoroutine = StartRoutine(LongPress());
    }
}

zub::Routine FlexEventTrigger::LongPress() {
    co_await zub::Seconds(LongPressTiming);
    // Looked up again after the wait, rather than holding the record of OnPointerDown across
    // frames. With a timing of 1, a release after 0.4 seconds is a left click; held for the full
    // second, the press is answered here and its release does nothing.
    PointerRecord* press = platform::UserInterface::Current().Pointer().PressOn(Owner());
    if (!press || press->IsAnswered || press->Dragged) co_return;
    press->IsAnswered = true;
    RightClick(*press);
}

void FlexEventTrigger::OnPointerUp(PointerRecord& record) {
    const bool isOver = record.IsAnswered || record.Dragged;
    // Asks the handlers of this moment: if they have become left click only since the press, the
    // release does not click.
    if (isOver || IsLeftClickOnly() || record.Button != PointerButton::Left) return;
    record.IsAnswered = true;
    LeftClick(record);
}

// Does not use GetActiveHandlers, whose pointers to components own nothing. Here components go in
// as handles, and handlers set by code as shared pointers.
std::vector<platform::DragFollowerLink> FlexEventTrigger::FollowersOfDrag() {
    std::vector<platform::DragFollowerLink> followers;
    if (!IsListening()) return followers;
    for (const auto& component : triggers)
        if (auto* handler = dynamic_cast<IFlexDrag*>(component.Get()))
            followers.emplace_back(platform::Handle<platform::DragFollower>(handler));
    for (const FlexHandlerPtr& one : triggersV2)
        if (auto handler = std::dynamic_pointer_cast<IFlexDrag>(one))
            followers.emplace_back(std::shared_ptr<platform::DragFollower>(std::move(handler)));
    return followers;
}

void FlexEventTrigger::OnPointerEnter(PointerRecord& record) {
    // A mouse that only passes by is no touch.
    if (platform::Input::Current().TouchCount() == 0) return;
    for (const auto& handler : GetActiveHandlers<IFlexPointer>()) handler->OnPointerEnter(record);
}
// Has no touch test, so a handler can get an exit without having had an enter.
void FlexEventTrigger::OnPointerExit(PointerRecord& record) {
    for (const auto& handler : GetActiveHandlers<IFlexPointer>()) handler->OnPointerExit(record);
}

} // namespace quelt
