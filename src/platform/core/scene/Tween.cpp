/*
 * Runs changes of values over time. Animate and Sequence build a run out of parts and hand it to
 * Tweens, whose Step moves its time on once a frame; the run works out which loop it is in and
 * shows each part at its time, and the part turns that time into an eased progress for its setter.
 * Tween handles share the run with the list. Ending one merely sets IsDone, and Step drops it from
 * the list later, so callbacks may kill or start tweens while the list is being walked.
 */
#include "platform/core/scene/Tween.h"

#include "foundation/Clock.h"
#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/core/scene/Object.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

namespace platform {

namespace detail {

// One change or call within a run, and where in its time it lies.
struct TweenPart {
    Motion What;
    double Begin = 0;
    // Of one loop.
    double Seconds = 0;
    // Delay and Speed have no effect from here: TweenRun::Add has already worked them into Begin
    // and Seconds.
    TweenOptions Options;
    // Empty until the part has begun, and for good when it has no motion, as with Sequence::Call.
    Motion::Setter Set;
    bool HasBegun = false;
    bool HasEnded = false;

    // All loops together; a loop count of 0 is taken as 1.
    double Length() const {
        if (Options.Loops == Endless) return std::numeric_limits<double>::infinity();
        return Seconds * std::max(Options.Loops, 1);
    }

    // The eased progress when so much of its time is over.
    float ProgressAt(double time) const {
        // With 2 s a loop and 3 loops, time 5 gives 2.5: two whole loops and a share of 0.5. A
        // part without length counts as having all its loops behind it, which gives a share of 1.
        double loops = Seconds > 0 ? time / Seconds : std::max(Options.Loops, 1);
        double whole = std::floor(loops);
        // The very end belongs to the last loop.
        if (time >= Length()) whole = std::max(Options.Loops, 1) - 1;
        // At time 6 of that example whole was set to 2, so the share is 1 and not the 0 of a
        // fourth loop.
        auto share = static_cast<float>(std::clamp(loops - whole, 0.0, 1.0));
        // Loops count from 0, so the odd ones run backwards. Two loops there and back therefore
        // end on progress 0, at the start value.
        if (Options.ThereAndBack && std::fmod(whole, 2) == 1) share = 1 - share;
        return Options.Curve.IsEmpty() ? Eased(Options.Ease, share) : Options.Curve.At(share);
    }

    // A part without motion has no target to lose and is never gone.
    bool IsGone() const { return What.Begin && !What.Target; }

    void Apply(double time, bool withCallbacks) {
        if (!HasBegun) {
            // Stays set when the run loops, so the start value is read once and later loops reuse
            // it.
            HasBegun = true;
            if (withCallbacks && Options.OnStart) Options.OnStart();
            // OnStart may have destroyed the target, so it is checked after that call. The setters
            // use their handles without a check and rely on the tests here.
            if (What.Begin && What.Target) Set = What.Begin();
        }
        if (Set && What.Target) Set(ProgressAt(std::clamp(time, 0.0, Length())));
    }

    void End(bool withCallbacks) {
        HasEnded = true;
        if (withCallbacks && Options.OnEnd) Options.OnEnd();
    }
};

// A running tween: a single part, or the parts of a sequence. Its own loops repeat all parts together.
struct TweenRun {
    // In the order in which they were added, which is also the order in which a forward loop shows
    // them.
    std::vector<TweenPart> Parts;
    double Length = 0;
    // Where the part added last was placed, before its own delay; Join places the next one there.
    double LastBegin = 0;

    double Delay = 0;
    int Loops = 1;
    bool ThereAndBack = false;
    double Speed = 1;
    std::string Id;
    std::function<void()> OnStart;
    std::function<void()> OnEnd;

    // Since its start, delay included.
    double Time = 0;
    // Loops finished so far, which is also the index of the current one.
    int Loop = 0;
    // The frame in which it was started or resumed. Step gives it no time in that frame, as the
    // frame's seconds passed before.
    std::int64_t PlayedSince = -1;
    bool IsPaused = false;
    bool HasBegun = false;
    bool IsDone = false;

    // Works the part's delay and speed into its times. Placed at 1 with a delay of 0.1, 0.8 s and
    // speed 2, a part begins at 1.1 and lasts 0.4, so the run is at least 1.5 long. A speed of 0
    // or less leaves the seconds as they are.
    void Add(TweenPart part) {
        LastBegin = part.Begin;
        part.Begin += part.Options.Delay;
        if (part.Options.Speed > 0) part.Seconds /= part.Options.Speed;
        Length = std::max(Length, part.Begin + part.Length());
        Parts.push_back(std::move(part));
    }

