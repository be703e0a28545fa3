#pragma once

namespace platform {

class DrawList;

// What is drawn on a canvas, in its place among the widgets, without being one: particles over a button, a
// card within a panel.
class CanvasGuest {
public:
    virtual ~CanvasGuest() = default;
    // The list has the view and the order of the canvas. `alpha` is what the groups around it leave.
    virtual void DrawOnCanvas(DrawList& list, float alpha) = 0;
};

} // namespace platform
