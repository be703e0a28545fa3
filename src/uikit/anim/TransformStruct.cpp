/*
 * Keeps places as values, in one record for world space and one relative to the parent. A record
 * is read from a Transform by its constructor, shifted or blended into new records, and written
 * back by SetTransform. A rotation whose x is not a number is left out of that write.
 */
#include "uikit/anim/TransformStruct.h"

#include "foundation/Format.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneValues.h"
#include "platform/core/scene/Transform.h"
#include "platform/ui/Pointer.h"

#include <cmath>

using platform::Quaternion;
using platform::Transform;
using platform::Vector3;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&TransformStruct::position>("position"),
    Field<&TransformStruct::rotation>("rotation"),
    Field<&TransformStruct::localScale>("localScale"),
};
const zub::Member localMembers[] = {
    Field<&TransformLocalStruct::localPosition>("localPosition"),
    Field<&TransformLocalStruct::localRotation>("localRotation"),
    Field<&TransformLocalStruct::localScale>("localScale"),
};

std::string describe(Vector3 position, Quaternion rotation, Vector3 scale) {
    return zub::Format("[pos:{0} rot:({1}, {2}, {3}, {4}) scale:{5}", TextOf(position), rotation.x,
                       rotation.y, rotation.z, rotation.w, TextOf(scale));
}

} // namespace

const zub::MemberTable TransformStruct::Members{"TransformStruct", nullptr, members};
const zub::MemberTable TransformLocalStruct::Members{"TransformLocalStruct", nullptr, localMembers};

std::string TextOf(Vector3 point) {
    return zub::Format("({0}, {1}, {2})", point.x, point.y, point.z);
}

TransformStruct::TransformStruct(const Transform& place)
    : position(place.Position()), rotation(place.Rotation()), localScale(place.LocalScale()) {}

TransformStruct TransformStruct::Lerp(const TransformStruct& from, const TransformStruct& to, float t) {
    // Gives the end record itself, so the last step of a move lands exactly, without rounding.
    if (t >= 1) return to;
    TransformStruct between;
    between.position = platform::Lerp(from.position, to.position, t);
    between.rotation = platform::Lerp(from.rotation, to.rotation, t);
    between.localScale = platform::Lerp(from.localScale, to.localScale, t);
    return between;
}

TransformStruct TransformStruct::Translate(float dx, float dy, float dz) const {
    return Translate({dx, dy, dz});
}

// Adds along the world axes, whatever the rotation: (1, 2, 0) moved by (0.5, 0, 0) gives (1.5, 2,
// 0).
TransformStruct TransformStruct::Translate(Vector3 offset) const {
    TransformStruct moved = *this;
    moved.position += offset;
    return moved;
}

void TransformStruct::SetTransform(Transform& place) const {
    place.SetPosition(position);
    if (!std::isnan(rotation.x)) place.SetRotation(rotation);
    place.SetLocalScale(localScale);
}

// The pointer is asked on every call, so a thing let go in mid-move is placed again by the next
// one.
void TransformStruct::SetUnlessHeld(platform::Object& thing) const {
    if (!platform::Pointer::Carries(thing)) SetTransform(thing.Place());
}

// One delta serves for lengths, scale factors and angles alike, so 0.01 also means a hundredth of
// a degree.
bool TransformStruct::IsAt(const TransformStruct& other, float delta) const {
    return IsApprox(position, other.position, delta) && IsApprox(localScale, other.localScale, delta) &&
           IsApprox(rotation.ToEuler(), other.rotation.ToEuler(), delta);
}

bool TransformStruct::IsApprox(Vector3 a, Vector3 b, float delta) {
    return IsApprox(a.x, b.x, delta) && IsApprox(a.y, b.y, delta) && IsApprox(a.z, b.z, delta);
}

// The limit itself counts as alike, and a value that is not a number is like nothing.
bool TransformStruct::IsApprox(float a, float b, float delta) {
    return delta >= std::abs(a - b);
}

std::string TransformStruct::Text() const {
    return describe(position, rotation, localScale);
}

TransformLocalStruct::TransformLocalStruct(const Transform& place)
    : localPosition(place.LocalPosition()), localRotation(place.LocalRotation()),
      localScale(place.LocalScale()) {}

TransformLocalStruct TransformLocalStruct::Lerp(const TransformLocalStruct& from,
                                                const TransformLocalStruct& to, float t) {
    // Without this the next line would return the all-zero rotation, which the check in
    // SetTransform does not catch. The price is a millionth of the way: a move of 100 units stops
    // about 0.0001 short.
    if (t == 1 && to.localRotation == Quaternion{0, 0, 0, 0}) t = 0.999999f;
    if (t >= 1) return to;
    TransformLocalStruct between;
    between.localPosition = platform::Lerp(from.localPosition, to.localPosition, t);
    between.localRotation = platform::Lerp(from.localRotation, to.localRotation, t);
    between.localScale = platform::Lerp(from.localScale, to.localScale, t);
    return between;
}

TransformLocalStruct TransformLocalStruct::Translate(float dx, float dy, float dz) const {
    TransformLocalStruct moved = *this;
    moved.localPosition += {dx, dy, dz};
    return moved;
}

// The values count from the parent that the object has at this moment, so the same record gives
// another world place under another parent.
void TransformLocalStruct::SetTransform(Transform& place) const {
    place.SetLocalPosition(localPosition);
    if (!std::isnan(localRotation.x)) place.SetLocalRotation(localRotation);
    place.SetLocalScale(localScale);
}

std::string TransformLocalStruct::Text() const {
    return describe(localPosition, localRotation, localScale);
}

} // namespace quelt
