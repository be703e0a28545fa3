#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/PointerEvents.h"
#include "shell/device/OrvelVector2Event.h"

namespace quelt {

// Recognises a swipe over an element of the user interface, can move something along with the finger, and
// keeps the swipe from counting as a click.
class UiElementSwipeCatcher : public platform::Component,
                              public platform::PressHandler,
                              public platform::PointerDragHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // How many pixels make a swipe; 0 for a direction in which there is none.
    platform::Vector2 sensitivityForEventFire;
    // With the way from the press.
    OrvelVector2Event OnSwipe;
    platform::Handle<platform::Object> targetObjectForMoving;
    // How far the target goes along, as a share of the finger's way.
    platform::Vector2 objectMovingLimits{1, 1};
    bool returnToStartPositionOnEnd = false;
    // Which movements count. Left and right stand for the side that comes into view, not for the finger's.
    bool objectMovingXLeft = true, objectMovingXRight = true;
    bool objectMovingYUp = true, objectMovingYDown = true;

    void OnPointerDown(platform::PointerRecord& record) override;
    void OnPointerUp(platform::PointerRecord& record) override;
    void OnPointerCancelled(platform::PointerRecord&) override { ReturnTarget(); }
    void OnBeginDrag(platform::PointerRecord& record) override;
    void OnDrag(platform::PointerRecord& record) override;
    void OnEndDrag(platform::PointerRecord& record) override;
    void OnDragCancelled(platform::PointerRecord&) override { ReturnTarget(); }

protected:
    bool NeedsBox() const override { return true; }

private:
    platform::Vector2 Filter(platform::Vector2 offset) const;
    void TestSwipe(const platform::PointerRecord& record);
    void ReturnTarget();

    bool _isSwipeCatched = false;
    platform::Vector2 _targetObjectStartPosition;
};

} // namespace quelt
