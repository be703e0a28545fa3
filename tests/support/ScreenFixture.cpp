/*
 * Drives the user interface without a visible window. Input is queued, a frame hands the queue to
 * the interface, and the drawing stage fills a list that the renderer shows. Pointer input depends
 * on that list being up to date, so it is also filled when painting is switched off. Window and
 * renderer are shared by all tests of the program; the loop, the interface and the queue belong to
 * one test.
 */
#include "support/ScreenFixture.h"

#include "foundation/Errors.h"
#include "foundation/Unicode.h"
#include "platform/core/Folders.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Widgets.h"
#include "platform/world/Camera.h"
#include "platform/world/World.h"

#include <filesystem>

using namespace platform;

namespace {

// One for all tests: opening a window is the slow part.
platform::Window& sharedWindow() {
    static platform::Window window{{.Title = "Test", .IsOffscreen = true}};
    return window;
}

Renderer& sharedRenderer() {
    // Asking for the window here builds it first, so it is also destroyed after the renderer that
    // uses it.
    static Renderer renderer{sharedWindow()};
    return renderer;
}

constexpr double FrameSeconds = 1.0 / 60;

} // namespace

ScreenFixture::ScreenFixture() : Window(sharedWindow()), Ui(Loop, Window) {
    // The game draws pictures of its own, also where no test looks.
    sharedRenderer();
    RegisterWidgets();
    RegisterWorld();
    Ui.FindInWorld = FindUnderPointer;
    // The exchange empties the queue, so each event is delivered once. Several prepared events
    // arrive in the same frame, in the order in which they were queued.
    Loop.Join(Stage::Input, [this] { Ui.TakeInput(std::exchange(events_, {})); });
    Loop.Join(Stage::Drawing, [this] {
        if (IsWatched) Draw();
    });
}

ScreenFixture::~ScreenFixture() {
    // There is no current test outside a running one. The members still live in the body of the
    // destructor, so the screen can be painted here.
    const testing::TestInfo* test = testing::UnitTest::GetInstance()->current_test_info();
    if (!test || !test->result()->Failed()) return;
    std::filesystem::path folder = Folders::Program() / "failures";
    std::filesystem::create_directories(folder);
    Save((folder / (std::string(test->test_suite_name()) + "." + test->name() + ".png")).string());
}

void ScreenFixture::Draw() {
    Arrange();
    hasDrawn_ = sharedRenderer().Show(list_);
}

// Fills the list without showing it. Widgets in the world are added only when the world was drawn,
// with the view that this left in the list; the widgets of the screen come last.
void ScreenFixture::Arrange() {
    list_.Begin(Window.Size());
    if (DrawWorld(list_)) Ui.DrawWorld(list_, list_.View());
    Ui.DrawScreen(list_);
}

void ScreenFixture::Open(const std::string& scene) {
    auto change = Loop.Scenes().Load(scene);
    // The change is carried out during the frames, so its outcome is read after them.
    Frames(2, FrameSeconds);
    if (change->HasFailed()) throw zub::InvalidOperationError("The scene " + scene + " did not open");
}

Object& ScreenFixture::Ground() {
    // Made at the first call and reused from then on, so things put without a parent share one
    // canvas.
    if (!ground_) {
        ground_ = Copy(Template::Need("Canvas"));
        Frame(FrameSeconds);
    }
    return *ground_;
}

Object& ScreenFixture::Put(std::string_view templatePath, Handle<Object> parent) {
    // The ground is made only if no parent is given. The name becomes the whole template path, not
    // just its last part.
    Handle<Object> object = Copy(Template::Need(templatePath), parent ? parent : Handle<Object>(Ground()));
    object->SetName(std::string(templatePath));
    Frame(FrameSeconds);
    return *object;
}

Handle<Object> ScreenFixture::Look(std::string_view path) {
    // For "Outer/Inner" the name is the first 5 letters, and the child path starts at index 6.
    // Without a stroke, find gives npos, the name is the whole path, and the object itself is
    // returned.
    const std::string_view name = path.substr(0, path.find('/'));
    const Handle<Object> object = Loop.Scenes().FindObject(name);
    return object && name.size() < path.size() ? object->Child(path.substr(name.size() + 1)) : object;
}

