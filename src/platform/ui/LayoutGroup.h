#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/Layout.h"
#include "platform/ui/WidgetValues.h"

#include <vector>

namespace platform {

// Puts the children of its object one after the other: see VerticalLayout and HorizontalLayout.
class LayoutGroup : public Component, public LayoutSource, public LayoutController {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float Spacing = 0;
    // Left, top, right, bottom.
    Vector4 Padding;
    // Where the children stand when they do not fill the group.
    Anchor Alignment = Anchor::UpperLeft;
    // Children get their preferred size; else they keep their own.
    bool ControlWidth = true;
    bool ControlHeight = true;
    // Children share what is left over, also those that are not flexible.
    bool ForceWidth = false;
    bool ForceHeight = false;

    LayoutSize Measure(LayoutAxis axis) const override;
    void Arrange(LayoutAxis axis) override;

protected:
    explicit LayoutGroup(LayoutAxis main) : main_(main) {}
    bool NeedsBox() const override { return true; }

private:
    struct Item {
        Object* Thing;
        LayoutSize Size;
    };
    struct Along {
        float PaddingBefore;
        float PaddingAfter;
        float Alignment;
        bool IsControlled;
        bool IsForced;
    };
    Along SettingsFor(LayoutAxis axis) const;
    std::vector<Item> Items(LayoutAxis axis) const;
    void ArrangeInRow(LayoutAxis axis);
    void ArrangeAcross(LayoutAxis axis);

    LayoutAxis main_;
};

// From top to bottom.
class VerticalLayout : public LayoutGroup {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }
    VerticalLayout() : LayoutGroup(LayoutAxis::Height) { ForceWidth = true; }
};

// From left to right.
class HorizontalLayout : public LayoutGroup {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }
    HorizontalLayout() : LayoutGroup(LayoutAxis::Width) {}
};

} // namespace platform
