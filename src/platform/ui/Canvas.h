#pragma once

#include "foundation/ValueTypes.h"
#include "platform/core/scene/Component.h"
#include "platform/core/scene/Geometry.h"
#include "platform/drawing/CanvasGuest.h"

namespace platform {

enum class CanvasMode {
    // Covers the screen. One unit is one pixel at 1280 x 720 and grows with the screen; what the screen has
    // beyond that shape becomes more room between left and right, or up and down.
    Screen,
    // Stands in the 3D world, where its object is, and is seen from its front: labels on cards.
    World
};
std::span<const zub::EnumName> NamesOf(CanvasMode);

// The ground on which everything below its object is drawn. What is no part of a canvas is not seen. Later
// siblings lie on top.
class Canvas : public Component, public CanvasGround {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    CanvasMode Mode = CanvasMode::Screen;
    // Canvases with a higher order lie on top; else those that were loaded later.
    int Order = 0; // one within a canvas of the world rises over it
    // For canvases in the world, through which the pointer goes otherwise.
    bool TakesPointer = false;
    // The screen size at which a unit is a pixel.
    Vector2 ReferenceSize{1280, 720};

    // Pixels for each unit; 1 in the world.
    float ScaleFactor() const { return scale_; }
    bool IsOnScreen() const override { return Mode == CanvasMode::Screen; }
    // Labels on a card do not show through its back.
    bool IsSeenFrom(Vector3 viewer) const;
    // The one that an object belongs to; missing for what is not in the user interface.
    static Handle<Canvas> Of(const Object& object);

    // Takes the screen's size: the user interface calls it before each layout.
    void FitScreen(Vector2 screen);

protected:
    void OnWake() override;
    bool NeedsBox() const override { return true; }

private:
    float scale_ = 1;
};

} // namespace platform
