#pragma once

#include "board/presentation/LayoutManager.h"
#include "platform/core/scene/Component.h"

#include <optional>
#include <vector>

namespace quelt {

class ZubCardSystem;

// Fits a board to the shape of the window: how many cards a row shows side by side, and where things lie.
class BoardShape : public platform::Component {
public:
    using LayoutType = LayoutManagement::LayoutType;
    using Object = platform::Handle<platform::Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubCardSystem> cardSystem;
    platform::Handle<LayoutManagement::LayoutManager> layoutManager; // may be missing
    // On narrow screens both halves of the table keep to their edge, and the lane between them grows.
    std::vector<Object> upper, lower, lane;

    // Of a screen so many times as wide as high.
    static LayoutType TypeFor(double ratio);

protected:
    void OnStart() override { Fit(); }
    void OnFrame() override { Fit(); }

private:
    void Fit();
    void MoveApart(float distance);

    float distance_ = 0;
    std::optional<LayoutType> shown_;
};

} // namespace quelt
