#pragma once

#include "platform/core/scene/Object.h"
#include "uikit/anim/ZubAnim.h"

#include <utility>

namespace quelt {

// The base of those that carry their object to a place. The designer puts an object there, which is destroyed
// once its place is known.
template <class Record>
class ZubPlacingAnim : public ZubTargetAnim {
public:
    // Else the first child.
    platform::Handle<platform::Object> dest;
    bool destroyDest = true;

    // Filled while the animation runs, for those who debug it.
    float time = 0;
    Record startPos;

protected:
    void ReadDest(Record& place) {
        if (!dest && Owner().ChildCount() > 0) dest = Owner().Child(0);
        if (!dest) return;
        place = Record(dest->Place());
        if (destroyDest) std::exchange(dest, {})->Destroy();
    }
};

} // namespace quelt
