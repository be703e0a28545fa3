#pragma once

#include "platform/drawing/CameraView.h"
#include "platform/drawing/Mesh.h"
#include "platform/drawing/Texture.h"

#include <cstdint>
#include <optional>
#include <vector>

namespace platform {

// How a picture is coloured when it is drawn.
struct Tint {
    // Multiplies the picture. Parts above 1 are cut.
    platform::Color Color = White;
    // Is added wherever the picture is solid: a white flash, a glow from within.
    platform::Color Glow = Transparent;
    // 1 shows the picture in black and white.
    float Grey = 0;
    // Only brightens what lies below, like light.
    bool IsAdditive = false;
};

// Everything that one frame shows, as tinted triangles. Fill it anew in every frame and hand it to the
// Renderer, which does nothing when it is the same as before. What is drawn later covers what was drawn
// earlier, unless SetOrder says otherwise.
class DrawList {
public:
    // Starts a frame; this also ends all clips and sets a flat view of the screen.
    void Begin(Vector2 screen, Color background = Black);
    void SetBackground(Color color) { background_ = color; }

    void SetView(const CameraView& view);
    const CameraView& View() const { return view_; }
    // Where the space lies in the world in which the next shapes are given.
    void SetPlace(const Affine& place);

    // What belongs to a higher layer lies on top. In one layer, greater depths are drawn first; things of the
    // same layer and depth keep the order in which they came. 3D things give their distance from the camera.
    void SetOrder(int layer, float depth = 0);

    // Shows only what lies inside this rectangle and all clips before it, until PopClip. A turned rectangle
    // clips by the upright box around it.
    void PushClip(Rect place);
    void PopClip();
    // False when the clips hide all of a rectangle: then nothing needs to be prepared for it.
    bool CanSee(Rect place) const;

    // No texture gives plain colour.
    void Draw(const TexturePtr& texture, const Mesh& mesh, const Tint& tint = {});
    void DrawPicture(const TexturePtr& texture, Rect place, const Tint& tint = {},
                     Rect uv = Mesh::WholePicture);
    // For pictures made at just the size at which they are shown, like texts: when that is so, each pixel of
    // the picture gets one of the screen, and the whole moves by up to half a pixel for it.
    void DrawSharp(const TexturePtr& texture, Rect place, const Tint& tint = {});
    void DrawRectangle(Rect place, Color color);

    // The whole pixels nearest to a rectangle, measured from the screen's lower left corner; nothing when the
    // current space is turned or lies in the 3D world.
    std::optional<Rect> OnPixels(Rect place) const;
    // Like Draw, but the mesh is given in these pixels.
    void DrawInPixels(const TexturePtr& texture, const Mesh& mesh, const Tint& tint = {});

    // How many pixels a length of 1 covers at this point: the scale at which to draw texts and shapes there.
    float PixelsPerUnit(Vector2 point = {}) const;

private:
    friend class Renderer;

    struct Corner {
        Vector4 Position;
        Vector2 Uv;
        Vector2 Across;
        std::uint32_t Multiply;
        std::uint32_t Add;
    };
    // In pixels from the lower left corner.
    struct Clip {
        int Left, Bottom, Right, Top;
        bool operator==(const Clip&) const = default;
        bool IsEmpty() const { return Left >= Right || Bottom >= Top; }
    };
    // A run of triangles with one texture.
    struct Command {
        TexturePtr Texture;
        unsigned TextureVersion;
        int Layer;
        float Depth;
        Clip Inside;
        std::uint32_t FirstIndex;
        std::uint32_t IndexCount;

        bool GoesOn(const Command& next) const;
    };

    // How many commands paint the same as those of the other list, from the first one on. Both are sorted.
    std::size_t SameBeginning(const DrawList& other) const;
    bool PaintsTheSame(const Command& own, const DrawList& other, const Command& theirs) const;
    // How often these commands paint over the whole screen, roughly.
    float Coverage(std::size_t commandCount) const;
    // Puts the commands into their order and joins neighbours that share everything.
    void Sort();
    Clip ScreenBox(Rect place) const;
    Vector3 ToScreen(Vector2 point) const { return view_.ToScreen(place_.Point(point)); }
    // Whether the current space lies upright and flat on the screen.
    bool IsUpright() const;

    Vector2 screen_;
    Color background_;
    CameraView view_ = CameraView::Flat({1, 1});
    Affine place_;
    int layer_ = 0;
    float depth_ = 0;
    std::vector<Clip> clips_;
    std::vector<Corner> corners_;
    std::vector<std::uint32_t> indices_;
    std::vector<Command> commands_;
};

} // namespace platform
