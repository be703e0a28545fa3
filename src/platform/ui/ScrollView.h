#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/ContentHolder.h"
#include "platform/core/scene/Event.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Fading.h"
#include "platform/ui/Layout.h"
#include "platform/ui/PointerEvents.h"

#include <optional>

namespace platform {

class ScrollBar;

// A window onto something larger, moved by wheel, drag or bars. What scene files put into it goes into its
// content. Code may hand drags on to it.
class ScrollView : public Component,
                   public ContentHolder,
                   public LayoutSource,
                   public LayoutController,
                   public PointerDragHandler,
                   public WheelHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // What moves, within the viewport.
    Handle<Object> Content;
    Handle<Object> Viewport;
    bool Horizontal = false;
    bool Vertical = true;
    // Units for each notch of the wheel.
    float Sensitivity = 50;
    // Seen while there is something to scroll.
    Handle<ScrollBar> HorizontalBar;
    Handle<ScrollBar> VerticalBar;

    // 0 to 1: the left and lower end, the right and upper end.
    float HorizontalPosition() const { return Position().x; }
    void SetHorizontalPosition(float position);
    float VerticalPosition() const { return Position().y; }
    void SetVerticalPosition(float position);
    // With the new position.
    Event<Vector2> OnValueChanged;

    // Up and down by arrows, pages, Home and End; false when there is nothing to scroll.
    bool ScrollByKey(Key key);
    // Moves as little as it takes to bring an object within the content into sight.
    void Show(const Object& object);

    Object& ContentPlace() override { return *Content; }
    // As large as what it shows.
    LayoutSize Measure(LayoutAxis axis) const override;
    void Arrange(LayoutAxis axis) override;
    void OnBeginDrag(PointerRecord& record) override;
    void OnDrag(PointerRecord& record) override;
    void OnEndDrag(PointerRecord& record) override;
    void OnWheel(PointerRecord& record) override;

protected:
    bool NeedsBox() const override { return true; }

private:
    Vector2 Position() const;
    // How far the content can move.
    Vector2 Room() const;
    // How far it has moved from its upper left corner: right and down are positive.
    Vector2 Scrolled() const;
    void ScrollTo(Vector2 distance, float seconds);
    void MoveContent(Vector2 distance);
    void UpdateBars();
    static const zub::Member members_[];

    Fading<Vector2> scroll_{Vector2{}};
    // Asked for before the sizes were known.
    std::optional<float> wantedX_;
    std::optional<float> wantedY_;
    // In which it was first laid out.
    std::optional<std::int64_t> wantedFrame_;
    Vector2 dragStart_;
    Vector2 dragPoint_;
    Vector2 speed_;
    double dragTime_ = 0;
    Vector2 toldPosition_{0, 1};
};

// The bar of a scroll view, which it belongs to.
class ScrollBar : public Component, public PressHandler, public PointerDragHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    bool IsVertical = true;
    // Lies within the bar's object and shows which part is seen.
    Handle<Object> Knob;

    void ShowPart(float position, float share);

    void OnPointerDown(PointerRecord& record) override;
    void OnDrag(PointerRecord& record) override;
    bool DragsAtOnce() const override { return true; }

private:
    // Where the pointer is along the bar: 0 to 1, upwards or to the right.
    float PlaceOf(const PointerRecord& record) const;
    void MoveTo(float position);

    float position_ = 0;
    float share_ = 1;
    // How far the pointer is from the knob's middle.
    float grip_ = 0;
};

} // namespace platform
