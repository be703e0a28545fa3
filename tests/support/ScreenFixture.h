#pragma once

#include "platform/drawing/DrawList.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/Renderer.h"
#include "platform/drawing/Window.h"
#include "platform/ui/Focus.h"
#include "platform/ui/UserInterface.h"
#include "support/SceneFixture.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// A world with a screen that nobody sees. Tests use it like a player: they find widgets by name, point,
// click, drag and type. A test that fails leaves a picture of its screen in the folder "failures" beside the
// program.
//
//     Open("Kit");
//     Click("Play");
//     Type("Marla");
//     EXPECT_EQ(Get<Label>("Greeting").Text(), "Hello Marla");
class ScreenFixture : public SceneFixture {
protected:
    ScreenFixture();
    ~ScreenFixture() override;

    // Loads a scene and lets it start.
    void Open(const std::string& scene);
    // A copy of a template, as a child of an object or of an empty canvas, under its own name.
    platform::Object& Put(std::string_view templatePath, platform::Handle<platform::Object> parent = {});
    platform::Object& Ground();

    // The first object of this name, or "Outer/Inner" below one. Throws when there is none.
    platform::Object& Find(std::string_view path);
    template <class T>
    T& Get(std::string_view path) {
        return Find(path).Need<T>();
    }

    // Whether Find would find it, and it takes part in the screen.
    bool IsShown(std::string_view path);

    // The middle of what is seen of an object, in pixels.
    platform::Vector2 MiddleOf(platform::Object& object);
    void PointAt(platform::Vector2 pixel);
    void PointAt(std::string_view path) { PointAt(MiddleOf(Find(path))); }
    void PressDown(platform::PointerButton button = platform::PointerButton::Left);
    void LetGo(platform::PointerButton button = platform::PointerButton::Left);
    void Click(platform::Vector2 pixel);
    void Click(std::string_view path) { Click(MiddleOf(Find(path))); }
    // In some steps, as a hand would.
    void Drag(platform::Vector2 from, platform::Vector2 to);
    void Wheel(float notches);
    void Type(const std::string& text);
    void PressKey(platform::Key key);
    void HoldKey(platform::Key key);
    void ReleaseKey(platform::Key key);

    // Anything else that the window can tell; a frame follows.
    void Send(const platform::InputEvent& event);
    // Arrives along with the next event, or with the next frame.
    void Prepare(const platform::InputEvent& event) { events_.push_back(event); }

    // What the screen shows after the last frame.
    std::shared_ptr<platform::Picture> Screen();
    void Save(const std::string& file);
    // Keeps a picture for people to look at, when QUELT_PICTURES names a folder.
    void KeepPicture(const std::string& name);
    // Whether the last frame changed the screen. A loop may sleep while it does not.
    bool HasDrawn() const { return hasDrawn_; }

    // Painting takes most of the time. Else the screen is painted only when a test looks at it.
    bool IsWatched = true;

    platform::Window& Window;
    platform::UserInterface Ui;

private:
    platform::Handle<platform::Object> Look(std::string_view path);
    void Draw();
    void Arrange();

    platform::Vector2 pointer_;
    std::vector<platform::InputEvent> events_;
    platform::DrawList list_;
    bool hasDrawn_ = false;
    platform::Handle<platform::Object> ground_;
};
