#pragma once

#include "uikit/anim/IZubAnim.h"

#include <functional>

namespace quelt {

class SeqAnim;

// Does nothing for so many seconds.
class SleepAnim : public IZubAnim {
public:
    explicit SleepAnim(float seconds) : duration(seconds) {}

    void Start() override;
    bool IsEnded() override;
    void CreateDebug(platform::Object& debugObject) override;

private:
    double EndTime = 0;
    float duration;
};

// Notes when it starts, for a WaitEndAnim further on in the same sequence.
class WaitStartAnim : public IZubAnim {
public:
    double StartTime = 0;

    void Start() override;
    bool IsEnded() override { return true; }
    void CreateDebug(platform::Object& debugObject) override;
};

// Waits until so many seconds have passed since the start of its WaitStartAnim.
class WaitEndAnim : public IZubAnim {
public:
    WaitEndAnim(float seconds, std::shared_ptr<WaitStartAnim> startAnim);

    void Start() override {}
    bool IsEnded() override;
    void CreateDebug(platform::Object& debugObject) override;

private:
    float duration;
    std::shared_ptr<WaitStartAnim> startAnim;
};

struct WaitAnim {
    // A sequence of what the action adds to it, which lasts at least so many seconds.
    static std::shared_ptr<SeqAnim> Wait(float seconds, const std::function<void(SeqAnim&)>& addMembers);
};

} // namespace quelt
