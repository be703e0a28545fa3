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

} // namespace

const zub::MemberTable TitleScreen::Members{"TitleScreen", &Component::Members, members};

void TitleScreen::OnStart() {
    ShowMusic();
}

void TitleScreen::OnFrame() {
    if (Input::Current().WentDown(Key::Escape)) GoToLast();
}

void TitleScreen::GoToLast() {
    const auto buttons = Owner().AllInChildren<Button>();
    if (buttons.empty()) return;
    if (buttons.back()->IsSelected())
        buttons.back()->OnClick.Raise();
    else
        buttons.back()->Select();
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
