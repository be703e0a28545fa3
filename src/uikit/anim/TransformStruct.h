#pragma once

#include "foundation/Members.h"
#include "platform/core/scene/Geometry.h"

#include <string>

namespace platform {
class Object;
class Transform;
} // namespace platform

namespace quelt {

// A place by value: where in the world an object stands, how it is turned there, and its scale relative to
// its parent. Card slots are such records, and cards are moved from one to another.
class TransformStruct : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // All zero.
    TransformStruct() = default;
    explicit TransformStruct(const platform::Transform& place);

    platform::Vector3 position;
    // When its x is not a number, an object that gets this place keeps its rotation.
    platform::Quaternion rotation{0, 0, 0, 0};
    platform::Vector3 localScale;

    // t is cut to 0..1.
    static TransformStruct Lerp(const TransformStruct& from, const TransformStruct& to, float t);
    TransformStruct Translate(float dx, float dy, float dz) const;
    TransformStruct Translate(platform::Vector3 offset) const;
    void SetTransform(platform::Transform& place) const;
    // Leaves a thing in the player's hand where it is.
    void SetUnlessHeld(platform::Object& thing) const;

    // Alike within delta on every axis. Rotations are compared by their angles as numbers: 359.995 degrees is
    // far from 0.004.
    bool IsAt(const TransformStruct& other, float delta) const;
    static bool IsApprox(platform::Vector3 a, platform::Vector3 b, float delta);
    static bool IsApprox(float a, float b, float delta);

    std::string Text() const;
};

// The same relative to the parent.
class TransformLocalStruct : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    TransformLocalStruct() = default;
    explicit TransformLocalStruct(const platform::Transform& place);

    platform::Vector3 localPosition;
    platform::Quaternion localRotation{0, 0, 0, 0};
    platform::Vector3 localScale;

    // Towards a record without rotation it stops just short of the end, which keeps the rotation it comes
    // from.
    static TransformLocalStruct Lerp(const TransformLocalStruct& from, const TransformLocalStruct& to,
                                     float t);
    TransformLocalStruct Translate(float dx, float dy, float dz) const;
    void SetTransform(platform::Transform& place) const;
    std::string Text() const;
};

// A component on a moved object that wants to know where the object is going.
template <class Record>
class IDestination {
public:
    virtual ~IDestination() = default;
    virtual Record Destination() const = 0;
    virtual void SetDestination(const Record& destination) = 0;
};
using ITransformDestination = IDestination<TransformStruct>;
using ITransformLocalDestination = IDestination<TransformLocalStruct>;

// "(1, 0.5, 0)"
std::string TextOf(platform::Vector3 point);

} // namespace quelt
