#pragma once

#include "platform/core/scene/Geometry.h"
#include "platform/core/scene/Handle.h"
#include "uikit/anim/IZubAnim.h"

#include <functional>
#include <memory>
#include <vector>

namespace platform {
class Object;
}

namespace quelt {

class TransformAnim;
class ZubBaseScroller;

// Stacks cards of a zone under others of it, and hides them there; or unstacks them, when all are top cards.
// Cards that it is not told about leave the layout.
class StackCardAnim : public IZubAnim {
public:
    // The function tells the cards through SetCard when the animation starts.
    StackCardAnim(platform::Handle<ZubBaseScroller> scroller, std::function<void(StackCardAnim&)> calc);

    const platform::Handle<ZubBaseScroller>& scroller() const { return scroller_; }
    float animTime = 0.25f;
    // From its slot to where a card goes.
    platform::Vector3 childDelta{0, -0.01f, 0};

    // The card it goes under, or none for one that stays on top.
    void SetCard(platform::Handle<platform::Object> target, platform::Handle<platform::Object> master);

    void Start() override;
    void Tick() override;
    bool IsEnded() override;
    void End() override;

private:
    struct StackMove {
        platform::Handle<platform::Object> target;
        platform::Handle<platform::Object> master;
        std::shared_ptr<TransformAnim> transformAnim;
    };
    void CheckParents() const;
    void KeepTopCards();

    platform::Handle<ZubBaseScroller> scroller_;
    std::function<void(StackCardAnim&)> mCalc;
    std::vector<StackMove> mMoves;
    bool mNoMoveRequired = false;
};

} // namespace quelt
