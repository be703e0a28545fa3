#pragma once

#include "platform/drawing/DrawList.h"
#include "platform/drawing/PixelArea.h"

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
    // How much of the window the last change of its picture has painted anew, from 0 to 1.
    float PaintedShare() const { return paintedShare_; }
    // Waits until all that was asked for is drawn: for measurements.
    void Finish();

private:
    void Draw(const DrawList& list, bool isUpsideDown);
    // Hands the corners to the graphics driver, for the painting that follows.
    void Upload(const DrawList& list, bool isUpsideDown);
    void Clear(const DrawList& list, const PixelArea& area);
    // Some of the commands, over what is there.
    void Paint(const DrawList& list, std::size_t first, std::size_t end, const PixelArea& area,
               bool isUpsideDown);
    void Copy(Texture& picture, const PixelArea& area);
    // Over the whole window, which is larger.
    void Stretch(Texture& picture);
    // What the window shows: the ground, and the rest of the list over it.
    void DrawShown(const PixelArea& area);
    // Brings the picture of the window up to date.
    void Repaint(const std::vector<PixelArea>& areas);
    // Where a list would change what the window shows. So many of its first commands are known to be the
    // same.
    std::vector<PixelArea> ChangesTo(const DrawList& list, std::size_t steady) const;
    void AddChangedTriangles(std::vector<PixelArea>& areas, const DrawList& list,
                             const DrawList::Command& command, const DrawList::Command& before) const;
    // The pixels that a command can touch, or some of its corners.
    static PixelArea AreaOf(const DrawList& list, const DrawList::Command& command);
    static PixelArea AreaOf(const DrawList& list, const DrawList::Command& command, std::uint32_t first,
                            std::uint32_t count);
    static PixelArea AreaOf(const DrawList& list) { return {0, 0, int(list.screen_.x), int(list.screen_.y)}; }
    // Takes as much of the shown list into the ground as is worth it. So many of its first commands are as
    // they were in the frame before.
    void KeepGround(std::size_t steady);
    bool IsGroundOutgrown() const;
    void PaintGround(std::size_t first, std::size_t end);
    // Makes it as large as the window, if it is not.
    void FitScreen(TexturePtr& texture) const;

    Window& window_;
    // What the window shows.
    DrawList shown_;
    // Its picture, with the first row below, so that only what changes has to be painted. Out of date after
    // frames in which nearly everything moves: those are painted onto the window itself, unless it is larger.
    TexturePtr picture_;
    bool isPictureNew_ = false;
    float paintedShare_ = 0;
    // The beginning of most lists, such as the table with all that lies still on it, stays as it is for many
    // frames. This is its picture, and so many commands are in it.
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
