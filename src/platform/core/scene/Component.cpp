/*
 * Keeps a component's running state in step with its flags and its object, and passes timed calls
 * on to the frame loop with the component as their owner. CanRun tells what the flags allow;
 * UpdateRunning compares that with the state last reached, stops or starts routines and calls
 * OnEnabled or OnDisabled.
 */
#include "platform/core/scene/Component.h"

#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"

#include <algorithm>

namespace platform {

namespace {

const zub::Member members[] = {Property<&Component::IsEnabled, &Component::SetEnabled>("enabled")};

} // namespace

const zub::MemberTable Component::Members{"Component", nullptr, members};

Component::Component() = default;
Component::~Component() = default;

Transform& Component::Place() const {
    return owner_->Place();
}

RectTransform& Component::Box() const {
    return owner_->Box();
}

void Component::SetEnabled(bool enabled) {
    if (isEnabled_ == enabled) return;
    isEnabled_ = enabled;
    // Without an owner only the flag is kept, as CanRun is false then anyway.
    if (!owner_) return;
    UpdateRunning();
    SceneManager::Current().QueueStart(*this);
}

void Component::Remove() {
    if (!isDying_) SceneManager::Current().Remove(*this);
}

// Goes through the base classes' tables too, and knows a given member by the address of its row.
std::vector<const zub::Member*> Component::MissingMembers() const {
    std::vector<const zub::Member*> missing;
    for (const zub::MemberTable* table = &GetMembers(); table; table = table->Base)
        for (const zub::Member& member : table->Members)
            if (member.IsRequired && std::find(given_.begin(), given_.end(), &member) == given_.end())
                missing.push_back(&member);
    return missing;
}

TimedCall Component::ScheduleCall(const void* key, double firstSeconds, double repeatSeconds,
                                  std::function<void()> call) {
    return FrameLoop::Current().Calls().Schedule(this, key, firstSeconds, repeatSeconds, std::move(call));
}

void Component::CancelCalls(const void* key) {
    FrameLoop::Current().Calls().Cancel(this, key);
}

bool Component::HasCalls(const void* key) const {
    return FrameLoop::Current().Calls().IsScheduled(const_cast<Component*>(this), key);
}

void Component::CancelAllCalls() {
    FrameLoop::Current().Calls().CancelAll(this);
}

// Holds a handle instead of a bare pointer, so the function can still be asked after the component
// is gone.
std::function<bool()> Component::WhileAlive() {
    return [self = Handle<Component>(this)] { return self.Get() != nullptr; };
}

bool Component::CanRun() const {
    return isEnabled_ && !isDying_ && owner_ && owner_->isInWorld_ && owner_->isActive_;
}

zub::RoutineOwner::Readiness Component::RoutineReadiness() const {
    if (CanRun()) return Readiness::Ready;
    // A component that has not woken yet may still become ready; one that is awake or dying counts
    // as inactive.
    return isAwake_ || isDying_ ? Readiness::Inactive : Readiness::NotYet;
}

std::string Component::RoutineOwnerName() const {
    std::string name = detail::ClassText(typeid(*this));
    return owner_ ? name + " of '" + owner_->Path() + "'" : name;
}

// Brings the component into line with its flags and its object's. Handlers may change them again meanwhile.
void Component::UpdateRunning() {
    bool canRun = CanRun();
    // Looks at CanRun alone: routines also stop when OnEnabled was never called because mayRun_
    // was not set.
    if (couldRun_ && !canRun) StopAllRoutines();
    couldRun_ = canRun;
    if (isRunning_ == (canRun && mayRun_)) return;
    // Changed before the handler is called, so a handler that comes back here through SetEnabled
    // compares with the new state and is not called twice for one change.
    isRunning_ = !isRunning_;
    if (isRunning_) {
        StartWaitingRoutines();
        Guarded([this] { OnEnabled(); });
    } else {
        Guarded([this] { OnDisabled(); });
    }
}

} // namespace platform
