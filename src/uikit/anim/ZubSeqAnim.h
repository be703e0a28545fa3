#pragma once

#include "uikit/anim/SeqAnim.h"
#include "uikit/anim/ZubAnim.h"

namespace quelt {

// A sequence of the animations on its child objects. What parameters it is given reach all of them.
class ZubSeqAnim : public ZubAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    SeqAnim::Mode animMode = SeqAnim::Mode::Sequential;
    float delay = 0;
    // Those of the direct children when left empty.
    std::vector<platform::Handle<ZubAnim>> anims;

    AnimPtr CreateAnim() override;
    void PlaySeq() { PlayAnim(); }

protected:
    void OnStart() override { Initialize(); }

private:
    void Initialize();

    bool mInitialized = false;
};

} // namespace quelt
