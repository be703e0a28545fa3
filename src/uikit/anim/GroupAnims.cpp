#include "uikit/anim/GroupAnims.h"

namespace quelt {

AnimPtr SequentialAnim::CurrentAnim() const {
    return mCurrentAnimIndex < mAnims.size() ? mAnims[mCurrentAnimIndex] : nullptr;
}

void SequentialAnim::Start() {
    mCurrentAnimIndex = 0;
    Advance(0);
}

void SequentialAnim::Advance(std::size_t step) {
    mCurrentAnimIndex += step;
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
