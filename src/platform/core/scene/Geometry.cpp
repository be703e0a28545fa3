/*
 * Does the arithmetic for placing and turning things. Rotations are quaternions of length 1, made
 * from angles, an axis or a direction to face; products apply the right side first. Affine joins
 * rotation, scale and position into three axes and an origin, and its inverse leads back into the
 * space.
 */
#include "platform/core/scene/Geometry.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace platform {

namespace {

constexpr float degreesPerRadian = 180 / std::numbers::pi_v<float>;

float cut01(float t) {
    return std::clamp(t, 0.0f, 1.0f);
}

float wrapDegrees(float radians) {
    // fmod keeps the sign, so -90 stays negative here and becomes 270 below.
    float degrees = std::fmod(radians * degreesPerRadian, 360.0f);
    if (degrees < 0) degrees += 360;
    // A tiny negative angle rounds to a full turn.
    return degrees >= 360 ? 0 : degrees;
}

// The rotation that has these axes; they are at right angles and have length 1.
Quaternion fromAxes(Vector3 x, Vector3 y, Vector3 z) {
    // Each branch divides by four times one part of the result, chosen to be well away from zero.
    // No rotation has trace 3, so s = 4 and w = 1; a half turn about x has trace -1 and takes the
    // next branch, with x = 1 and w = 0.
    float trace = x.x + y.y + z.z;
    if (trace > 0) {
        float s = std::sqrt(trace + 1) * 2;
        return {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
    }
    if (x.x > y.y && x.x > z.z) {
        float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
        return {s / 4, (y.x + x.y) / s, (z.x + x.z) / s, (y.z - z.y) / s};
    }
    if (y.y > z.z) {
        float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
        return {(y.x + x.y) / s, s / 4, (z.y + y.z) / s, (z.x - x.z) / s};
    }
    float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
    return {(z.x + x.z) / s, (z.y + y.z) / s, s / 4, (x.y - y.x) / s};
}

} // namespace

float Vector2::Length() const {
    return std::hypot(x, y);
}

float Vector3::Length() const {
    return std::hypot(x, y, z);
}

Vector3 Vector3::Normalized() const {
    float length = Length();
    return length > 0 ? *this / length : Vector3();
}

float Distance(Vector3 a, Vector3 b) {
    return (a - b).Length();
}

bool IsNear(Vector3 a, Vector3 b, float tolerance) {
    return Distance(a, b) <= tolerance;
}

Quaternion Quaternion::AboutAxis(Vector3 axis, float degrees) {
    // A quaternion holds half the angle: 90 degrees about y give y = w = 0.7071.
    float half = degrees / degreesPerRadian / 2;
    Vector3 part = axis.Normalized() * std::sin(half);
    return {part.x, part.y, part.z, std::cos(half)};
}

Quaternion Quaternion::FromEuler(Vector3 degrees) {
    return AboutAxis({0, 1, 0}, degrees.y) * AboutAxis({1, 0, 0}, degrees.x) *
           AboutAxis({0, 0, 1}, degrees.z);
}

Quaternion Quaternion::Facing(Vector3 forward, Vector3 up) {
    Vector3 z = forward.Normalized();
    if (z == Vector3()) return {};
    Vector3 x = Cross(up, z).Normalized();
    // The length is 1, or 0 when `up` is zero or lies along z, so 0.5 tells the two apart.
    if (x.Length() < 0.5f) {
        // Straight up or down: any side will do.
        x = Cross(std::abs(z.x) < 0.9f ? Vector3(1, 0, 0) : Vector3(0, 0, 1), z).Normalized();
    }
    return fromAxes(x, Cross(z, x), z);
}

Vector3 Quaternion::ToEuler() const {
    Quaternion q = Normalized();
    // The sine of the angle about x. asin gives only -90 to 90, so other angles come back in
    // another form of the same rotation: (100, 0, 0) returns as (80, 180, 180).
    float sinX = 2 * (q.w * q.x - q.y * q.z);
    if (std::abs(sinX) > 0.999999f) {
        // Looking straight up or down, y and z turn about the same axis: y takes it all.
        float y = 2 * std::atan2(q.y, q.w);
        return {wrapDegrees(std::copysign(std::numbers::pi_v<float> / 2, sinX)), wrapDegrees(y), 0};
    }
    return {wrapDegrees(std::asin(sinX)),
            wrapDegrees(std::atan2(2 * (q.w * q.y + q.x * q.z), 1 - 2 * (q.x * q.x + q.y * q.y))),
            wrapDegrees(std::atan2(2 * (q.w * q.z + q.x * q.y), 1 - 2 * (q.x * q.x + q.z * q.z)))};
}

Quaternion Quaternion::Normalized() const {
    float length = std::sqrt(x * x + y * y + z * z + w * w);
    // Zero has no direction and becomes no rotation.
    if (length == 0) return {};
    return {x / length, y / length, z / length, w / length};
}

Quaternion operator*(Quaternion a, Quaternion b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Vector3 operator*(Quaternion rotation, Vector3 point) {
    Vector3 axis{rotation.x, rotation.y, rotation.z};
    // Gives the same as rotation * point * inverse with fewer steps, but only for a quaternion of
    // length 1. For 90 degrees about y, (0, 0, 1) becomes (0, 0, 1) + (1, 0, 0) + (0, 0, -1) = (1,
    // 0, 0).
    Vector3 twice = Cross(axis, point) * 2;
    return point + twice * rotation.w + Cross(axis, twice);
}

float Lerp(float a, float b, float t) {
    return a + (b - a) * cut01(t);
}

Vector2 Lerp(Vector2 a, Vector2 b, float t) {
    return a + (b - a) * cut01(t);
}

Vector3 Lerp(Vector3 a, Vector3 b, float t) {
    return a + (b - a) * cut01(t);
}

Quaternion Lerp(Quaternion a, Quaternion b, float t) {
    return Blend(a, b, cut01(t));
}

Quaternion Blend(Quaternion a, Quaternion b, float t) {
    // b and -b are one rotation; the nearer one is the shorter way.
    float sign = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w < 0 ? -1.0f : 1.0f;
    auto mix = [t, sign](float from, float to) { return from + (sign * to - from) * t; };
    // Mixing part by part shortens the quaternion, and turning a point needs length 1.
    return Quaternion{mix(a.x, b.x), mix(a.y, b.y), mix(a.z, b.z), mix(a.w, b.w)}.Normalized();
}

Affine Affine::Of(Vector3 position, Quaternion rotation, Vector3 scale) {
    // Scale works along the thing's own axes, before the rotation.
    return {rotation * Vector3(scale.x, 0, 0), rotation * Vector3(0, scale.y, 0),
            rotation * Vector3(0, 0, scale.z), position};
}

Affine Affine::Inverse() const {
    // Negative for a mirrored space, which can still be inverted; only exactly 0 counts as flat.
    float volume = Dot(X, Cross(Y, Z));
    Affine inverse{{}, {}, {}, {}};
    if (volume != 0) {
        // The rows of the inverse.
        Vector3 x = Cross(Y, Z) / volume, y = Cross(Z, X) / volume, z = Cross(X, Y) / volume;
        // An Affine stores columns, so the rows are written crosswise.
        inverse.X = {x.x, y.x, z.x};
        inverse.Y = {x.y, y.y, z.y};
        inverse.Z = {x.z, y.z, z.z};
    } else {
        // Dividing by the squared length undoes the scale along an axis: X = (2, 0, 0) gives (0.5,
        // 0, 0). An axis of length zero stays zero. This is exact as long as the remaining axes
        // are at right angles.
        auto row = [](Vector3 axis) { return Dot(axis, axis) > 0 ? axis / Dot(axis, axis) : Vector3(); };
        Vector3 x = row(X), y = row(Y), z = row(Z);
        inverse.X = {x.x, y.x, z.x};
        inverse.Y = {x.y, y.y, z.y};
        inverse.Z = {x.z, y.z, z.z};
    }
    // Needs the three axes set above. With X = (2, 0, 0) and Origin (4, 0, 0) it is (-2, 0, 0), so
    // the old origin lands on zero.
    inverse.Origin = -inverse.Direction(Origin);
    return inverse;
}

Affine operator*(const Affine& a, const Affine& b) {
    // Axes are directions, so the origin of `a` moves only the origin of `b`.
    return {a.Direction(b.X), a.Direction(b.Y), a.Direction(b.Z), a.Point(b.Origin)};
}

} // namespace platform
