#pragma once

// The functions of OpenGL 3.3 that the renderer uses, looked up when the window opens. Only for the sources
// of this folder: nothing else includes OpenGL.

#include <SDL2/SDL_opengl.h>

namespace platform {

struct Gl {
    decltype(&glBindTexture) BindTexture;
    decltype(&glBlendFunc) BlendFunc;
    decltype(&glClear) Clear;
    decltype(&glClearColor) ClearColor;
    decltype(&glDeleteTextures) DeleteTextures;
    decltype(&glDisable) Disable;
    decltype(&glDrawArrays) DrawArrays;
    decltype(&glDrawElements) DrawElements;
    decltype(&glEnable) Enable;
    decltype(&glFinish) Finish;
    decltype(&glGenTextures) GenTextures;
    decltype(&glGetIntegerv) GetIntegerv;
    decltype(&glGetString) GetString;
    decltype(&glPixelStorei) PixelStorei;
    decltype(&glReadPixels) ReadPixels;
    decltype(&glScissor) Scissor;
    decltype(&glTexImage2D) TexImage2D;
    decltype(&glTexParameterf) TexParameterf;
    decltype(&glTexParameteri) TexParameteri;
    decltype(&glViewport) Viewport;
    PFNGLATTACHSHADERPROC AttachShader;
    PFNGLBINDATTRIBLOCATIONPROC BindAttribLocation;
    PFNGLBINDBUFFERPROC BindBuffer;
    PFNGLBINDFRAMEBUFFERPROC BindFramebuffer;
    PFNGLBINDVERTEXARRAYPROC BindVertexArray;
    PFNGLBLITFRAMEBUFFERPROC BlitFramebuffer;
    PFNGLBUFFERDATAPROC BufferData;
    PFNGLCHECKFRAMEBUFFERSTATUSPROC CheckFramebufferStatus;
    PFNGLCOMPILESHADERPROC CompileShader;
    PFNGLCREATEPROGRAMPROC CreateProgram;
    PFNGLCREATESHADERPROC CreateShader;
    PFNGLDELETEBUFFERSPROC DeleteBuffers;
    PFNGLDELETEFRAMEBUFFERSPROC DeleteFramebuffers;
    PFNGLDELETEPROGRAMPROC DeleteProgram;
    PFNGLDELETESHADERPROC DeleteShader;
    PFNGLDELETEVERTEXARRAYSPROC DeleteVertexArrays;
    PFNGLENABLEVERTEXATTRIBARRAYPROC EnableVertexAttribArray;
    PFNGLFRAMEBUFFERTEXTURE2DPROC FramebufferTexture2D;
    PFNGLGENBUFFERSPROC GenBuffers;
    PFNGLGENERATEMIPMAPPROC GenerateMipmap;
    PFNGLGENFRAMEBUFFERSPROC GenFramebuffers;
    PFNGLGENVERTEXARRAYSPROC GenVertexArrays;
    PFNGLGETPROGRAMIVPROC GetProgramiv;
    PFNGLGETPROGRAMINFOLOGPROC GetProgramInfoLog;
    PFNGLLINKPROGRAMPROC LinkProgram;
    PFNGLSHADERSOURCEPROC ShaderSource;
    PFNGLUSEPROGRAMPROC UseProgram;
    PFNGLVERTEXATTRIBPOINTERPROC VertexAttribPointer;

    // Counts the windows opened so far: what an earlier one held is gone.
    int Generation = 0;

    // The functions of the open window; null while there is none, when textures have nothing to give back.
    static const Gl* Current();
    // Called by the window: after its context was made, and before it goes.
    static void Open();
    static void Close();
};

} // namespace platform
