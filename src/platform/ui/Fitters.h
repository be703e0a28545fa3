#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/Layout.h"
#include "platform/ui/WidgetValues.h"

namespace platform {

// Makes its object as large as what it holds.
class ContentFitter : public Component, public LayoutController {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    FitMode HorizontalFit = FitMode::Unconstrained;
    FitMode VerticalFit = FitMode::Unconstrained;

    void Arrange(LayoutAxis axis) override;

protected:
    bool NeedsBox() const override { return true; }
};

enum class AspectMode {
    None,
    WidthControlsHeight,
    HeightControlsWidth,
    // As large as possible within the parent, or as small as possible around it; in its middle.
    FitInParent,
    EnvelopeParent
};
std::span<const zub::EnumName> NamesOf(AspectMode);

// Keeps the proportion of its object's sides.
class AspectFitter : public Component, public LayoutController {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    AspectMode Mode = AspectMode::FitInParent;
    // Width by height.
    float Ratio = 1;

    void Arrange(LayoutAxis axis) override;

protected:
    bool NeedsBox() const override { return true; }
};

} // namespace platform
