#pragma once

#include "platform/core/scene/Component.h"

namespace platform {

class CameraView;
class DrawList;

// Things in the 3D world are drawn from far to near, each by its own place. What belongs together, like a
// card and the texts on it, gets this component on its root. It is then drawn as one thing: pictures first,
// in the order of the tree, and canvases over them.
class DrawGroup : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Groups with a higher order lie on top of all others, however far they are.
    int Order = 0;

    // Canvases of the screen begin here: nothing of the world lies over them.
    static constexpr int ScreenLayer = 1'000'000;

    struct Rank {
        int Layer = 0;
        float Depth = 0;
    };
    // Where a thing of the 3D world comes in the order of drawing: by the nearest group around it, else by
    // itself and its own order.
    static Rank RankOf(const Object& thing, const CameraView& view, int order = 0);
    // Tells the list so, for what is drawn next.
    static void Enter(DrawList& list, const Object& thing, int order = 0);
};

} // namespace platform
