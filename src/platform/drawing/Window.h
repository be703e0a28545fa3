#pragma once

#include "platform/drawing/InputEvent.h"

#include <memory>
#include <string>
#include <vector>

namespace platform {

class Picture;

// What a window starts with.
struct WindowSettings {
    std::string Title;
    int Width = 1280;
    int Height = 720;
    // Larger or smaller in the same shape, so that all of it can be seen and read on the player's display.
    bool FitsDisplay = false;
    bool HasVerticalSync = true;
    // Draws without a display, for tests and pictures.
    bool IsOffscreen = false;
};

// What is known about the machine's graphics, for bug reports.
struct GraphicsFacts {
    std::string Name;
    std::string Vendor;
    // Of OpenGL and its driver.
    std::string Version;
    // Pixels of one side.
    int LargestTexture = 0;
};

// The one window of the program, with everything that the desktop gives through it: its size, what the player
// types and points at, and the clipboard. A Renderer draws into it.
class Window {
public:
    // Throws an InvalidOperationError when there is no display, or no OpenGL 3.3.
    explicit Window(const WindowSettings& settings);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    // A message box of the desktop, for what must be told before there is a window. Waits until it was read.
    static void ShowMessage(const std::string& title, const std::string& text);

    // Of its picture, in pixels. Positions of the pointer count in them, too.
    Vector2 Size() const;
    // Of the window itself, in the display's pixels. In full screen its picture may have fewer, and is
    // stretched.
    Vector2 PixelSize() const;
    // As SetSize takes it: in the desktop's units, which on a dense display are larger than its pixels. In
    // full screen the one that was chosen for the picture.
    Vector2 ChosenSize() const;
    // In full screen the picture gets about this size, and the window has it when it leaves full screen.
    void SetSize(int width, int height);
    // Of the display on which it lies.
    Vector2 DisplaySize() const;
    // The sizes that the display offers, largest first.
    std::vector<Vector2> DisplaySizes() const;
    bool IsFullScreen() const;
    // The picture has all of the display's pixels unless fewer are given. Back from full screen the window is
    // as it was before.
    void SetFullScreen(bool isFullScreen, Vector2 resolution = {});
    bool HasVerticalSync() const;
    void SetVerticalSync(bool isOn);
    bool IsMinimised() const;
    void SetTitle(const std::string& title);
    void SetIcon(const Picture& picture);
    // Whether the desktop may blank the screen when nothing is touched.
    bool IsSleepAllowed() const;
    void SetSleepAllowed(bool isAllowed);
    GraphicsFacts Graphics() const;

    std::string ReadClipboard() const;
    void WriteClipboard(const std::string& text);

    // What happened since the last call, oldest first.
    std::vector<InputEvent> TakeEvents();
    // Sleeps until something happens or the time is over. A frame loop calls this while nothing moves, so
    // that an idle screen costs nothing.
    void WaitForEvents(float seconds);
    // Puts an event in the queue as if the player had caused it.
    void Send(const InputEvent& event);

    // Shows what was drawn; waits for the display when vertical sync is on. The renderer calls it.
    void SwapBuffers();
    // Whether the desktop has lost what the window showed since the last call, so that it must be drawn
    // again.
    bool TakeRedraw();

private:
    struct Data;
    std::unique_ptr<Data> data_;
};

} // namespace platform
