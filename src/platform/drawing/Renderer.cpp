#include "platform/drawing/Renderer.h"

#include "foundation/Errors.h"
#include "platform/drawing/Gl.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/Window.h"

#include <algorithm>
#include <cstddef>
#include <span>
#include <string>
#include <utility>

namespace platform {

namespace {

Renderer* current = nullptr;

constexpr const char* VertexShader = R"(#version 330 core
in vec4 position;
in vec2 uv;
in vec2 across;
in vec4 multiply;
in vec4 add;
out vec2 pictureAt;
out vec2 acrossAt;
out vec4 multiplyBy;
out vec4 toAdd;
void main() {
    gl_Position = position;
    pictureAt = uv;
    acrossAt = across;
    multiplyBy = multiply;
    toAdd = add;
}
)";

// Pictures are premultiplied. `toAdd.a` is how grey the picture gets. The last lines fade the outermost pixel
// of turned shapes, which would have steps otherwise.
constexpr const char* FragmentShader = R"(#version 330 core
uniform sampler2D picture;
in vec2 pictureAt;
in vec2 acrossAt;
in vec4 multiplyBy;
in vec4 toAdd;
out vec4 color;
void main() {
    vec4 pixel = texture(picture, pictureAt);
    pixel.rgb = mix(pixel.rgb, vec3(dot(pixel.rgb, vec3(0.3, 0.59, 0.11))), toAdd.a);
    vec2 rim = min(acrossAt, 1.0 - acrossAt) / max(fwidth(acrossAt), 1e-6);
    float cover = clamp(min(rim.x, rim.y), 0.0, 1.0);
    color = vec4(pixel.rgb * multiplyBy.rgb + pixel.a * toAdd.rgb, pixel.a * multiplyBy.a) * cover;
}
)";

// For shapes without picture, which are much faster this way where the processor does the painting.
constexpr const char* PlainFragmentShader = R"(#version 330 core
in vec2 acrossAt;
in vec4 multiplyBy;
in vec4 toAdd;
out vec4 color;
void main() {
    vec2 rim = min(acrossAt, 1.0 - acrossAt) / max(fwidth(acrossAt), 1e-6);
    float cover = clamp(min(rim.x, rim.y), 0.0, 1.0);
    color = vec4(multiplyBy.rgb + toAdd.rgb, multiplyBy.a) * cover;
}
)";

// Covers the whole target with a picture of the same size, pixel for pixel, from three corners.
constexpr const char* CopyVertexShader = R"(#version 330 core
void main() {
    gl_Position = vec4(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0, 0.0, 1.0);
}
)";
constexpr const char* CopyFragmentShader = R"(#version 330 core
uniform sampler2D picture;
out vec4 color;
void main() {
    color = texelFetch(picture, ivec2(gl_FragCoord.xy), 0);
}
)";

// The ground takes in more once that has been steady for so many frames, so that it is not painted anew again
// and again.
constexpr int FramesToGrow = 20;
// Or after so few, when what is added takes longer to paint than what would have to be painted again.
constexpr int FramesToDouble = 3;
// Less than this much of the screen is painted as fast as it is copied.
constexpr float LeastCoverage = 0.9f;

// Changes of more than this much of the screen are painted onto the window at once.
constexpr float LargeChange = 0.4f;

constexpr const char* Attributes[] = {"position", "uv", "across", "multiply", "add"};

unsigned compile(const Gl& gl, GLenum kind, const char* source) {
    unsigned shader = gl.CreateShader(kind);
    gl.ShaderSource(shader, 1, &source, nullptr);
    gl.CompileShader(shader);
    return shader;
}

unsigned buildProgram(const Gl& gl, const char* vertexShader, const char* fragmentShader) {
    unsigned program = gl.CreateProgram();
    for (auto [kind, source] :
         {std::pair{GL_VERTEX_SHADER, vertexShader}, {GL_FRAGMENT_SHADER, fragmentShader}}) {
        unsigned shader = compile(gl, kind, source);
        gl.AttachShader(program, shader);
        gl.DeleteShader(shader);
    }
    for (unsigned i = 0; i < std::size(Attributes); i++) gl.BindAttribLocation(program, i, Attributes[i]);
    gl.LinkProgram(program);
    int isLinked = 0;
    gl.GetProgramiv(program, GL_LINK_STATUS, &isLinked);
    if (isLinked) return program;
    char message[1000] = "";
    gl.GetProgramInfoLog(program, sizeof message, nullptr, message);
    throw zub::InvalidOperationError(std::string("The graphics driver refuses our shader: ") + message);
}

