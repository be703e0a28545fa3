#include "platform/drawing/Texture.h"

#include "platform/drawing/Gl.h"
#include "platform/drawing/Picture.h"

namespace platform {

namespace {

void setSampling(const Gl& gl, TextureUse use) {
    bool isScaled = use != TextureUse::Plain;
    GLint wrap = use == TextureUse::Repeated ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, isScaled ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    // Leans to the sharper of two sizes; by itself a card at 0.7 of its size would come from the half-size
    // one.
    if (isScaled) gl.TexParameterf(GL_TEXTURE_2D, GL_TEXTURE_LOD_BIAS, -0.4f);
}

} // namespace

TexturePtr Texture::Of(std::shared_ptr<const Picture> picture, TextureUse use) {
    TexturePtr texture(new Texture(picture->Width(), picture->Height(), use));
    texture->picture_ = std::move(picture);
    return texture;
}

TexturePtr Texture::Target(int width, int height, TextureUse use) {
    return TexturePtr(new Texture(width, height, use));
}

Texture::~Texture() {
    Release();
}

void Texture::Replace(std::shared_ptr<const Picture> picture) {
    width_ = picture->Width();
    height_ = picture->Height();
    picture_ = std::move(picture);
    version_++;
}

std::size_t Texture::Bytes() const {
    std::size_t bytes = std::size_t(width_) * std::size_t(height_) * 4;
    // The smaller copies add a third.
    return use_ == TextureUse::Plain ? bytes : bytes * 4 / 3;
}

bool Texture::IsLost() const {
    const Gl* gl = Gl::Current();
    return !picture_ && (!gl || gl->Generation != generation_);
}

void Texture::Bind() {
    const Gl& gl = *Gl::Current();
    if (generation_ != gl.Generation) {
        gl.GenTextures(1, &id_);
        gl.BindTexture(GL_TEXTURE_2D, id_);
        setSampling(gl, use_);
        generation_ = gl.Generation;
        Upload();
        return;
    }
    gl.BindTexture(GL_TEXTURE_2D, id_);
    if (picture_) Upload();
}

void Texture::Upload() {
    const Gl& gl = *Gl::Current();
    const auto send = [&gl](int level, int width, int height, const void* pixels) {
        gl.TexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, width, height, 0, GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV,
                      pixels);
    };
    send(0, width_, height_, picture_ ? picture_->Pixels().data() : nullptr);
    // The graphics card could make the smaller ones, too. But where the processor does its work, it first
    // translates a program for that, again and again for other kinds of sizes: 40 ms each time.
    if (picture_ && use_ != TextureUse::Plain) {
        int level = 0;
        for (const auto& copy : picture_->Smaller())
            send(++level, copy->Width(), copy->Height(), copy->Pixels().data());
    }
    // The card has it now; keeping it here too would double the memory.
    picture_.reset();
}

void Texture::Release() {
    const Gl* gl = Gl::Current();
    if (gl && generation_ == gl->Generation) gl->DeleteTextures(1, &id_);
    generation_ = 0;
}

} // namespace platform
