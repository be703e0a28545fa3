#pragma once

#include <memory>
#include <string>

namespace platform {

class Picture;
class Texture;
using TexturePtr = std::shared_ptr<Texture>;

// How a texture will be used.
enum class TextureUse {
    // Shown at about its own size: texts, panels.
    Plain,
    // Shown at many sizes, also much smaller than it is: card faces, pictures in the 3D world.
    Scaled,
    // Like Scaled, and the picture repeats itself beyond its edges.
    Repeated,
};

// A picture on the graphics card. It goes there when it is first drawn, so textures can be made before a
// window is open. One that outlives the window shows nothing.
class Texture {
public:
    static TexturePtr Of(std::shared_ptr<const Picture> picture, TextureUse use = TextureUse::Plain);
    // An empty one for Renderer::DrawInto.
    static TexturePtr Target(int width, int height, TextureUse use = TextureUse::Scaled);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    // Shows another picture from now on; the size may change.
    void Replace(std::shared_ptr<const Picture> picture);

    // The picture goes to the graphics card when it is first drawn, which takes a moment. Pages that show
    // many turn more smoothly when some go there before, one in each frame. Only while a window is open.
    bool IsWaiting() const { return picture_ != nullptr; }
    void SendAhead() { Bind(); }

    int Width() const { return width_; }
    int Height() const { return height_; }
    // What it takes in memory.
    std::size_t Bytes() const;
    // Whether its picture has gone with the window that it was drawn in.
    bool IsLost() const;
    // Changes whenever the picture does.
    unsigned Version() const { return version_; }

    // The name of the asset it came from, if any.
    std::string Name;

private:
    friend class Renderer;

    Texture(int width, int height, TextureUse use) : width_(width), height_(height), use_(use) {}
    // Makes it the current texture of OpenGL, bringing the picture there first where that is still to be
    // done.
    void Bind();
    void Upload();
    void Release();

    std::shared_ptr<const Picture> picture_;
    int width_;
    int height_;
    TextureUse use_;
    unsigned version_ = 1;
    unsigned id_ = 0;
    int generation_ = 0;
};

} // namespace platform
