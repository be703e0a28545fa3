#pragma once

#include "foundation/Errors.h"
#include "uikit/anim/MotionAnim.h"
#include "uikit/anim/TransformStruct.h"
#include "uikit/anim/ZubPlacingAnim.h"

namespace quelt {

// What the animations share that carry an object to a recorded place. The record is a TransformStruct or a
// TransformLocalStruct.
template <class Record>
class PlacingAnim : public MotionAnim {
public:
    // Becomes the target's parent when the move starts; not for one without duration.
    platform::Handle<platform::Object> reparent;

    // Tells the object's IDestination component, if it has one, where the object is going.
    static void RecordDestination(platform::Object& object, const Record& record) {
        if (auto receiver = object.Get<IDestination<Record>>()) receiver->SetDestination(record);
    }
    // Where the object is going, else where it is.
    static Record GetDestination(platform::Object& object) {
        auto receiver = object.Get<IDestination<Record>>();
        return receiver ? receiver->Destination() : Record(object.Place());
    }

    void Tick() override {
        if (duration != 0) MotionAnim::Tick();
    }

protected:
    PlacingAnim(platform::Handle<platform::Object> target, const Record& destination, float seconds)
        : MotionAnim(target, seconds, Length::AnyOrNone), destination(destination) {
        if (!target) throw zub::ArgumentNullError("target");
    }

    // From where the target is now.
    void Begin() {
        mStartTime = AnimClock::Now();
        mStartPos = Record(target->Place());
        if (reparent) target->SetParent(reparent);
        if (debugAnim) debugAnim->startPos = mStartPos;
    }
    void Apply(float progress) override {
        if (debugAnim) debugAnim->time = progress;
        Record::Lerp(mStartPos, destination, progress).SetTransform(target->Place());
    }
    // Makes the debug object a component of the scene form of this animation, with the place as a child.
    template <class Mirror>
    void Show(platform::Object& debugObject, const Record& place, platform::Vector3 position);

    Record destination;
    Record mStartPos;
    platform::Handle<ZubPlacingAnim<Record>> debugAnim;
};

template <class Record>
template <class Mirror>
void PlacingAnim<Record>::Show(platform::Object& debugObject, const Record& place,
                               platform::Vector3 position) {
    platform::Handle<Mirror> mirror = debugObject.Add<Mirror>();
    mirror->target = target;
    mirror->duration = duration;
    mirror->destroyDest = false;
    mirror->dest = platform::Object::Make(TextOf(position), debugObject);
    place.SetTransform(mirror->dest->Place());
    debugObject.SetName("Transform " + target->Name() + " to " + TextOf(position));
    debugAnim = mirror;
}

} // namespace quelt
