/*
 * Plays a fixed list of animations, either in turn by an index or together by a list of those
 * still running. An instance ends when the index passes the last member or the running list is
 * empty.
 */
#include "uikit/anim/GroupAnims.h"

#include "uikit/anim/ActionAnims.h"

namespace quelt {

namespace {

// A null left in the list would look like the end to CurrentAnim.
std::vector<AnimPtr> withoutMissing(std::vector<AnimPtr> anims) {
    for (AnimPtr& anim : anims) anim = OrNothing(std::move(anim));
    return anims;
}

} // namespace

SequentialAnim::SequentialAnim(std::vector<AnimPtr> anims) : mAnims(withoutMissing(std::move(anims))) {}

ParallelAnim::ParallelAnim(std::vector<AnimPtr> anims) : mAnims(withoutMissing(std::move(anims))) {}

AnimPtr SequentialAnim::CurrentAnim() const {
    return mCurrentAnimIndex < mAnims.size() ? mAnims[mCurrentAnimIndex] : nullptr;
}

void SequentialAnim::Start() {
    mCurrentAnimIndex = 0;
    Advance(0);
}

void SequentialAnim::Advance(std::size_t step) {
    mCurrentAnimIndex += step;
    // If members 0 and 1 end as they start and 2 does not, one call leaves the index at 2.
    while (AnimPtr anim = CurrentAnim()) {
        anim->Start();
        if (!anim->IsEnded()) return;
        ++mCurrentAnimIndex;
    }
}

void SequentialAnim::Tick() {
    AnimPtr anim = CurrentAnim();
    if (!anim) return;
    anim->Tick();
    if (anim->IsEnded()) Advance(1);
}

void ParallelAnim::Start() {
    for (const AnimPtr& anim : mAnims) anim->Start();
    running_ = mAnims;
    DropEnded();
}

void ParallelAnim::Tick() {
    for (const AnimPtr& anim : running_) anim->Tick();
    DropEnded();
}

void ParallelAnim::DropEnded() {
    std::erase_if(running_, [](const AnimPtr& anim) { return anim->IsEnded(); });
}

} // namespace quelt