    // True once every motion has lost its target; one living target keeps the whole run going. A
    // run made of calls alone has no target to lose.
    bool IsTargetGone() const {
        bool hasTarget = false;
        for (const TweenPart& part : Parts) {
            if (!part.What.Begin) continue;
            if (part.What.Target) return false;
            hasTarget = true;
        }
        return hasTarget;
    }

    bool HasTarget(const Handle<HandleTarget>& target) const {
        return std::any_of(Parts.begin(), Parts.end(),
                           [&](const TweenPart& part) { return part.What.Target == target; });
    }

    void Play() {
        IsPaused = false;
        PlayedSince = zub::Clock::Current().Frame();
    }

    // What fails ends it.
    void AdvanceGuarded(double seconds) {
        if (!Guarded([&] { Advance(seconds); })) IsDone = true;
    }

    void Advance(double seconds) {
        // The delay is measured in this scaled time too, so a higher speed also shortens the
        // delay.
        Time += seconds * Speed;
        if (Time + 1e-6 < Delay) return;
        if (!HasBegun) {
            HasBegun = true;
            if (OnStart) OnStart();
        }
        // One long frame can pass through several loops. With delay 0.5, length 1 and 2 loops,
        // time 1.7 is 1.2 into the first loop: that is shown at its end, and the next round shows
        // the second loop at 0.2.
        while (!IsDone) {
            // An endless part makes the first loop endless, and 0 times infinity is no number.
            double inLoop = Time - Delay - (Loop > 0 ? Loop * Length : 0);
            bool isLoopOver = inLoop + 1e-6 >= Length;
            Show(isLoopOver ? Length : inLoop, true);
            if (!isLoopOver) return;
            // Endless is negative and never equals the count. If a callback has killed the run
            // meanwhile, End does nothing.
            if (++Loop == Loops) return End(true);
            // Lets each part run and make its OnEnd call again in the next loop.
            for (TweenPart& part : Parts) part.HasEnded = false;
            // Endless and without length: once a frame is enough.
            if (Length <= 0) return;
        }
    }

    bool IsBackwards() const { return ThereAndBack && Loop % 2 == 1; }

    // Puts the parts where they belong at this time of the loop. Forwards, a part that has ended
    // is left alone, and one whose time is over is set to its last value before the next part
    // reads its start value.
    void Show(double inLoop, bool withCallbacks) {
        if (IsBackwards()) {
            double time = Length - inLoop;
            // From the last part to the first, so that of two parts changing the same value the
            // earlier one has the last word. With parts at 0 to 1 and 1 to 2, time 0.5 first puts
            // the second back to its start, then the first to its middle. Parts make no OnEnd call
            // on the way back.
            for (auto part = Parts.rbegin(); part != Parts.rend(); ++part)
                if (part->Begin + part->Length() > time) part->Apply(time - part->Begin, withCallbacks);
            return;
        }
        // By index: callbacks may do anything.
        for (std::size_t i = 0; i < Parts.size() && !IsDone; ++i) {
            TweenPart& part = Parts[i];
            if (part.HasEnded || part.IsGone() || inLoop + 1e-6 < part.Begin) continue;
            double time = inLoop - part.Begin;
            part.Apply(time, withCallbacks);
            if (time + 1e-6 >= part.Length()) part.End(withCallbacks);
        }
    }

    void End(bool withCallbacks) {
        if (IsDone) return;
        // Set before the call, so that a Kill or Complete from within OnEnd finds it done.
        IsDone = true;
        if (withCallbacks && OnEnd) OnEnd();
    }