// Draws into a texture instead of the window while it lives.
class TextureFrame {
public:
    TextureFrame(const Gl& gl, unsigned texture) : gl_(gl) {
        gl.GenFramebuffers(1, &id_);
        gl.BindFramebuffer(GL_FRAMEBUFFER, id_);
        gl.FramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    }
    ~TextureFrame() {
        gl_.BindFramebuffer(GL_FRAMEBUFFER, 0);
        gl_.DeleteFramebuffers(1, &id_);
    }
    TextureFrame(const TextureFrame&) = delete;
    TextureFrame& operator=(const TextureFrame&) = delete;

private:
    const Gl& gl_;
    unsigned id_ = 0;
};

} // namespace

Renderer::Renderer(Window& window) : window_(window), previous_(std::exchange(current, this)) {
    const Gl& gl = *Gl::Current();
    generation_ = gl.Generation;
    pictureProgram_ = buildProgram(gl, VertexShader, FragmentShader);
    plainProgram_ = buildProgram(gl, VertexShader, PlainFragmentShader);
    copyProgram_ = buildProgram(gl, CopyVertexShader, CopyFragmentShader);
    gl.GenVertexArrays(1, &vertexArray_);
    gl.GenBuffers(2, buffers_);
    gl.BindVertexArray(vertexArray_);
    gl.BindBuffer(GL_ARRAY_BUFFER, buffers_[0]);
    gl.BindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers_[1]);
    using Corner = DrawList::Corner;
    auto attribute = [&](int index, int count, GLenum type, std::size_t offset) {
        gl.EnableVertexAttribArray(index);
        gl.VertexAttribPointer(index, count, type, type == GL_UNSIGNED_BYTE, sizeof(Corner),
                               reinterpret_cast<const void*>(offset));
    };
    attribute(0, 4, GL_FLOAT, offsetof(Corner, Position));
    attribute(1, 2, GL_FLOAT, offsetof(Corner, Uv));
    attribute(2, 2, GL_FLOAT, offsetof(Corner, Across));
    attribute(3, 4, GL_UNSIGNED_BYTE, offsetof(Corner, Multiply));
    attribute(4, 4, GL_UNSIGNED_BYTE, offsetof(Corner, Add));
    gl.Enable(GL_BLEND);
    gl.BlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    gl.Enable(GL_SCISSOR_TEST);
}

Renderer::~Renderer() {
    if (current == this) current = previous_;
    const Gl* gl = Gl::Current();
    if (!gl || gl->Generation != generation_) return;
    gl->DeleteProgram(pictureProgram_);
    gl->DeleteProgram(plainProgram_);
    gl->DeleteProgram(copyProgram_);
    gl->DeleteVertexArrays(1, &vertexArray_);
    gl->DeleteBuffers(2, buffers_);
}

Renderer& Renderer::Current() {
    if (!current) throw zub::InvalidOperationError("There is nothing to draw on");
    return *current;
}

bool Renderer::Show(DrawList& list) {
    list.Sort();
    std::size_t steady = list.SameBeginning(shown_);
    bool isSame = steady == list.commands_.size() && steady == shown_.commands_.size() &&
                  list.screen_ == shown_.screen_ && list.background_ == shown_.background_;
    const std::vector<PixelArea> changes = isSame ? std::vector<PixelArea>{} : ChangesTo(list, steady);
    std::swap(list, shown_);
    list.Begin(shown_.screen_);
    if (!window_.TakeRedraw() && isSame) {
        // What moved before has come to rest.
        steadyCount_ = steady;
        steadyFrames_ = FramesToDouble;
        return false;
    }
    Upload(shown_, false);
    KeepGround(steady);
    Repaint(changes);
    window_.SwapBuffers();
    return true;
}

