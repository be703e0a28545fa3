#pragma once

#include "platform/core/scene/Component.h"
#include "uikit/anim/IZubAnim.h"

#include <deque>
#include <functional>
#include <map>

namespace quelt {

// The animation queue of a scene: everything visible waits here for its turn. One animation runs at a time;
// the next starts in the frame in which the last one has ended. Input modes are changed through the queue,
// too, so the player's next input opens only when everything before it has been seen.
//
// Most producers reach the queue through a ZubAnimHelper.
class ZubAnimController : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The first active one in the loaded scenes whose IsPrimary is set. Throws when there is none.
    static ZubAnimController& Primary();

    // What Primary and helpers without a controller find.
    bool IsPrimary = true;
    // Log lines, and an object below this one for every waiting animation.
    bool debugAnim = false;

    bool Executing() const { return mExecutingAnim != nullptr; }
    bool IsAnimating() const { return Executing() || !mAnimQueue.empty(); }

    // An idle queue starts the animation within this call, which ends it too if its first tick does. What
    // animations add while they run goes to the end of the queue. A missing animation is only logged.
    void Add(AnimPtr anim);
    // When its turn comes, the function adds animations by what it finds then. They go before all others that
    // wait.
    void AddSteps(std::function<void()> makeSteps);
    // Calls back once the queue is idle: at once, or after the frame step that leaves it idle.
    void WaitForAnimations(std::function<void()> callback);

protected:
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void StartExecutingAnim();
    void TickAnim();
    void Drop(const char* message);
    void ShowDebug(const AnimPtr& anim);
    void HideDebug(const AnimPtr& anim);
    void CallThoseWhoWait();

    std::deque<AnimPtr> mAnimQueue;
    AnimPtr mExecutingAnim;
    std::deque<std::function<void()>> waiting_;
    std::map<const IZubAnim*, platform::Handle<platform::Object>> mDebugObjects;
};

} // namespace quelt
