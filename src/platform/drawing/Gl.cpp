#include "platform/drawing/Gl.h"

#include "foundation/Errors.h"

#include <optional>
#include <SDL2/SDL_video.h>
#include <string>

namespace platform {

namespace {

std::optional<Gl> current;
int generations = 0;

template <class Function>
void find(Function& function, const char* name) {
    function = reinterpret_cast<Function>(SDL_GL_GetProcAddress(name));
    if (!function) throw zub::InvalidOperationError(std::string("OpenGL lacks the function ") + name);
}

} // namespace

const Gl* Gl::Current() {
    return current ? &*current : nullptr;
}

void Gl::Open() {
    Gl gl;
    find(gl.BindTexture, "glBindTexture");
    find(gl.BlendFunc, "glBlendFunc");
    find(gl.Clear, "glClear");
    find(gl.ClearColor, "glClearColor");
    find(gl.DeleteTextures, "glDeleteTextures");
    find(gl.Disable, "glDisable");
    find(gl.DrawArrays, "glDrawArrays");
    find(gl.DrawElements, "glDrawElements");
    find(gl.Enable, "glEnable");
    find(gl.Finish, "glFinish");
    find(gl.GenTextures, "glGenTextures");
    find(gl.GetIntegerv, "glGetIntegerv");
    find(gl.GetString, "glGetString");
    find(gl.PixelStorei, "glPixelStorei");
    find(gl.ReadPixels, "glReadPixels");
    find(gl.Scissor, "glScissor");
    find(gl.TexImage2D, "glTexImage2D");
    find(gl.TexParameterf, "glTexParameterf");
    find(gl.TexParameteri, "glTexParameteri");
    find(gl.Viewport, "glViewport");
    find(gl.AttachShader, "glAttachShader");
    find(gl.BindAttribLocation, "glBindAttribLocation");
    find(gl.BindBuffer, "glBindBuffer");
    find(gl.BindFramebuffer, "glBindFramebuffer");
    find(gl.BindVertexArray, "glBindVertexArray");
    find(gl.BlitFramebuffer, "glBlitFramebuffer");
    find(gl.BufferData, "glBufferData");
    find(gl.CheckFramebufferStatus, "glCheckFramebufferStatus");
    find(gl.CompileShader, "glCompileShader");
    find(gl.CreateProgram, "glCreateProgram");
    find(gl.CreateShader, "glCreateShader");
    find(gl.DeleteBuffers, "glDeleteBuffers");
    find(gl.DeleteFramebuffers, "glDeleteFramebuffers");
    find(gl.DeleteProgram, "glDeleteProgram");
    find(gl.DeleteShader, "glDeleteShader");
    find(gl.DeleteVertexArrays, "glDeleteVertexArrays");
    find(gl.EnableVertexAttribArray, "glEnableVertexAttribArray");
    find(gl.FramebufferTexture2D, "glFramebufferTexture2D");
    find(gl.GenBuffers, "glGenBuffers");
    find(gl.GenerateMipmap, "glGenerateMipmap");
    find(gl.GenFramebuffers, "glGenFramebuffers");
    find(gl.GenVertexArrays, "glGenVertexArrays");
    find(gl.GetProgramiv, "glGetProgramiv");
    find(gl.GetProgramInfoLog, "glGetProgramInfoLog");
    find(gl.LinkProgram, "glLinkProgram");
    find(gl.ShaderSource, "glShaderSource");
    find(gl.UseProgram, "glUseProgram");
    find(gl.VertexAttribPointer, "glVertexAttribPointer");
    gl.Generation = ++generations;
    current = gl;
}

void Gl::Close() {
    current.reset();
}

} // namespace platform
