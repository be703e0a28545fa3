#pragma once

#include <memory>
#include <string>

namespace platform {
class Object;
}

namespace quelt {

// One animation: anything visible that waits for its turn in a scene's queue, see ZubAnimController. Whoever
// runs it starts it once, ticks it right away and then once a frame, and asks after every tick whether it has
// ended. An animation runs once; make a new one for the next time.
class IZubAnim {
public:
    virtual ~IZubAnim() = default;

    virtual void Start() = 0;
    virtual void Tick() {}
    virtual bool IsEnded() = 0;
    // Once, when it has ended, but not after a failure. The queue, SeqAnim and ComplexAnim call it; groups
    // without clean-up of their own, SequentialAnim and ParallelAnim, do not.
    virtual void End() {}
    // Makes an empty object a readable picture of the animation, before it starts; only for debugging.
    virtual void CreateDebug(platform::Object& debugObject);
    // What log lines call it.
    virtual std::string Text() const;
};

using AnimPtr = std::shared_ptr<IZubAnim>;

} // namespace quelt
