#include "uikit/input/FlexEventTrigger.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Input.h"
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

void FlexEventTrigger::SetHandlers(std::vector<FlexHandlerPtr> handlers) {
    triggersV2 = std::move(handlers);
    if (const auto collider = Owner().Get<platform::Collider>())
        collider->SetEnabled(!triggersV2.empty());
    else
        zub::ZubLogger::LogError("FlexEventTrigger with no collider");
}

void FlexEventTrigger::AddHandlers(const std::vector<FlexHandlerPtr>& handlers) {
    triggersV2.insert(triggersV2.end(), handlers.begin(), handlers.end());
}

void FlexEventTrigger::InvokeLeftClick() {
    PointerRecord record;
    record.Pressed = Owner();
    LeftClick(record);
}

bool FlexEventTrigger::IsShown() const {
    return Owner().IsActive();
}

bool FlexEventTrigger::CanRightClick() const {
    return std::ranges::any_of(GetActiveHandlers<IFlexClick>(),
                               [](const auto& handler) { return handler->IsHandlesRightClick(); });
}

bool FlexEventTrigger::IsLeftClickOnly() const {
    return GetActiveHandlers<IFlexDrag>().empty() && !GetActiveHandlers<IFlexClick>().empty() &&
           !CanRightClick();
}

void FlexEventTrigger::MarkProcessed() {
    IsProcessed = true;
    StopRoutine(std::exchange(LongPressCoroutine, {}));
}

void FlexEventTrigger::LeftClick(PointerRecord& record) {
    for (const auto& handler : GetActiveHandlers<IFlexClick>()) handler->OnLeftClick(record);
}
void FlexEventTrigger::RightClick(PointerRecord& record) {
    for (const auto& handler : GetActiveHandlers<IFlexClick>()) handler->OnRightClick(record);
}

void FlexEventTrigger::OnPointerDown(PointerRecord& record) {
    if (IsDragged()) return;
    if (!record.Pressed) record.Pressed = record.PressTarget;
    if (record.Button == PointerButton::Right) return RightClick(record);
    IsProcessed = false;
    if (IsLeftClickOnly()) {
        MarkProcessed();
        LeftClick(record);
    } else if (CanRightClick()) {
        StopRoutine(LongPressCoroutine);
        LongPressCoroutine = StartRoutine(LongPress(record));
    }
}

zub::Routine FlexEventTrigger::LongPress(PointerRecord record) {
    co_await zub::Seconds(LongPressTiming);
    if (IsProcessed) co_return;
    MarkProcessed();
    RightClick(record);
}

void FlexEventTrigger::OnPointerUp(PointerRecord& record) {
    if (IsProcessed || IsLeftClickOnly() || record.Button != PointerButton::Left) return;
    MarkProcessed();
    LeftClick(record);
}

void FlexEventTrigger::OnBeginDrag(PointerRecord& record) {
    const auto handlers = GetActiveHandlers<IFlexDrag>();
    if (handlers.empty()) return;
    MarkProcessed();
    dragTriggers_ = triggers;
    dragTriggersV2_ = triggersV2;
    for (const auto& handler : handlers) handler->OnBeginDrag(record);
}
void FlexEventTrigger::OnDrag(PointerRecord& record) {
    for (const auto& handler : HandlersIn<IFlexDrag>(dragTriggers_, dragTriggersV2_)) handler->OnDrag(record);
}
void FlexEventTrigger::OnEndDrag(PointerRecord& record) {
    const auto components = std::exchange(dragTriggers_, {});
    const auto others = std::exchange(dragTriggersV2_, {});
    for (const auto& handler : HandlersIn<IFlexDrag>(components, others)) handler->OnEndDrag(record);
}

void FlexEventTrigger::OnPointerEnter(PointerRecord& record) {
    // A mouse that only passes by is no touch.
    if (platform::Input::Current().TouchCount() == 0) return;
    for (const auto& handler : GetActiveHandlers<IFlexPointer>()) handler->OnPointerEnter(record);
}
void FlexEventTrigger::OnPointerExit(PointerRecord& record) {
    for (const auto& handler : GetActiveHandlers<IFlexPointer>()) handler->OnPointerExit(record);
}

} // namespace quelt
