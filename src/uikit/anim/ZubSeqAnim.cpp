/*
 * Builds a SeqAnim by asking each listed animation for a fresh one, after making this component
 * their parameterSource so that they read its parameters.
 */
#include "uikit/anim/ZubSeqAnim.h"

#include "uikit/anim/ZubAnimUtils.h"

using platform::Handle;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&ZubSeqAnim::animMode>("animMode"),
    Field<&ZubSeqAnim::delay>("delay"),
    Field<&ZubSeqAnim::anims>("anims"),
    platform::Operation<&ZubSeqAnim::PlaySeq>("PlaySeq"),
};

} // namespace

const zub::MemberTable ZubSeqAnim::Members{"ZubSeqAnim", &ZubAnim::Members, members};

void ZubSeqAnim::Initialize() {
    if (std::exchange(mInitialized, true)) return;
    if (anims.empty()) anims = ZubAnimUtils::GetChildren<ZubAnim>(Owner());
    for (const Handle<ZubAnim>& anim : anims) anim->parameterSource = this;
}

AnimPtr ZubSeqAnim::CreateAnim() {
    // CreateAnim may be called before OnStart; whichever comes second finds mInitialized set and
    // changes nothing.
    Initialize();
    auto sequence = std::make_shared<SeqAnim>(animMode, delay);
    for (const Handle<ZubAnim>& anim : anims) sequence->Add(anim->CreateAnim());
    return sequence;
}

} // namespace quelt