void Renderer::DrawInto(Texture& target, DrawList& list) {
    const Gl& gl = *Gl::Current();
    list.Sort();
    target.Bind();
    {
        TextureFrame frame(gl, target.id_);
        // Pictures have their first row on top, OpenGL has it at the bottom.
        Draw(list, true);
    }
    target.Bind();
    if (target.use_ != TextureUse::Plain) gl.GenerateMipmap(GL_TEXTURE_2D);
    target.version_++;
}

std::shared_ptr<Picture> Renderer::Read(Texture& texture) {
    const Gl& gl = *Gl::Current();
    texture.Bind();
    TextureFrame frame(gl, texture.id_);
    auto picture = std::make_shared<Picture>(texture.Width(), texture.Height());
    gl.ReadPixels(0, 0, texture.Width(), texture.Height(), GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV,
                  picture->Pixels().data());
    return picture;
}

std::shared_ptr<Picture> Renderer::ReadScreen() {
    // The window's own pixels may be gone once they are shown.
    if (!isPictureNew_) {
        Upload(shown_, false);
        Repaint({});
    }
    const Gl& gl = *Gl::Current();
    int width = int(shown_.screen_.x), height = int(shown_.screen_.y);
    picture_->Bind();
    TextureFrame frame(gl, picture_->id_);
    auto picture = std::make_shared<Picture>(width, height);
    for (int y = 0; y < height; y++)
        gl.ReadPixels(0, height - 1 - y, width, 1, GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV,
                      &picture->Pixels()[std::size_t(y) * std::size_t(width)]);
    return picture;
}

void Renderer::Finish() {
    Gl::Current()->Finish();
}

void Renderer::KeepGround(std::size_t steady) {
    steadyCount_ = steadyFrames_ > 0 ? std::min(steadyCount_, steady) : steady;
    steadyFrames_++;
    bool isBroken = steady < groundCount_;
    if (isBroken) groundCount_ = 0;
    if (groundCount_ > 0 && !IsGroundOutgrown()) return;
    std::size_t count = groundCount_ > 0 ? steadyCount_ : steady;
    steadyFrames_ = 0;
    if (count == groundCount_ || shown_.Coverage(count) < LeastCoverage) return;
    PaintGround(groundCount_, count);
    groundCount_ = count;
}

bool Renderer::IsGroundOutgrown() const {
    if (steadyFrames_ >= FramesToGrow) return true;
    return steadyFrames_ >= FramesToDouble && steadyCount_ > groundCount_ &&
           shown_.Coverage(steadyCount_) >= 2 * shown_.Coverage(groundCount_);
}

void Renderer::FitScreen(TexturePtr& texture) const {
    int width = int(shown_.screen_.x), height = int(shown_.screen_.y);
    if (!texture || texture->Width() != width || texture->Height() != height)
        texture = Texture::Target(width, height, TextureUse::Plain);
}

void Renderer::PaintGround(std::size_t first, std::size_t end) {
    FitScreen(ground_);
    ground_->Bind();
    TextureFrame frame(*Gl::Current(), ground_->id_);
    if (first == 0) Clear(shown_, AreaOf(shown_));
    Paint(shown_, first, end, AreaOf(shown_), false);
}

void Renderer::Repaint(const std::vector<PixelArea>& areas) {
    float changed = 0;
    for (const PixelArea& area : areas) changed += area.Size() / AreaOf(shown_).Size();
    const bool isStretched = window_.PixelSize() != shown_.screen_;
    if (changed > LargeChange) {
        isPictureNew_ = false;
        if (!isStretched) {
            paintedShare_ = 1;
            return DrawShown(AreaOf(shown_));
        }
    }
    FitScreen(picture_);
    {
        picture_->Bind();
        TextureFrame frame(*Gl::Current(), picture_->id_);
        if (isPictureNew_)
            for (const PixelArea& area : areas) DrawShown(area);
        else
            DrawShown(AreaOf(shown_));
    }
    paintedShare_ = std::exchange(isPictureNew_, true) ? changed : 1;
    isStretched ? Stretch(*picture_) : Copy(*picture_, AreaOf(shown_));
}

