#pragma once

namespace platform {

class DrawList;
class Object;
class Shapes;

// Draws an object of the user interface and everything below it.
class CanvasPainter {
public:
    CanvasPainter(DrawList& list, platform::Shapes& shapes) : list_(list), shapes_(shapes) {}

    void Draw(Object& object, float alpha = 1);
    // The bright boxes that stand for what could not be made and that belong to no canvas.
    void DrawStrayPlaceholders(float scale);

private:
    void DrawGraphic(Object& object, float alpha);
    void DrawOther(Object& object, float alpha);

    DrawList& list_;
    platform::Shapes& shapes_;
};

} // namespace platform
