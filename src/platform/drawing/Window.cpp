#include "platform/drawing/Window.h"

#include "foundation/Errors.h"
#include "platform/drawing/Gl.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/ScreenSleep.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <SDL2/SDL.h>
#include <utility>

namespace platform {

static_assert(int(Key::F1) == SDLK_F1 && int(Key::F12) == SDLK_F12 && int(Key::Home) == SDLK_HOME);
static_assert(int(Key::PageUp) == SDLK_PAGEUP && int(Key::PageDown) == SDLK_PAGEDOWN &&
              int(Key::Up) == SDLK_UP);
static_assert(int(Key::KeypadEnter) == SDLK_KP_ENTER && int(Key::LeftAlt) == SDLK_LALT);
static_assert(int(Key::RightControl) == SDLK_RCTRL && int(Key::RightAlt) == SDLK_RALT);

namespace {

using Kind = InputEvent::Kind;

[[noreturn]] void fail(const char* what) {
    throw zub::InvalidOperationError(std::string(what) + ": " + SDL_GetError());
}

std::optional<PointerButton> buttonOf(Uint8 button) {
    switch (button) {
    case SDL_BUTTON_LEFT:
        return PointerButton::Left;
    case SDL_BUTTON_RIGHT:
        return PointerButton::Right;
    case SDL_BUTTON_MIDDLE:
        return PointerButton::Middle;
    default:
        return std::nullopt;
    }
}

std::optional<Kind> kindOf(const SDL_WindowEvent& event) {
    switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        return Kind::Resized;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        return Kind::FocusGained;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        return Kind::FocusLost;
    case SDL_WINDOWEVENT_MINIMIZED:
        return Kind::Minimised;
    case SDL_WINDOWEVENT_RESTORED:
        return Kind::Restored;
    default:
        return std::nullopt;
    }
}

// A key is what is printed on it. Where a keyboard has no Latin letters (Russian, Greek, Hebrew, Arabic),
// each of them lies where most others have it, so that P passes and Ctrl+V pastes there, too. A keyboard that
// only has them elsewhere, such as the French one, keeps its own places.
Key keyOf(const SDL_Keysym& pressed) {
    const bool isLatin = pressed.sym >= 'a' && pressed.sym <= 'z';
    const bool hasLetterPlace = pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z;
    if (isLatin || !hasLetterPlace) return Key(pressed.sym);
    const SDL_Keycode usual = 'a' + (pressed.scancode - SDL_SCANCODE_A);
    const SDL_Scancode owner = SDL_GetScancodeFromKey(usual);
    const bool isElsewhere = owner != SDL_SCANCODE_UNKNOWN && owner != pressed.scancode;
    return Key(isElsewhere ? pressed.sym : usual);
}

// Turns the desktop's events into ours. Positions come in desktop units from the upper left corner.
class Translator {
public:
    Translator(Vector2 size, float density) : size_(size), density_(density) {}

    std::optional<InputEvent> Translate(const SDL_Event& event) const {
        switch (event.type) {
        case SDL_QUIT:
            return InputEvent{Kind::QuitRequested};
        case SDL_WINDOWEVENT: {
            std::optional<Kind> kind = kindOf(event.window);
            if (!kind) return std::nullopt;
            return InputEvent{*kind};
        }
        case SDL_MOUSEMOTION:
            if (event.motion.which == SDL_TOUCH_MOUSEID) return std::nullopt;
            return InputEvent{Kind::PointerMoved, pixel(event.motion.x, event.motion.y)};
        case SDL_MOUSEBUTTONDOWN:
            return pointer(Kind::PointerPressed, event.button);
        case SDL_MOUSEBUTTONUP:
            return pointer(Kind::PointerReleased, event.button);
        case SDL_MOUSEWHEEL:
            return wheel(event.wheel);
        case SDL_KEYDOWN:
            return key(Kind::KeyPressed, event.key);
        case SDL_KEYUP:
            return key(Kind::KeyReleased, event.key);
        case SDL_TEXTINPUT: {
            InputEvent typed{Kind::TextTyped};
            typed.Text = event.text.text;
            return typed;
        }
        case SDL_FINGERDOWN:
            return touch(Kind::TouchBegan, event.tfinger);
        case SDL_FINGERMOTION:
            return touch(Kind::TouchMoved, event.tfinger);
        case SDL_FINGERUP:
            return touch(Kind::TouchEnded, event.tfinger);
        default:
            return std::nullopt;
        }
    }

private:
    Vector2 pixel(int x, int y) const { return {x * density_, size_.y - y * density_}; }

    std::optional<InputEvent> pointer(Kind kind, const SDL_MouseButtonEvent& event) const {
        std::optional<PointerButton> button = buttonOf(event.button);
        // A touch also arrives as a mouse click; it is handed out once, as a touch.
        if (!button || event.which == SDL_TOUCH_MOUSEID) return std::nullopt;
        return InputEvent{kind, pixel(event.x, event.y), *button};
    }

