/*
 * Plays an Animation on live objects. SetAnimation loads the data and OnEnabled enters the first
 * state; from then on OnFrame drives Advance, which sets the tracked attributes with Show, makes
 * the due calls with Call, asks TakeWay for a change and carries it out with Enter. A call may
 * itself play another state or swap the animation, so entered_ is compared afterwards to learn
 * whether the state at hand is still the current one.
 */
#include "platform/world/Animator.h"

#include "foundation/Clock.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Attributes.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/TextResources.h"
#include "platform/world/AnimatedValue.h"

#include <cmath>
#include <limits>

namespace platform {

namespace {

// States without length may lead to each other in a circle; a frame takes no more than this.
constexpr int MostChangesInFrame = 20;

const zub::Member members[] = {
    Property<&Animator::AnimationName, &Animator::SetAnimation>("animation"),
    zub::Field<&Animator::Speed>("speed"),
    zub::Field<&Animator::StartPoint>("startpoint"),
    Operation<&Animator::SetTrigger>("SetTrigger"),
    Operation<&Animator::ResetTrigger>("ResetTrigger"),
    Operation<&Animator::Play>("Play"),
};

Vector4 mix(Vector4 a, Vector4 b, float t) {
    return {Blend(a.x, b.x, t), Blend(a.y, b.y, t), Blend(a.z, b.z, t), Blend(a.w, b.w, t)};
}

// The same angle, written so that the way to the other one is short.
float nearestAngle(float angle, float other) {
    // For 350 on the way to 10, (10 - 350) / 360 rounds to -1 and the result is -10: a turn of 20
    // degrees, not 340.
    return angle + 360 * std::round((other - angle) / 360);
}

} // namespace

const zub::MemberTable Animator::Members{"Animator", &Component::Members, members};

struct Animator::RunningTrack {
    AnimatedValue Target;
    platform::Ease Ease;
    std::vector<float> Times;
    std::vector<Vector4> Values;