void Renderer::Stretch(Texture& picture) {
    const Gl& gl = *Gl::Current();
    const Vector2 size = window_.PixelSize();
    picture.Bind();
    TextureFrame frame(gl, picture.id_);
    gl.BindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    gl.Scissor(0, 0, int(size.x), int(size.y));
    gl.BlitFramebuffer(0, 0, picture.Width(), picture.Height(), 0, 0, int(size.x), int(size.y),
                       GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

void Renderer::DrawShown(const PixelArea& area) {
    groundCount_ > 0 ? Copy(*ground_, area) : Clear(shown_, area);
    Paint(shown_, groundCount_, shown_.commands_.size(), area, false);
}

void Renderer::Copy(Texture& picture, const PixelArea& area) {
    const Gl& gl = *Gl::Current();
    gl.Viewport(0, 0, picture.Width(), picture.Height());
    gl.Scissor(area.Left, area.Bottom, area.Right - area.Left, area.Top - area.Bottom);
    gl.Disable(GL_BLEND);
    gl.UseProgram(copyProgram_);
    picture.Bind();
    gl.DrawArrays(GL_TRIANGLES, 0, 3);
    gl.Enable(GL_BLEND);
}

void Renderer::Draw(const DrawList& list, bool isUpsideDown) {
    Upload(list, isUpsideDown);
    Clear(list, AreaOf(list));
    Paint(list, 0, list.commands_.size(), AreaOf(list), isUpsideDown);
}

void Renderer::Clear(const DrawList& list, const PixelArea& area) {
    const Gl& gl = *Gl::Current();
    gl.Viewport(0, 0, int(list.screen_.x), int(list.screen_.y));
    gl.Scissor(area.Left, area.Bottom, area.Right - area.Left, area.Top - area.Bottom);
    Color ground = list.background_;
    gl.ClearColor(ground.r * ground.a, ground.g * ground.a, ground.b * ground.a, ground.a);
    gl.Clear(GL_COLOR_BUFFER_BIT);
}

void Renderer::Upload(const DrawList& list, bool isUpsideDown) {
    const Gl& gl = *Gl::Current();
    std::vector<DrawList::Corner> turned;
    if (isUpsideDown) {
        turned = list.corners_;
        for (DrawList::Corner& corner : turned) corner.Position.y = -corner.Position.y;
    }
    const auto& corners = isUpsideDown ? turned : list.corners_;
    gl.BufferData(GL_ARRAY_BUFFER, corners.size() * sizeof(corners[0]), corners.data(), GL_STREAM_DRAW);
    gl.BufferData(GL_ELEMENT_ARRAY_BUFFER, list.indices_.size() * sizeof(list.indices_[0]),
                  list.indices_.data(), GL_STREAM_DRAW);
}

void Renderer::Paint(const DrawList& list, std::size_t first, std::size_t end, const PixelArea& area,
                     bool isUpsideDown) {
    const Gl& gl = *Gl::Current();
    int width = int(list.screen_.x), height = int(list.screen_.y);
    gl.Viewport(0, 0, width, height);
    const bool isWhole = area == AreaOf(list);
    for (const DrawList::Command& command : std::span(list.commands_).subspan(first, end - first)) {
        const DrawList::Clip& inside = command.Inside;
        const PixelArea clip = area.And({inside.Left, inside.Bottom, inside.Right, inside.Top});
        if (clip.IsEmpty() || (!isWhole && AreaOf(list, command).And(area).IsEmpty())) continue;
        gl.Scissor(clip.Left, isUpsideDown ? height - clip.Top : clip.Bottom, clip.Right - clip.Left,
                   clip.Top - clip.Bottom);
        gl.UseProgram(command.Texture ? pictureProgram_ : plainProgram_);
        if (command.Texture) command.Texture->Bind();
        gl.DrawElements(
            GL_TRIANGLES, int(command.IndexCount), GL_UNSIGNED_INT,
            reinterpret_cast<const void*>(std::size_t(command.FirstIndex) * sizeof(std::uint32_t)));
    }
}

} // namespace platform
