#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Curve.h"
#include "platform/core/scene/Geometry.h"
#include "platform/core/scene/Handle.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

// Tweens: values that change by themselves over time.
//
//     Animate(Move(card, {0, 2, 0}), 0.5);
//     Tween fade = Animate(Change(group, &Group::Alpha, &Group::SetAlpha, 0.f), 0.3,
//                          {.Ease = Ease::InQuad, .Delay = 1, .OnEnd = [=] { panel->SetActive(false); }});
//     co_await fade;
//
//     Sequence jump;
//     jump.Append(Move(card, above), 0.2).Join(ScaleTo(card, big), 0.2).Wait(0.5).Append(Move(card, home),
//     0.3); jump.Start();

namespace platform {

class Object;

enum class Ease {
    OutQuad,
    Linear,
    InQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InQuint,
    OutCirc,
    InExpo,
    OutExpo,
    OutBack,
    InOutBack,
    InOutElastic
};

// How far a change has come (0 to 1, some eases go beyond for a while) when this share of its time is over.
float Eased(Ease ease, float share);

constexpr int Endless = -1;

struct TweenOptions {
    platform::Ease Ease = platform::Ease::OutQuad;
    // Drawn by hand: used instead of Ease when it has keys.
    platform::Curve Curve;
    double Delay = 0;
    // How often it runs, or Endless.
    int Loops = 1;
    // Every second loop runs backwards; else each begins anew.
    bool ThereAndBack = false;
    // How fast its time runs: 2 is twice as fast.
    double Speed = 1;
    // To find it again, see Tweens.
    std::string Id;
    // Waits for Play.
    bool IsPaused = false;
    // After the delay, before the first change.
    std::function<void()> OnStart;
    std::function<void()> OnEnd;
};

// What changes: something of a target, from the value that it has when the change begins to another one.
struct Motion {
    using Setter = std::function<void(float progress)>;

    Handle<HandleTarget> Target;
    // Reads the start value, and gives what sets the value for a progress from 0 to 1.
    std::function<Setter()> Begin;
};

// Any value of any component or object: `get` and `set` are methods or functions that take the target.
template <class Target, class Getter, class Setter, class Value>
Motion Change(Target& target, Getter get, Setter set, Value to) {
    Handle<Target> handle(target);
    return {handle, [=] {
                Value from = std::invoke(get, *handle);
                return [=](float progress) { std::invoke(set, *handle, Blend(from, to, progress)); };
            }};
}

enum class Axis { X, Y, Z };

Motion Move(Object& object, Vector3 position);
Motion MoveLocal(Object& object, Vector3 position);
Motion MoveLocalAxis(Object& object, Axis axis, float to);
Motion MoveAnchored(Object& object, Vector2 position);
Motion Resize(Object& object, Vector2 sizeDelta);
Motion ScaleTo(Object& object, Vector3 localScale);
Motion ScaleAxis(Object& object, Axis axis, float to);
// The shorter way round.
Motion Turn(Object& object, Quaternion rotation);
Motion TurnLocal(Object& object, Quaternion rotation);
// On by these angles about its own x, y and z, also several times round.
Motion TurnBy(Object& object, Vector3 degrees);
// Swells by this much and swings back to the scale that it had, `swings` times a second; elasticity 0 to 1
// tells how far it swings to the other side.
Motion PunchScale(Object& object, Vector3 amount, int swings = 10, float elasticity = 1);

namespace detail {
struct TweenRun;
}

// A running tween or sequence, to steer it or to wait for it. It goes on while its target is inactive, and
// ends without callbacks when the target is gone. An empty one counts as done.
class Tween {
public:
    Tween() = default;

    // It has ended: completed or killed.
    bool IsDone() const;
    // Neither done nor paused.
    bool IsPlaying() const;
    void Play();
    void Pause();
    void SetSpeed(double speed);
    // Ends it where it stands, without callbacks.
    void Kill();
    // Puts it to its end at once, with or without calling OnEnd. Endless ones are only killed.
    void Complete(bool withCallbacks = true);
    // From its beginning to its end in seconds, all loops and the delay included; infinite when endless.
    double Duration() const;
    // Missing when it is gone; for a sequence that of its first part.
    Handle<HandleTarget> Target() const;

private:
    friend class Tweens;
    friend class Sequence;
    friend Tween Animate(Motion, double, TweenOptions);
    explicit Tween(std::shared_ptr<detail::TweenRun> run) : run_(std::move(run)) {}

    std::shared_ptr<detail::TweenRun> run_;
};

// Starts a change. With length 0 and no delay it is done at once.
Tween Animate(Motion motion, double seconds, TweenOptions options = {});

// Changes, waits and calls one after the other. Each part reads its start value when its turn comes.
class Sequence {
public:
    Sequence();

    Sequence& Append(Motion motion, double seconds, TweenOptions options = {});
    // Begins together with the part that was appended last.
    Sequence& Join(Motion motion, double seconds, TweenOptions options = {});
    Sequence& Wait(double seconds);
    Sequence& Call(std::function<void()> call);
    // The options of the whole; its Ease and Curve are not used.
    Tween Start(TweenOptions options = {});

private:
    std::shared_ptr<detail::TweenRun> run_;
};

// All running tweens of the program. A target is exactly what the motion was made for: `Move(card, ...)` has
// the object, `Change(label, ...)` the component.
class Tweens {
public:
    static void Kill(const Handle<HandleTarget>& target);
    static void Kill(const std::string& id);
    static void Complete(const Handle<HandleTarget>& target, bool withCallbacks = true);
    static void Complete(const std::string& id, bool withCallbacks = true);

    // The frame loop's part.
    void Step(double seconds);

private:
    friend class Sequence;
    friend Tween Animate(Motion, double, TweenOptions);

    void Start(std::shared_ptr<detail::TweenRun> run);

    std::vector<std::shared_ptr<detail::TweenRun>> runs_;
};

} // namespace platform
