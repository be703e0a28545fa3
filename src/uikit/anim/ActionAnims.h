#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Handle.h"
#include "uikit/anim/IZubAnim.h"

#include <functional>
#include <string>

namespace platform {
class Component;
}

// Animations that run code. Animations.h makes most of them in fewer words.

namespace quelt {

// The animation itself; a missing one is told to the log and replaced by one that does nothing, so that it
// ends neither its group nor the queue.
AnimPtr OrNothing(AnimPtr anim);

// One action, done when its turn comes.
class DelegateAnim : public IZubAnim {
public:
    using PerformDelegate = std::function<void()>;

    explicit DelegateAnim(PerformDelegate perform, std::string description = "-");

    void Start() override { perform(); }
    bool IsEnded() override { return true; }
    void CreateDebug(platform::Object& debugObject) override;
    std::string Text() const override;

private:
    PerformDelegate perform;
    std::string description;
};

// An animation that is made only when its turn comes, from what the world looks like then.
class ExecAnim : public IZubAnim {
public:
    explicit ExecAnim(std::function<AnimPtr()> animFunc);

    void Start() override;
    void Tick() override { mInnerAnim->Tick(); }
    bool IsEnded() override { return mInnerAnim->IsEnded(); }
    void End() override { mInnerAnim->End(); }
    void CreateDebug(platform::Object& debugObject) override;

private:
    AnimPtr mInnerAnim;
    std::function<AnimPtr()> animFunc;
};

// The same with a description for those who watch the queue.
class SpawnAnim : public IZubAnim {
public:
    using SpawnDelegate = std::function<AnimPtr()>;

    SpawnAnim(SpawnDelegate dlg, std::string description);

    void Start() override;
    void Tick() override { spawn->Tick(); }
    bool IsEnded() override { return spawn->IsEnded(); }
    void End() override { spawn->End(); }
    void CreateDebug(platform::Object& debugObject) override;

private:
    SpawnDelegate dlg;
    AnimPtr spawn;
    std::string description;
};

// Calls a function once a frame, first when it starts, until it answers true.
class FunctionAnim : public IZubAnim {
public:
    explicit FunctionAnim(std::function<bool()> tickFunc);

    void Start() override { mEnded = false; }
    void Tick() override;
    bool IsEnded() override { return mEnded; }

private:
    std::function<bool()> mTickFunc;
    bool mEnded = false;
};

// Calls an action every frame with the share of its time that is over: with 0 first, with exactly 1 last.
class TimeActionAnim : public IZubAnim {
public:
    TimeActionAnim(float seconds, std::function<void(float progress)> action);

    void Start() override;
    void Tick() override;
    bool IsEnded() override { return mEnded; }

private:
    std::function<void(float)> mAction;
    float mAnimTime;
    double mStartTime = 0;
    bool mEnded = false;
};

// Runs a routine on its owner and lasts as long, at least into the next frame. It ends, too, when the routine
// fails or the owner stops it, hides or goes away.
class CoroutineAnim : public IZubAnim {
public:
    CoroutineAnim(platform::Component& owner, std::function<zub::Routine()> enumerator);

    void Start() override;
    bool IsEnded() override { return mRun.IsDone(); }
    void CreateDebug(platform::Object& debugObject) override;
    std::string Text() const override { return "[CoroutineAnim]"; }

private:
    std::function<zub::Routine()> mEnumerator;
    platform::Handle<platform::Component> owner;
    zub::RoutineHandle mRun;
};

} // namespace quelt
