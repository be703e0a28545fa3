#pragma once

#include "platform/core/scene/Component.h"
#include "platform/world/Animation.h"

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>

namespace platform {

// Moves its object and what is below it through the states of an Animation.
//
//     <Animator animation="Chest"/>
//
//     chest->Need<Animator>().SetTrigger("Open");
//
// It stands still while it is disabled, and begins anew when its object was switched off meanwhile.
class Animator : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    Animator();
    ~Animator() override;

    // The name of the text resource in "animations". A broken one is an error in the log and moves nothing.
    const std::string& AnimationName() const { return name_; }
    void SetAnimation(std::string name);
    // How fast its time runs.
    float Speed = 1;
    // The share of the first state that is already over at the start, so that many of a kind do not move in
    // step.
    float StartPoint = 0;

    // What the conditions of the animation ask for. A trigger is used up by the way that it opens.
    void SetTrigger(std::string name) { triggers_[std::move(name)] = true; }
    void ResetTrigger(std::string name) { triggers_[std::move(name)] = false; }
    void SetBool(std::string name, bool value) { numbers_[std::move(name)] = value; }
    void SetInteger(std::string name, int value) { numbers_[std::move(name)] = value; }
    int GetInteger(std::string_view name) const;

    // Goes to a state at once, whatever the ways say. `point` is the share of its length from which it plays.
    // An unknown state is an error in the log and changes nothing.
    void Play(std::string state) { PlayFrom(state, 0); }
    void PlayFrom(std::string_view state, float point);

    // Empty when there is no animation.
    const std::string& CurrentState() const;
    bool IsIn(std::string_view state) const { return CurrentState() == state; }
    // How much of the current state is over: 1 at its end, beyond that in later loops.
    float Progress() const;
    // The current state is over and nothing follows by itself.
    bool HasEnded() const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    struct RunningTrack;

    RunningTrack Bind(const Animation::Track& track);
    const Animation::State& State() const;
    void Enter(int state, double time);
    void Advance(double seconds);
    void Show();
    // Makes the calls of the timeline up to now.
    void Call();
    bool Holds(const Animation::Condition& condition) const;
    // The state that a way opens now, using up its triggers; -1 for none.
    int TakeWay(bool isAtEnd);

    std::string name_;
    std::unique_ptr<const Animation> animation_;
    std::map<std::string, int, std::less<>> numbers_;
    std::map<std::string, bool, std::less<>> triggers_;
    int state_ = -1;
    // Since the state began; loops count on.
    double time_ = 0;
    // Calls up to here have been made.
    double called_ = 0;
    // Counts up with each state that is entered, since calls may lead to another one.
    int entered_ = 0;
    bool beginsAnew_ = true;
    std::vector<RunningTrack> tracks_;
    // Tracks without a thing to move, so that each is told only once.
    std::set<const Animation::Track*> broken_;
};

} // namespace platform
