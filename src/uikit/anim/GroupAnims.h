#pragma once

#include "uikit/anim/IZubAnim.h"

#include <vector>

// Fixed groups of animations. They never call End on their members; use SeqAnim where that matters.

namespace quelt {

// One after the other. The next member starts in the frame in which the last one has ended, and members that
// end as they start take no time at all.
class SequentialAnim : public IZubAnim {
public:
    explicit SequentialAnim(std::vector<AnimPtr> anims);

    // Null past the end.
    AnimPtr CurrentAnim() const;

    void Start() override;
    void Tick() override;
    bool IsEnded() override { return CurrentAnim() == nullptr; }

private:
    void Advance(std::size_t step);

    std::vector<AnimPtr> mAnims;
    std::size_t mCurrentAnimIndex = 0;
};

// All at once; it lasts as long as the longest.
class ParallelAnim : public IZubAnim {
public:
    explicit ParallelAnim(std::vector<AnimPtr> anims);

    void Start() override;
    void Tick() override;
    bool IsEnded() override { return running_.empty(); }

private:
    void DropEnded();

    std::vector<AnimPtr> mAnims;
    // Members are asked only after they were ticked: a move that is due gets its last tick, which puts the
    // card where it belongs.
    std::vector<AnimPtr> running_;
};

} // namespace quelt
