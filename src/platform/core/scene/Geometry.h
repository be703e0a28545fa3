#pragma once

// Points, rotations and rectangles. x points right, y up, z away from the viewer; angles are in degrees.

namespace platform {

struct Vector2 {
    float x = 0;
    float y = 0;

    bool operator==(const Vector2&) const = default;
    Vector2& operator+=(Vector2 other) { return *this = {x + other.x, y + other.y}; }
    Vector2& operator-=(Vector2 other) { return *this = {x - other.x, y - other.y}; }
    float Length() const;
};

struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vector3(Vector2 flat) : x(flat.x), y(flat.y) {}

    bool operator==(const Vector3&) const = default;
    Vector3& operator+=(Vector3 other) { return *this = {x + other.x, y + other.y, z + other.z}; }
    Vector3& operator-=(Vector3 other) { return *this = {x - other.x, y - other.y, z - other.z}; }
    Vector2 Flat() const { return {x, y}; }
    float Length() const;
    // The same direction with length 1; zero stays zero.
    Vector3 Normalized() const;
};

// Four numbers that belong together: margins, borders, paddings.
struct Vector4 {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 0;

    bool operator==(const Vector4&) const = default;
};

constexpr Vector2 operator+(Vector2 a, Vector2 b) {
    return {a.x + b.x, a.y + b.y};
}
constexpr Vector2 operator-(Vector2 a, Vector2 b) {
    return {a.x - b.x, a.y - b.y};
}
constexpr Vector2 operator-(Vector2 a) {
    return {-a.x, -a.y};
}
constexpr Vector2 operator*(Vector2 a, float factor) {
    return {a.x * factor, a.y * factor};
}
constexpr Vector2 operator/(Vector2 a, float divisor) {
    return {a.x / divisor, a.y / divisor};
}
// Each part times its counterpart.
constexpr Vector2 operator*(Vector2 a, Vector2 b) {
    return {a.x * b.x, a.y * b.y};
}

constexpr Vector3 operator+(Vector3 a, Vector3 b) {
    return {a.x + b.x, a.y + b.y, a.z + b.z};
}
constexpr Vector3 operator-(Vector3 a, Vector3 b) {
    return {a.x - b.x, a.y - b.y, a.z - b.z};
}
constexpr Vector3 operator-(Vector3 a) {
    return {-a.x, -a.y, -a.z};
}
constexpr Vector3 operator*(Vector3 a, float factor) {
    return {a.x * factor, a.y * factor, a.z * factor};
}
constexpr Vector3 operator/(Vector3 a, float divisor) {
    return {a.x / divisor, a.y / divisor, a.z / divisor};
}
// Each part times its counterpart.
constexpr Vector3 Scaled(Vector3 a, Vector3 b) {
    return {a.x * b.x, a.y * b.y, a.z * b.z};
}
constexpr float Dot(Vector3 a, Vector3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
float Distance(Vector3 a, Vector3 b);
// Equal but for what rounding leaves.
bool IsNear(Vector3 a, Vector3 b, float tolerance = 1e-5f);

// A rotation. Turned by angles, a thing turns about its z axis first, then about x, then about y.
struct Quaternion {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 1;

    static Quaternion FromEuler(Vector3 degrees);
    static Quaternion AboutAxis(Vector3 axis, float degrees);
    // The rotation that turns +z to face `forward`, with y as near to `up` as that allows.
    static Quaternion Facing(Vector3 forward, Vector3 up = {0, 1, 0});

    // The angles that FromEuler takes, each from 0 up to, but not including, 360.
    Vector3 ToEuler() const;
    Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion Normalized() const;

    bool operator==(const Quaternion&) const = default;
};

// Turns by b first, then by a.
Quaternion operator*(Quaternion a, Quaternion b);
Vector3 operator*(Quaternion rotation, Vector3 point);

// Interpolation; t is cut to 0..1. Rotations go the shorter way round.
float Lerp(float a, float b, float t);
Vector2 Lerp(Vector2 a, Vector2 b, float t);
Vector3 Lerp(Vector3 a, Vector3 b, float t);
Quaternion Lerp(Quaternion a, Quaternion b, float t);

// The same without the cut: beyond a and b when t is beyond 0..1.
constexpr float Blend(float a, float b, float t) {
    return a + (b - a) * t;
}
constexpr Vector2 Blend(Vector2 a, Vector2 b, float t) {
    return a + (b - a) * t;
}
constexpr Vector3 Blend(Vector3 a, Vector3 b, float t) {
    return a + (b - a) * t;
}
Quaternion Blend(Quaternion a, Quaternion b, float t);

// A rectangle that grows right and up from its lower left corner.
struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    float Right() const { return x + width; }
    float Top() const { return y + height; }
    Vector2 Size() const { return {width, height}; }
    Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    bool Contains(Vector2 point) const {
        return point.x >= x && point.x < Right() && point.y >= y && point.y < Top();
    }

    bool operator==(const Rect&) const = default;
};

// Where a space lies in another one: its three axes (with their lengths) and its origin.
struct Affine {
    Vector3 X{1, 0, 0};
    Vector3 Y{0, 1, 0};
    Vector3 Z{0, 0, 1};
    Vector3 Origin;

    static Affine Of(Vector3 position, Quaternion rotation, Vector3 scale);

    Vector3 Point(Vector3 p) const { return Origin + Direction(p); }
    // Like Point, but places no point: only turns and scales.
    Vector3 Direction(Vector3 d) const { return X * d.x + Y * d.y + Z * d.z; }
    // The way back. A space without volume has none: it gives zeros along its flat axes.
    Affine Inverse() const;
};

// First b, then a.
Affine operator*(const Affine& a, const Affine& b);

// A half line from a point, for picking.
struct Ray {
    Vector3 Origin;
    Vector3 Direction{0, 0, 1};

    Vector3 At(float distance) const { return Origin + Direction * distance; }
};

} // namespace platform
