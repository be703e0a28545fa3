#pragma once

#include "foundation/Members.h"
#include "foundation/Routine.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Handle.h"
#include "platform/core/scene/TimedCalls.h"

#include <functional>
#include <memory>
#include <string>

namespace platform {

class Component;
class Object;
class RectTransform;
class Transform;

using ComponentMaker = std::unique_ptr<Component> (*)();

// What gives an object looks or behaviour. A class of components overrides the life cycle calls that it
// needs, lists the members that scene files may fill, and has no constructor arguments:
//
//     class Door : public Component {
//     public:
//         static const zub::MemberTable Members;
//         const zub::MemberTable& GetMembers() const override { return Members; }
//
//         float Speed = 1;
//         Handle<Object> Key;
//         void Open();
//
//     protected:
//         void OnWake() override;
//     };
//
//     const zub::Member members[] = {zub::Field<&Door::Speed>("speed"), zub::Field<&Door::Key>("key"),
//                                    Operation<&Door::Open>("Open")};
//     const zub::MemberTable Door::Members{"Door", &Component::Members, members};
//
// Scene files know the classes that are named in a list for ComponentFactory::Add.
class Component : public zub::Bindable, public zub::RoutineOwner, public HandleTarget {
public:
    static const zub::MemberTable Members;

    Component();
    ~Component() override;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The object it belongs to. Not yet there in the constructor.
    Object& Owner() const { return *owner_; }
    Transform& Place() const;
    RectTransform& Box() const;

    // Its own flag, apart from the object's.
    bool IsEnabled() const { return isEnabled_; }
    void SetEnabled(bool enabled);
    // Awake, enabled, and its object active in the hierarchy.
    bool IsRunning() const { return isRunning_; }

    // Takes only this component off its object, for good; `Owner().Destroy()` destroys the whole object.
    void Remove();

    // Timed calls follow game time and come in order of due time. They come also while the object is
    // inactive, and end with the component. Every Schedule counts: two make two calls.
    TimedCall Schedule(double seconds, std::function<void()> call) {
        return ScheduleCall(nullptr, seconds, 0, call);
    }
    // The first call after `firstSeconds`, then one every `seconds`.
    TimedCall ScheduleEvery(double firstSeconds, double seconds, std::function<void()> call) {
        return ScheduleCall(nullptr, firstSeconds, seconds, call);
    }
    // The same for an operation of the component, which can be asked after and cancelled by its name:
    // `Schedule<&Timer::Tick>(1); ... Cancel<&Timer::Tick>();`
    template <auto Operation>
    TimedCall Schedule(double seconds) {
        return ScheduleCall(&operationKey<Operation>, seconds, 0, CallOf<Operation>());
    }
    template <auto Operation>
    TimedCall ScheduleEvery(double firstSeconds, double seconds) {
        return ScheduleCall(&operationKey<Operation>, firstSeconds, seconds, CallOf<Operation>());
    }
    // Cancels every schedule of the operation.
    template <auto Operation>
    void Cancel() {
        CancelCalls(&operationKey<Operation>);
    }
    template <auto Operation>
    bool IsScheduled() const {
        return HasCalls(&operationKey<Operation>);
    }
    void CancelAllCalls();

    // Required members that no scene file or template has given.
    std::vector<const zub::Member*> MissingMembers() const;

    // Stands for its C++ class in searches.
    int ClassNumber() const { return classNumber_; }

    // For what is asked of others in this component's name, such as a web request: true as long as it lives.
    std::function<bool()> WhileAlive();

protected:
    // The life cycle, in this order. Everything in a scene or copied template wakes before anything starts.

    // Once, when the object comes into the world, even if it is inactive; others may not have woken yet.
    virtual void OnWake() {}
    // Each time it begins to run, after OnWake: enabled, on an active object.
    virtual void OnEnabled() {}
    // Once, before its first frame step; children start before their parents. For work over several frames
    // start a routine here.
    virtual void OnStart() {}
    // Every frame while it runs.
    virtual void OnFrame() {}
    // Each time it stops running, also before its destruction.
    virtual void OnDisabled() {}
    // When it is destroyed, if it has ever woken.
    virtual void OnDestroyed() {}

    // The program ends in an orderly way.
    virtual void OnQuit() {}
    // The window is back after it was minimised.
    virtual void OnResumed() {}
    // Widgets say yes: their objects are rectangles.
    virtual bool NeedsBox() const { return false; }

    Readiness RoutineReadiness() const override;
    std::string RoutineOwnerName() const override;

private:
    friend class Object;
    friend class SceneManager;
    friend void GiveMember(Component&, const zub::Member&, std::string_view);

    // Its address stands for the operation.
    template <auto Operation>
    static constexpr char operationKey = 0;

    template <class Class>
    static Class* ClassOf(void (Class::*)());

    template <auto Operation>
    std::function<void()> CallOf() {
        using Class = std::remove_pointer_t<decltype(ClassOf(Operation))>;
        return [self = static_cast<Class*>(this)] { (self->*Operation)(); };
    }

    TimedCall ScheduleCall(const void* key, double firstSeconds, double repeatSeconds,
                           std::function<void()> call);
    void CancelCalls(const void* key);
    bool HasCalls(const void* key) const;
    bool CanRun() const;
    void UpdateRunning();

    Object* owner_ = nullptr;
    // Number of its C++ class, and its place in the list of all components of that class.
    int classNumber_ = -1;
    int classIndex_ = -1;
    // Makes another one of its class.
    ComponentMaker maker_ = nullptr;
    std::vector<const zub::Member*> given_;
    bool isEnabled_ = true;
    bool isAwake_ = false;
    bool mayRun_ = false;
    bool couldRun_ = false;
    bool isRunning_ = false;
    bool isQueuedForStart_ = false;
    bool hasStarted_ = false;
    bool isDying_ = false;
};

template <class T>
std::unique_ptr<Component> MakeComponent() {
    return std::make_unique<T>();
}

} // namespace platform