    InputEvent wheel(const SDL_MouseWheelEvent& event) const {
        float sign = event.direction == SDL_MOUSEWHEEL_FLIPPED ? -1 : 1;
        InputEvent turned{Kind::Wheel, pixel(event.mouseX, event.mouseY)};
        turned.Wheel = {event.preciseX * sign, event.preciseY * sign};
        return turned;
    }

    static InputEvent key(Kind kind, const SDL_KeyboardEvent& event) {
        InputEvent pressed{kind};
        pressed.Key = keyOf(event.keysym);
        pressed.IsRepeated = event.repeat != 0;
        return pressed;
    }

    InputEvent touch(Kind kind, const SDL_TouchFingerEvent& event) const {
        InputEvent touched{kind, {event.x * size_.x, (1 - event.y) * size_.y}};
        touched.Finger = event.fingerId;
        return touched;
    }

    Vector2 size_;
    float density_;
};

// How many times as large as in the settings a new window is.
float scaleFor(const WindowSettings& settings) {
    constexpr float usualShare = 2 / 3.f;
    // The desktop puts a title bar above the window.
    constexpr float largestShare = 0.92f;
    SDL_Rect room;
    if (!settings.FitsDisplay || SDL_GetDisplayUsableBounds(0, &room) != 0) return 1;
    const float whole = std::min(float(room.w) / settings.Width, float(room.h) / settings.Height);
    return std::min(std::max(1.f, whole * usualShare), whole * largestShare);
}

} // namespace

struct Window::Data {
    SDL_Window* Window = nullptr;
    SDL_GLContext Context = nullptr;
    std::vector<InputEvent> Sent;
    bool IsRedrawDue = true;
    Vector2 PaintedSize;
    // To which it goes back from full screen: the desktop does not keep that.
    int Width = 0;
    int Height = 0;
    bool WasMaximised = false;
    // What was chosen for full screen; zero for all that the display has.
    Vector2 Resolution;

    bool IsMaximised() const { return SDL_GetWindowFlags(Window) & SDL_WINDOW_MAXIMIZED; }
    // In the desktop's units.
    Vector2 Extent() const {
        int width = 0, height = 0;
        SDL_GetWindowSize(Window, &width, &height);
        return {float(width), float(height)};
    }

    ~Data() {
        Gl::Close();
        if (Context) SDL_GL_DeleteContext(Context);
        if (Window) SDL_DestroyWindow(Window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
};

Window::Window(const WindowSettings& settings) : data_(std::make_unique<Data>()) {
    if (settings.IsOffscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_VIDEO_HIGHDPI_DISABLED, "0");
    // SDL would keep the screen awake from the start.
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("There is no display");
    const float scale = scaleFor(settings);
    const int width = data_->Width = int(std::lround(settings.Width * scale));
    const int height = data_->Height = int(std::lround(settings.Height * scale));

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    constexpr Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    data_->Window = SDL_CreateWindow(settings.Title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                     width, height, flags);
    if (!data_->Window) fail("Unable to open a window");
    data_->Context = SDL_GL_CreateContext(data_->Window);
    if (!data_->Context) fail("This display has no OpenGL 3.3");
    Gl::Open();
    data_->PaintedSize = PixelSize();
    SDL_SetWindowMinimumSize(data_->Window, std::min(width, 640), std::min(height, 360));
    SetVerticalSync(settings.HasVerticalSync);
}

Window::~Window() = default;

Vector2 Window::Size() const {
    const Vector2 all = PixelSize(), units = data_->Extent(), chosen = ChosenSize();
    // It keeps the display's shape.
    const float stretch = std::max(1.f, std::min(units.x / chosen.x, units.y / chosen.y));
    return {std::round(all.x / stretch), std::round(all.y / stretch)};
}

Vector2 Window::PixelSize() const {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(data_->Window, &width, &height);
    return {float(width), float(height)};
}

Vector2 Window::ChosenSize() const {
    return IsFullScreen() && data_->Resolution != Vector2{} ? data_->Resolution : data_->Extent();
}

void Window::SetSize(int width, int height) {
    data_->Width = width;
    data_->Height = height;
    data_->WasMaximised = false;
    if (IsFullScreen()) {
        data_->Resolution = {float(width), float(height)};
        return;
    }
    if (data_->IsMaximised()) SDL_RestoreWindow(data_->Window);
    SDL_SetWindowSize(data_->Window, width, height);
}

Vector2 Window::DisplaySize() const {
    SDL_Rect display{};
    SDL_GetDisplayBounds(std::max(0, SDL_GetWindowDisplayIndex(data_->Window)), &display);
    return {float(display.w), float(display.h)};
}

std::vector<Vector2> Window::DisplaySizes() const {
    int display = std::max(0, SDL_GetWindowDisplayIndex(data_->Window));
    std::vector<Vector2> sizes;
    for (int i = 0; i < SDL_GetNumDisplayModes(display); i++) {
        SDL_DisplayMode mode;
        if (SDL_GetDisplayMode(display, i, &mode) != 0) continue;
        Vector2 size{float(mode.w), float(mode.h)};
        // The same size comes once for each refresh rate.
        if (std::find(sizes.begin(), sizes.end(), size) == sizes.end()) sizes.push_back(size);
    }
    return sizes;
}

bool Window::IsFullScreen() const {
    return SDL_GetWindowFlags(data_->Window) & SDL_WINDOW_FULLSCREEN_DESKTOP;
}

void Window::SetFullScreen(bool isFullScreen, Vector2 resolution) {
    if (isFullScreen == IsFullScreen()) return;
    if (isFullScreen) {
        data_->WasMaximised = data_->IsMaximised();
        if (!data_->WasMaximised) SDL_GetWindowSize(data_->Window, &data_->Width, &data_->Height);
        data_->Resolution = resolution;
        // The display keeps its mode: changing that would move what lies on it and on others, and a program
        // that is killed could not change it back.
        SDL_SetWindowFullscreen(data_->Window, SDL_WINDOW_FULLSCREEN_DESKTOP);
        return;
    }
    SDL_SetWindowFullscreen(data_->Window, 0);
    SDL_SetWindowSize(data_->Window, data_->Width, data_->Height);
    if (data_->WasMaximised) SDL_MaximizeWindow(data_->Window);
}

bool Window::HasVerticalSync() const {
    return SDL_GL_GetSwapInterval() != 0;
}

void Window::SetVerticalSync(bool isOn) {
    SDL_GL_SetSwapInterval(isOn ? 1 : 0);
}

bool Window::IsMinimised() const {
    return SDL_GetWindowFlags(data_->Window) & SDL_WINDOW_MINIMIZED;
}

void Window::ShowMessage(const std::string& title, const std::string& text) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), text.c_str(), nullptr);
}

