#pragma once

#include <vector>

namespace platform {

// A drawn line from time to value, through keys with tangents (rise per unit of time); before the first key
// and after the last one it stays level.
struct Curve {
    struct Key {
        float Time = 0;
        float Value = 0;
        float InTangent = 0;
        float OutTangent = 0;
    };

    // In order of time.
    std::vector<Key> Keys;

    static Curve Linear(float fromTime, float fromValue, float toTime, float toValue);
    // Level at both ends.
    static Curve EaseInOut(float fromTime, float fromValue, float toTime, float toValue);

    bool IsEmpty() const { return Keys.empty(); }
    float At(float time) const;
};

// Smooth noise from 0 to 1: near points have near values, whole coordinates are alike.
float Noise(float x, float y);
// Runs from 0 to length and back again as t grows.
float PingPong(float t, float length);
// What is left of t after whole lengths are taken off: never negative.
float Repeat(float t, float length);

} // namespace platform
