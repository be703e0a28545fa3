#include "uikit/anim/GroupAnims.h"

#include <algorithm>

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
}

void ParallelAnim::Tick() {
    for (const AnimPtr& anim : mAnims)
        if (!anim->IsEnded()) anim->Tick();
}

bool ParallelAnim::IsEnded() {
    return std::all_of(mAnims.begin(), mAnims.end(), [](const AnimPtr& anim) { return anim->IsEnded(); });
}

} // namespace quelt
