#pragma once

#include "platform/drawing/DrawList.h"

#include <memory>

namespace platform {

class Picture;
class Window;

// Brings draw lists onto the window, or into textures.
class Renderer {
public:
    explicit Renderer(Window& window);
    ~Renderer();
    Renderer(const Renderer&) = delete;
    Renderer& operator=(const Renderer&) = delete;

    // The running program's: for pictures of the screen, and for what is drawn into textures.
    static Renderer& Current();

    // Shows the list, which is empty afterwards. False when the same picture is already there: then nothing
    // was done, not even the wait for the display, and the frame loop should sleep (Window::WaitForEvents).
    bool Show(DrawList& list);

    // Draws the list into a texture made by Texture::Target; begin the list with the texture's size.
    void DrawInto(Texture& target, DrawList& list);
    std::shared_ptr<Picture> Read(Texture& texture);
    // What the window shows now.
    std::shared_ptr<Picture> ReadScreen();
    // Waits until all that was asked for is drawn: for measurements.
    void Finish();

private:
    void Draw(const DrawList& list, bool isUpsideDown);
    void Clear(const DrawList& list);
    // Some of the commands, over what is there.
    void Paint(const DrawList& list, std::size_t first, std::size_t end, bool isUpsideDown);
    // What the window shows: the ground, and the rest of the list over it.
    void DrawShown();
    // Takes as much of the shown list into the ground as is worth it. So many of its first commands are as
    // they were in the frame before.
    void KeepGround(std::size_t steady);
    bool IsGroundOutgrown() const;
    void PaintGround(std::size_t first, std::size_t end);

    Window& window_;
    // What the window shows.
    DrawList shown_;
    // The beginning of most lists, such as the table with all that lies still on it, stays as it is for many
    // frames. This is its picture, like the window with the first row below, and so many commands are in it.
    TexturePtr ground_;
    std::size_t groundCount_ = 0;
    // How many could have been in it, for so many frames.
    std::size_t steadyCount_ = 0;
    int steadyFrames_ = 0;
    unsigned pictureProgram_ = 0;
    unsigned plainProgram_ = 0;
    unsigned copyProgram_ = 0;
    unsigned vertexArray_ = 0;
    unsigned buffers_[2] = {};
    int generation_;
    Renderer* previous_;
};

} // namespace platform