bool ScreenFixture::IsShown(std::string_view path) {
    const Handle<Object> object = Look(path);
    return object && object->IsActive();
}

Object& ScreenFixture::Find(std::string_view path) {
    const Handle<Object> object = Look(path);
    if (!object) throw zub::KeyNotFoundError("Nothing on the screen is called '" + std::string(path) + "'");
    return *object;
}

Vector2 ScreenFixture::MiddleOf(Object& object) {
    const Vector3 middle = object.Place().ToWorld(object.Box().LocalRect().Center());
    const Handle<Canvas> canvas = Canvas::Of(object);
    // A canvas in the world needs the main camera to turn its position into pixels. Otherwise the
    // position is used as pixels directly.
    const bool isInWorld = canvas && canvas->Mode == CanvasMode::World;
    return isInWorld ? Camera::Main()->ToScreen(middle).Flat() : middle.Flat();
}

void ScreenFixture::Send(const InputEvent& event) {
    // The pointer finds what would be painted.
    if (!IsWatched) Arrange();
    // Queued before the frame, whose input stage takes it, so the effect can be seen when this
    // returns.
    events_.push_back(event);
    Frame(FrameSeconds);
}

void ScreenFixture::PointAt(Vector2 pixel) {
    // Kept because pressing, releasing and the wheel are told without a position and happen where
    // the pointer was last.
    pointer_ = pixel;
    Send({InputEvent::Kind::PointerMoved, pixel});
}

void ScreenFixture::PressDown(PointerButton button) {
    Send({InputEvent::Kind::PointerPressed, pointer_, button});
}

void ScreenFixture::LetGo(PointerButton button) {
    Send({InputEvent::Kind::PointerReleased, pointer_, button});
}

void ScreenFixture::Click(Vector2 pixel) {
    // Moving, pressing and releasing take a frame each, so the interface sees the pointer arrive
    // before the button goes down.
    PointAt(pixel);
    PressDown();
    LetGo();
}

void ScreenFixture::Drag(Vector2 from, Vector2 to) {
    constexpr int steps = 5;
    PointAt(from);
    PressDown();
    // Starts at 1, as the pointer is at the start already. The shares are 0.2, 0.4, 0.6, 0.8 and
    // 1; without the float, the division would give 0 until the last step.
    for (int i = 1; i <= steps; ++i) PointAt(Blend(from, to, float(i) / steps));
    LetGo();
}

void ScreenFixture::Wheel(float notches) {
    InputEvent event{InputEvent::Kind::Wheel, pointer_};
    event.Wheel = {0, notches};
    Send(event);
}

void ScreenFixture::Type(const std::string& text) {
    // Goes by code point, not by byte: a letter of two UTF-8 bytes arrives whole in one event.
    // Each letter takes a frame.
    for (char32_t letter : zub::ToLetters(text)) {
        InputEvent event{InputEvent::Kind::TextTyped};
        zub::AppendUtf8(event.Text, letter);
        Send(event);
    }
}

void ScreenFixture::HoldKey(Key key) {
    InputEvent event{InputEvent::Kind::KeyPressed};
    event.Key = key;
    Send(event);
}

void ScreenFixture::ReleaseKey(Key key) {
    InputEvent event{InputEvent::Kind::KeyReleased};
    event.Key = key;
    Send(event);
}

void ScreenFixture::PressKey(Key key) {
    HoldKey(key);
    ReleaseKey(key);
}

std::shared_ptr<Picture> ScreenFixture::Screen() {
    // While watched, the last frame has painted already.
    if (!IsWatched) Draw();
    return sharedRenderer().ReadScreen();
}

void ScreenFixture::Save(const std::string& file) {
    Screen()->SavePng(file);
}

void ScreenFixture::KeepPicture(const std::string& name) {
    const char* folder = std::getenv("QUELT_PICTURES");
    // Without the variable nothing is painted or written.
    if (!folder) return;
    std::filesystem::create_directories(folder);
    Save(std::string(folder) + "/" + name + ".png");
}