    // `next` stops at the first key later than `time`, so the two times around it differ and the
    // division is never by 0; of keys at the same time the last one counts. The ease works between
    // each pair of keys: with keys at 0 and 0.6, time 0.3 is a share of 0.5 before easing.
    Vector4 At(float time) const {
        std::size_t next = 0;
        while (next < Times.size() && Times[next] <= time) next++;
        if (next == 0) return Values.front();
        if (next == Times.size()) return Values.back();
        float share = (time - Times[next - 1]) / (Times[next] - Times[next - 1]);
        return mix(Values[next - 1], Values[next], Eased(Ease, share));
    }
};

// Defined here, where RunningTrack is complete, because the vector of them needs that.
Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::SetAnimation(std::string name) {
    name_ = std::move(name);
    // The old one may just be making a call.
    entered_++;
    animation_ = nullptr;
    state_ = -1;
    beginsAnew_ = true;
    tracks_.clear();
    // These are addresses inside the animation that was just deleted, and a new one could get the
    // same.
    broken_.clear();
    if (name_.empty()) return;
    try {
        animation_ = std::make_unique<const Animation>(
            Animation::Parse(SceneManager::Current().Texts().Load("animations/" + name_)));
    } catch (const std::exception& error) {
        zub::ZubLogger::LogError("Animation " + name_ + ": " + error.what());
    }
    if (IsRunning()) OnEnabled();
}

void Animator::OnEnabled() {
    if (std::exchange(beginsAnew_, false) && animation_)
        Enter(0, StartPoint * animation_->States.front().Length);
}

void Animator::OnDisabled() {
    // If only the component was disabled, the object is still active, and OnEnabled then leaves
    // state, time and tracks as they were.
    beginsAnew_ = !Owner().IsActive();
}

void Animator::OnFrame() {
    // A negative speed counts as 0, because Call relies on time that does not run back. At 0 the
    // ways can still open.
    if (animation_) Advance(zub::Clock::Current().FrameTime() * std::max(Speed, 0.f));
}

int Animator::GetInteger(std::string_view name) const {
    auto found = numbers_.find(name);
    return found == numbers_.end() ? 0 : found->second;
}

void Animator::PlayFrom(std::string_view name, float point) {
    int state = animation_ ? animation_->Find(name) : -1;
    if (state < 0)
        return zub::ZubLogger::LogError("Animation " + name_ + " has no state " + std::string(name));
    // Otherwise a later OnEnabled would go back to the first state.
    beginsAnew_ = false;
    Enter(state, point * animation_->States[std::size_t(state)].Length);
}

// Needs an animation and an entered state; it checks neither.
const Animation::State& Animator::State() const {
    return animation_->States[std::size_t(state_)];
}

const std::string& Animator::CurrentState() const {
    static const std::string none;
    return state_ < 0 ? none : State().Name;
}

float Animator::Progress() const {
    if (state_ < 0) return 0;
    return State().Length > 0 ? float(time_ / State().Length) : 1;
}

bool Animator::HasEnded() const {
    return state_ < 0 || (!State().Loops && State().Next.empty() && time_ >= State().Length);
}

Animator::RunningTrack Animator::Bind(const Animation::Track& track) {
    Handle<Object> part = track.Part.empty() ? Handle<Object>(Owner()) : Owner().Child(track.Part);
    if (!part) throw zub::KeyNotFoundError("'" + Owner().Path() + "' has no part '" + track.Part + "'");
    RunningTrack running{AnimatedValue::Of(*part, track.Attribute), track.Ease, {}, {}};
    for (const Animation::Key& key : track.Keys) {
        running.Times.push_back(key.Time);
        running.Values.push_back(AnimatedValue::Parse(key.Value));
    }
    if (running.Times.front() <= 0) return running;

    // The value found now becomes the key at 0, so the part moves on from where the last state
    // left it. Only this start is shifted by whole turns: written keys blend as they stand, so 0
    // to 360 is a full spin.
    Vector4 now = running.Target.Get(), next = running.Values.front();
    if (track.Attribute == "rotation")
        now = {nearestAngle(now.x, next.x), nearestAngle(now.y, next.y), nearestAngle(now.z, next.z)};
    running.Times.insert(running.Times.begin(), 0);
    running.Values.insert(running.Values.begin(), now);
    return running;
}

// Shows the new state at once. When `time` lies midway, the calls before it are skipped. A track
// that cannot be bound goes into broken_ and is left out from then on, while the others play.
void Animator::Enter(int state, double time) {
    entered_++;
    state_ = state;
    time_ = time;
    // Calls that lie just here are still to be made.
    called_ = std::nextafter(time, -std::numeric_limits<double>::infinity());
    tracks_.clear();
    for (const Animation::Track& track : State().Tracks) {
        if (broken_.contains(&track)) continue;
        if (!Guarded([&] { tracks_.push_back(Bind(track)); })) broken_.insert(&track);
    }
    Show();
}

void Animator::Advance(double seconds) {
    for (int change = 0; change < MostChangesInFrame; change++) {
        const Animation::State& state = State();
        int entered = entered_;
        double before = time_, reached = time_ + seconds;
        // A looping state is never over, so its `atend` ways do not open.
        bool isOver = !state.Loops && reached >= state.Length;
        time_ = isOver ? std::max<double>(state.Length, time_) : reached;
        Show();
        Call();
        if (entered_ != entered || !IsAlive()) return;

        // Ways are asked before `next`, so one that opens just at the end wins.
        int next = TakeWay(isOver);
        if (next < 0 && isOver && !state.Next.empty()) next = animation_->Find(state.Next);
        if (next < 0) return;
        // What is left of the frame goes to the next state, if this one has only just ended.
        bool endsNow = isOver && (change > 0 || before < state.Length);
        // With length 0.8, time 0.75 and a frame of 0.1, the state stops at 0.8 and the next one
        // gets 0.05. A state left midway, or one that had already been waiting at its end, hands
        // on nothing. `change > 0` lets states of length 0 pass the rest on.
        seconds = endsNow ? reached - time_ : 0;
        Enter(next, 0);
    }
}

void Animator::Show() {
    const Animation::State& state = State();
    double time = state.Loops ? std::fmod(time_, state.Length) : time_;
    for (const RunningTrack& track : tracks_) track.Target.Set(track.At(float(time)));
}

void Animator::Call() {
    const Animation::State& state = State();
    int entered = entered_;
    double from = std::exchange(called_, time_), to = time_;
    // Each round of a loop makes its calls again.
    double round = state.Loops ? std::floor(std::max(from, 0.) / state.Length) * state.Length : 0;
    // With length 2 and a call at 0.5, a frame from 1.9 to 2.6 finds 0.5 already past in round 0,
    // makes the call at 2.5 in the next round and stops at 4. `from` is raised to 0 above because
    // Enter puts called_ just below the start, which would round down to -2.
    do {
        for (const Animation::Call& call : state.Calls) {
            double due = round + call.Time;
            if (due <= from || due > to) continue;
            Guarded([&] {
                std::vector<WiredCall> wired;
                {
                    ReferringScope scope(Owner());
                    zub::TypeOf<std::vector<WiredCall>>().Parse(&wired, call.Operation);
                }
                for (const WiredCall& one : wired) one.Run();
            });
            // After such a change `state` may be gone, so the loop must not go on.
            if (entered_ != entered || !IsAlive()) return;
        }
        round += state.Length;
    } while (state.Loops && round <= to);
}

bool Animator::Holds(const Animation::Condition& condition) const {
    // A number that was never set is 0, so a condition like "Level=0" holds from the start. A flag
    // is on if its number is not 0 or its trigger is set.
    int number = GetInteger(condition.Parameter);
    switch (condition.Kind) {
    case '=':
        return number == condition.Number;
    case '<':
        return number < condition.Number;
    case '>':
        return number > condition.Number;
    default:
        break;
    }
    auto trigger = triggers_.find(condition.Parameter);
    bool isOn = number != 0 || (trigger != triggers_.end() && trigger->second);
    return isOn == (condition.Kind != '!');
}

int Animator::TakeWay(bool isAtEnd) {
    for (const Animation::Way& way : animation_->Ways) {
        int target = animation_->Find(way.To);
        // Without `from`, the state that the way leads to is left out, or it would start over in
        // each frame while the conditions hold. With `from`, a way may lead back to its own state.
        if (way.From.empty() ? target == state_ : way.From != CurrentState()) continue;
        if (way.IsAtEnd && !isAtEnd) continue;
        if (!std::all_of(way.Conditions.begin(), way.Conditions.end(),
                         [this](const auto& condition) { return Holds(condition); }))
            continue;
        // Triggers are used up only once all conditions hold, so a trigger waits while another
        // condition fails. Bools and numbers stay.
        for (const Animation::Condition& condition : way.Conditions)
            if (auto trigger = triggers_.find(condition.Parameter); trigger != triggers_.end())
                trigger->second = false;
        return target;
    }
    return -1;
}

} // namespace platform
