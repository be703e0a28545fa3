#pragma once

#include "foundation/ValueTypes.h"
#include "uikit/anim/IZubAnim.h"

#include <deque>
#include <vector>

namespace quelt {

// Animations one after the other, or side by side with a delay between their starts. Members may still join
// while it runs. One after the other, every member takes at least one frame; SequentialAnim does without.
class SeqAnim : public IZubAnim {
public:
    enum class Mode { Sequential = 0, Parallel = 1 };

    explicit SeqAnim(Mode mode = Mode::Sequential, float delay = 0) : mMode(mode), delay(delay) {}

    void Add(AnimPtr anim);

    void Start() override;
    void Tick() override;
    bool IsEnded() override { return mAnimQueue.empty() && mExecQueue.empty(); }
    void CreateDebug(platform::Object& debugObject) override;

private:
    void StartNext();

    // Not yet started, and running.
    std::deque<AnimPtr> mAnimQueue;
    std::vector<AnimPtr> mExecQueue;
    Mode mMode;
    float delay;
    double mStartTime = 0;
};

zub::EnumNames NamesOf(SeqAnim::Mode);

} // namespace quelt