    void Complete(bool withCallbacks) {
        // Without a living target it ends silently, as it would in Step.
        if (IsTargetGone()) IsDone = true;
        if (IsDone) return;
        bool isEndless = Loops == Endless || std::isinf(Length);
        Guarded([&] {
            if (isEndless) return;
            if (!HasBegun && withCallbacks && OnStart) OnStart();
            // The last loop decides where things end up: with 2 loops there and back this is loop
            // 1, which runs backwards and leaves the start values.
            Loop = std::max(Loops, 1) - 1;
            Show(Length, withCallbacks);
        });
        // Guarded apart from the rest, so that the run still ends when a part or callback above
        // has failed.
        Guarded([&] { End(withCallbacks && !isEndless); });
    }
};

} // namespace detail

using detail::TweenRun;

// Each formula gives 0 at 0 and 1 at 1, up to rounding. The back and elastic ones leave that range
// in between: OutBack at 0.5 is about 1.09, InOutBack at 0.25 about -0.1.
float Eased(Ease ease, float t) {
    constexpr float pi = std::numbers::pi_v<float>;
    constexpr float back = 1.70158f;
    float rest = 1 - t;
    switch (ease) {
    case Ease::Linear:
        return t;
    case Ease::InQuad:
        return t * t;
    case Ease::OutQuad:
        return 1 - rest * rest;
    case Ease::InCubic:
        return t * t * t;
    case Ease::OutCubic:
        return 1 - rest * rest * rest;
    case Ease::InOutCubic:
        return t < 0.5f ? 4 * t * t * t : 1 - 4 * rest * rest * rest;
    case Ease::InQuart:
        return t * t * t * t;
    case Ease::OutQuart:
        return 1 - rest * rest * rest * rest;
    case Ease::InQuint:
        return t * t * t * t * t;
    case Ease::OutCirc:
        return std::sqrt(1 - rest * rest);
    case Ease::InExpo:
        // The power alone would give about 0.001 at 0, a small jump at the start; OutExpo has the
        // same at its end.
        return t <= 0 ? 0 : std::exp2(10 * t - 10);
    case Ease::OutExpo:
        return t >= 1 ? 1 : 1 - std::exp2(-10 * t);
    case Ease::OutBack:
        return 1 - rest * rest * ((back + 1) * rest - back);
    case Ease::InOutBack: {
        constexpr float wide = back * 1.525f;
        float a = 2 * t, b = 2 * t - 2;
        return t < 0.5f ? a * a * ((wide + 1) * a - wide) / 2 : (b * b * ((wide + 1) * b + wide) + 2) / 2;
    }
    case Ease::InOutElastic: {
        if (t <= 0 || t >= 1) return t <= 0 ? 0 : 1;
        float swing = std::sin((20 * t - 11.125f) * 2 * pi / 4.5f) / 2;
        return t < 0.5f ? -std::exp2(20 * t - 10) * swing : std::exp2(10 - 20 * t) * swing + 1;
    }
    }
    return t;
}

Motion Move(Object& object, Vector3 position) {
    // Start and goal are both world positions and are set anew at each step, so the path does not
    // follow a moving parent.
    return Change(
        object, [](Object& o) { return o.Place().Position(); },
        [](Object& o, Vector3 value) { o.Place().SetPosition(value); }, position);
}

Motion MoveLocal(Object& object, Vector3 position) {
    return Change(
        object, [](Object& o) { return o.Place().LocalPosition(); },
        [](Object& o, Vector3 value) { o.Place().SetLocalPosition(value); }, position);
}

namespace {

// Gives a reference, so that the caller can read the part as well as write it.
float& partOf(Vector3& vector, Axis axis) {
    return axis == Axis::X ? vector.x : axis == Axis::Y ? vector.y : vector.z;
}

// One part of a vector, read anew each time, so that motions along other axes can run beside it.
Motion changeAxis(Object& object, Vector3 (Transform::*get)() const, void (Transform::*set)(Vector3),
                  Axis axis, float to) {
    return Change(
        object,
        [=](Object& o) {
            Vector3 value = (o.Place().*get)();
            return partOf(value, axis);
        },
        [=](Object& o, float part) {
            Vector3 value = (o.Place().*get)();
            partOf(value, axis) = part;
            (o.Place().*set)(value);
        },
        to);
}

} // namespace

Motion MoveLocalAxis(Object& object, Axis axis, float to) {
    return changeAxis(object, &Transform::LocalPosition, &Transform::SetLocalPosition, axis, to);
}

Motion ScaleAxis(Object& object, Axis axis, float to) {
    return changeAxis(object, &Transform::LocalScale, &Transform::SetLocalScale, axis, to);
}

Motion MoveAnchored(Object& object, Vector2 position) {
    return Change(
        object, [](Object& o) { return o.Box().AnchoredPosition(); },
        [](Object& o, Vector2 value) { o.Box().SetAnchoredPosition(value); }, position);
}

Motion Resize(Object& object, Vector2 sizeDelta) {
    return Change(
        object, [](Object& o) { return o.Box().SizeDelta(); },
        [](Object& o, Vector2 value) { o.Box().SetSizeDelta(value); }, sizeDelta);
}

Motion ScaleTo(Object& object, Vector3 localScale) {
    return Change(
        object, [](Object& o) { return o.Place().LocalScale(); },
        [](Object& o, Vector3 value) { o.Place().SetLocalScale(value); }, localScale);
}

Motion Turn(Object& object, Quaternion rotation) {
    return Change(
        object, [](Object& o) { return o.Place().Rotation(); },
        [](Object& o, Quaternion value) { o.Place().SetRotation(value); }, rotation);
}

Motion TurnLocal(Object& object, Quaternion rotation) {
    return Change(
        object, [](Object& o) { return o.Place().LocalRotation(); },
        [](Object& o, Quaternion value) { o.Place().SetLocalRotation(value); }, rotation);
}

Motion TurnBy(Object& object, Vector3 degrees) {
    Handle<Object> handle(object);
    return {handle, [=] {
                Quaternion start = handle->Place().LocalRotation();
                return [=](float progress) {
                    // The angles are scaled before they become a rotation, so whole turns survive:
                    // 720 degrees at progress 0.25 is half a turn. A blend between two rotations
                    // would see no difference between start and goal.
                    handle->Place().SetLocalRotation(start * Quaternion::FromEuler(degrees * progress));
                };
            }};
}

// The swings are half waves over the whole length, alternately outwards and inwards, and they fade
// as progress grows. With 10 swings, progress 0.05 adds 0.95 of the amount, and 0.15 takes off
// 0.85 of it times the elasticity.
Motion PunchScale(Object& object, Vector3 amount, int swings, float elasticity) {
    Handle<Object> handle(object);
    return {handle, [=] {
                Vector3 start = handle->Place().LocalScale();
                return [=](float progress) {
                    float swing = std::sin(progress * std::numbers::pi_v<float> * static_cast<float>(swings));
                    if (swing < 0) swing *= elasticity;
                    // Ends on exactly the start scale, also with eases that go beyond 1.
                    if (progress >= 1) swing = 0;
                    handle->Place().SetLocalScale(start + amount * (swing * (1 - progress)));
                };
            }};
}

bool Tween::IsDone() const {
    return !run_ || run_->IsDone;
}

bool Tween::IsPlaying() const {
    return !IsDone() && !run_->IsPaused;
}

void Tween::Play() {
    // Only a paused one: resuming notes the current frame, and a running tween would lose that
    // frame's time.
    if (run_ && run_->IsPaused) run_->Play();
}

void Tween::Pause() {
    if (run_) run_->IsPaused = true;
}

void Tween::SetSpeed(double speed) {
    // Applies to the time still to come; what has passed stays as it was counted.
    if (run_) run_->Speed = speed;
}

void Tween::Kill() {
    if (run_) run_->IsDone = true;
}

void Tween::Complete(bool withCallbacks) {
    if (run_) run_->Complete(withCallbacks);
}

double Tween::Duration() const {
    if (!run_) return 0;
    if (run_->Loops == Endless) return std::numeric_limits<double>::infinity();
    // With delay 1, length 2, 3 loops and speed 2 this is 7 s of its own time, so 3.5 s in all.
    double seconds = run_->Delay + run_->Length * std::max(run_->Loops, 1);
    return run_->Speed > 0 ? seconds / run_->Speed : std::numeric_limits<double>::infinity();
}

Handle<HandleTarget> Tween::Target() const {
    if (!run_) return {};
    for (const detail::TweenPart& part : run_->Parts)
        if (part.What.Begin) return part.What.Target;
    return {};
}

Tween Animate(Motion motion, double seconds, TweenOptions options) {
    auto run = std::make_shared<TweenRun>();
    // Delay and speed move from the part to the run and leave neutral values behind; otherwise Add
    // would apply them a second time. Loops, easing and callbacks stay with the part, and the run
    // itself has one loop.
    run->Delay = std::exchange(options.Delay, 0);
    run->Speed = std::exchange(options.Speed, 1);
    run->Id = options.Id;
    run->IsPaused = options.IsPaused;
    run->Add({std::move(motion), 0, std::max(seconds, 0.0), std::move(options)});
    Tweens& tweens = FrameLoop::Current().Tweens();
    tweens.Start(run);
    return Tween(run);
}

Sequence::Sequence() : run_(std::make_shared<TweenRun>()) {}

Sequence& Sequence::Append(Motion motion, double seconds, TweenOptions options) {
    // Begins where everything so far ends. After an endless part that is at infinity, so its turn
    // never comes.
    run_->Add({std::move(motion), run_->Length, std::max(seconds, 0.0), std::move(options)});
    return *this;
}

Sequence& Sequence::Join(Motion motion, double seconds, TweenOptions options) {
    run_->Add({std::move(motion), run_->LastBegin, std::max(seconds, 0.0), std::move(options)});
    return *this;
}

Sequence& Sequence::Wait(double seconds) {
    // Only the length grows, so a Join after a Wait still begins with the part before the wait.
    run_->Length += std::max(seconds, 0.0);
    return *this;
}

Sequence& Sequence::Call(std::function<void()> call) {
    // A part without motion or length, whose OnEnd is the call. It is made once in each forward
    // loop.
    run_->Add({{}, run_->Length, 0, {.OnEnd = std::move(call)}});
    return *this;
}

Tween Sequence::Start(TweenOptions options) {
    run_->Delay = options.Delay;
    // Anything below 1 other than Endless becomes 1, as the loop counter would never meet it.
    run_->Loops = options.Loops == Endless ? Endless : std::max(options.Loops, 1);
    run_->ThereAndBack = options.ThereAndBack;
    run_->Speed = options.Speed;
    run_->Id = std::move(options.Id);
    run_->IsPaused = options.IsPaused;
    run_->OnStart = std::move(options.OnStart);
    run_->OnEnd = std::move(options.OnEnd);
    FrameLoop::Current().Tweens().Start(run_);
    return Tween(run_);
}

void Tweens::Start(std::shared_ptr<TweenRun> run) {
    run->PlayedSince = zub::Clock::Current().Frame();
    // Such a run is advanced here and never enters the list, so its callbacks happen before the
    // caller gets the Tween.
    bool isAtOnce = run->Length <= 0 && run->Delay <= 0 && run->Loops != Endless && !run->IsPaused;
    if (isAtOnce)
        run->AdvanceGuarded(0);
    else
        runs_.push_back(std::move(run));
}

void Tweens::Step(double seconds) {
    std::int64_t frame = zub::Clock::Current().Frame();
    // By index, as callbacks may start tweens and so grow the list. Those are still reached in
    // this pass, but with 0 seconds. Nothing is removed until the pass is over.
    for (std::size_t i = 0; i < runs_.size(); ++i) {
        // A copy of the pointer, because growing the list can move its elements.
        std::shared_ptr<TweenRun> run = runs_[i];
        if (run->IsDone || run->IsPaused) continue;
        if (run->IsTargetGone())
            run->IsDone = true;
        else
            run->AdvanceGuarded(run->PlayedSince == frame ? 0 : seconds);
    }
    // Paused ones without target would otherwise stay for ever.
    std::erase_if(runs_,
                  [](const auto& run) { return run->IsDone || (run->IsPaused && run->IsTargetGone()); });
}

namespace {

template <class Matches, class Action>
void each(const std::vector<std::shared_ptr<TweenRun>>& runs, Matches matches, Action action) {
    // Walks a copy of the list, as callbacks of a completed run may start others. IsDone is read
    // when a run's turn comes, so one that was killed meanwhile is passed over.
    for (const auto& run : std::vector(runs))
        if (!run->IsDone && matches(*run)) action(*run);
}

} // namespace

// One part with this target is enough: a sequence is killed as a whole, with its parts for other
// targets.
void Tweens::Kill(const Handle<HandleTarget>& target) {
    each(
        FrameLoop::Current().Tweens().runs_, [&](const TweenRun& run) { return run.HasTarget(target); },
        [](TweenRun& run) { run.IsDone = true; });
}

void Tweens::Kill(const std::string& id) {
    each(
        FrameLoop::Current().Tweens().runs_, [&](const TweenRun& run) { return run.Id == id; },
        [](TweenRun& run) { run.IsDone = true; });
}

// Takes paused runs too, and those still in their delay.
void Tweens::Complete(const Handle<HandleTarget>& target, bool withCallbacks) {
    each(
        FrameLoop::Current().Tweens().runs_, [&](const TweenRun& run) { return run.HasTarget(target); },
        [&](TweenRun& run) { run.Complete(withCallbacks); });
}

void Tweens::Complete(const std::string& id, bool withCallbacks) {
    each(
        FrameLoop::Current().Tweens().runs_, [&](const TweenRun& run) { return run.Id == id; },
        [&](TweenRun& run) { run.Complete(withCallbacks); });
}

} // namespace platform
