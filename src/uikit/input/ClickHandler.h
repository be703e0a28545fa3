#pragma once

#include "platform/core/scene/Component.h"
#include "uikit/input/FlexHandlers.h"

namespace quelt {

using ObjectEvent = platform::Event<platform::Handle<platform::Object>>;

// Clicks as events that scene files wire, for the list of a FlexEventTrigger. The pointer raises only the two
// click events; the others are for code.
class ClickHandler : public platform::Component, public IFlexClick {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    ObjectEvent LeftClick, RightClick, LeftDown, RightDown, LeftUp, RightUp, DoubleClick;

    virtual void OnLeftDown(platform::PointerRecord& record) { LeftDown.Raise(record.Pressed); }
    virtual void OnLeftUp(platform::PointerRecord& record) { LeftUp.Raise(record.Pressed); }
    virtual void OnRightDown(platform::PointerRecord& record) { RightDown.Raise(record.Pressed); }
    virtual void OnRightUp(platform::PointerRecord& record) { RightUp.Raise(record.Pressed); }
    void OnLeftClick(platform::PointerRecord& record) override;
    void OnRightClick(platform::PointerRecord& record) override { RightClick.Raise(record.Pressed); }
    virtual void OnDoubleClick(platform::PointerRecord& record) { DoubleClick.Raise(record.Pressed); }
    // Only what the scene has wired counts.
    virtual bool IsHandlesDoubleClick() const { return DoubleClick.WiredCount() > 0; }
    bool IsHandlesRightClick() const override { return RightClick.WiredCount() > 0; }
};

// The pointer coming and going, as events.
class PointerHandler : public platform::Component, public IFlexPointer {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    ObjectEvent pointerEnter, pointerExit;

    void OnPointerEnter(platform::PointerRecord& record) override { pointerEnter.Raise(record.Current); }
    void OnPointerExit(platform::PointerRecord& record) override { pointerExit.Raise(record.Entered); }
};

// Tells when a press that began on the object's collider is released.
class ClickHelper : public platform::Component, public platform::PressHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    ObjectEvent OnClick;

    void OnPointerUp(platform::PointerRecord&) override;
};

} // namespace quelt