void Window::SetTitle(const std::string& title) {
    SDL_SetWindowTitle(data_->Window, title.c_str());
}

void Window::SetIcon(const Picture& picture) {
    auto* pixels = const_cast<std::uint32_t*>(picture.Pixels().data());
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels, picture.Width(), picture.Height(), 32,
                                                              picture.Width() * 4, SDL_PIXELFORMAT_ARGB8888);
    if (!surface) return;
    SDL_SetWindowIcon(data_->Window, surface);
    SDL_FreeSurface(surface);
}

bool Window::IsSleepAllowed() const {
    return SDL_IsScreenSaverEnabled();
}

void Window::SetSleepAllowed(bool isAllowed) {
    SetScreenSleep(data_->Window, isAllowed);
}

GraphicsFacts Window::Graphics() const {
    const Gl& gl = *Gl::Current();
    auto text = [&](GLenum name) {
        const GLubyte* value = gl.GetString(name);
        return std::string(value ? reinterpret_cast<const char*>(value) : "");
    };
    GLint largest = 0;
    gl.GetIntegerv(GL_MAX_TEXTURE_SIZE, &largest);
    return {text(GL_RENDERER), text(GL_VENDOR), text(GL_VERSION), largest};
}

std::string Window::ReadClipboard() const {
    char* text = SDL_GetClipboardText();
    std::string result = text ? text : "";
    SDL_free(text);
    return result;
}

void Window::WriteClipboard(const std::string& text) {
    SDL_SetClipboardText(text.c_str());
}

std::vector<InputEvent> Window::TakeEvents() {
    const Vector2 size = Size();
    Translator translator(size, size.x / std::max(1.f, data_->Extent().x));
    std::vector<InputEvent> events = std::exchange(data_->Sent, {});
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (event.type == SDL_WINDOWEVENT) data_->IsRedrawDue = true;
        if (std::optional<InputEvent> translated = translator.Translate(event)) events.push_back(*translated);
    }
    return events;
}

void Window::WaitForEvents(float seconds) {
    if (!data_->Sent.empty() || seconds <= 0) return;
    SDL_WaitEventTimeout(nullptr, std::max(1, int(std::lround(seconds * 1000))));
}

void Window::Send(const InputEvent& event) {
    data_->Sent.push_back(event);
}

void Window::SwapBuffers() {
    SDL_GL_SwapWindow(data_->Window);
    // Where the processor paints, a new size may hold only after this frame, which would stay cut off while
    // nothing moves.
    const Vector2 size = PixelSize();
    if (std::exchange(data_->PaintedSize, size) != size) data_->IsRedrawDue = true;
}

bool Window::TakeRedraw() {
    return std::exchange(data_->IsRedrawDue, false);
}

} // namespace platform
