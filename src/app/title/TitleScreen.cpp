#include "app/title/TitleScreen.h"

#include "foundation/Settings.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/Window.h"
#include "platform/sound/SoundSource.h"
#include "platform/ui/Button.h"
#include "platform/ui/Image.h"
#include "platform/ui/Input.h"
#include "platform/ui/UserInterface.h"

#include <algorithm>

namespace quelt {

using namespace platform;

namespace {

constexpr const char* MusicKey = "title.music";

const zub::Member members[] = {Required(zub::Field<&TitleScreen::Music>("music")),
                               Required(zub::Field<&TitleScreen::MusicIcon>("musicicon")),
                               Operation<&TitleScreen::SwitchMusic>("SwitchMusic"),
                               Operation<&TitleScreen::SwitchFullScreen>("SwitchFullScreen"),
                               Operation<&TitleScreen::Quit>("Quit")};

bool wantsMusic() {
    return zub::Settings::Plain().GetInt(MusicKey, 1) != 0;
}

Focus& focus() {
    return UserInterface::Current().Focus();
}

// The blank bar presses the button that has the focus.
void pressSelected() {
    InputEvent blank{InputEvent::Kind::KeyPressed};
    blank.Key = Key::Space;
    focus().Take(blank);
}

} // namespace

const zub::MemberTable TitleScreen::Members{"TitleScreen", &Component::Members, members};

void TitleScreen::OnStart() {
    ShowMusic();
}

void TitleScreen::OnFrame() {
    const Input& input = Input::Current();
    if (input.WentDown(Key::Tab)) SelectNext(input.IsShiftHeld() ? -1 : 1);
    if (input.WentDown(Key::Return) || input.WentDown(Key::KeypadEnter)) pressSelected();
    if (input.WentDown(Key::Escape)) GoToLast();
}

void TitleScreen::SelectNext(int direction) {
    const auto buttons = Owner().AllInChildren<Button>();
    if (buttons.empty()) return;
    const Handle<Object> selected = focus().Selected();
    const auto found = std::find_if(buttons.begin(), buttons.end(), [&](const Handle<Button>& button) {
        return &button->Owner() == selected.Get();
    });
    const int count = static_cast<int>(buttons.size());
    int next = found == buttons.end() ? (direction > 0 ? 0 : count - 1)
                                      : static_cast<int>(found - buttons.begin()) + direction;
    buttons[static_cast<std::size_t>((next + count) % count)]->Select();
}

void TitleScreen::GoToLast() {
    const auto buttons = Owner().AllInChildren<Button>();
    if (buttons.empty()) return;
    if (buttons.back()->IsSelected()) {
        pressSelected();
    } else {
        buttons.back()->Select();
    }
}

void TitleScreen::ShowMusic() {
    const bool isOn = wantsMusic();
    if (isOn) {
        Music->Play();
    } else {
        Music->Stop();
    }
    MusicIcon->SetSprite(Sprite::Need(isOn ? "icons/sound-on" : "icons/sound-off"));
}

void TitleScreen::SwitchMusic() {
    zub::Settings::Plain().SetInt(MusicKey, wantsMusic() ? 0 : 1);
    ShowMusic();
}

void TitleScreen::SwitchFullScreen() {
    Window& window = UserInterface::Current().Window();
    window.SetFullScreen(!window.IsFullScreen());
}

void TitleScreen::Quit() {
    FrameLoop::Current().Quit();
}

} // namespace quelt
