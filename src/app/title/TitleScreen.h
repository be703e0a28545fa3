#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class Image;
class Selectable;
class SoundSource;
} // namespace platform

namespace quelt {

// The first screen: its music and its small settings. Escape goes to the last button, which leaves the game,
// and then presses it.
class TitleScreen : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::SoundSource> Music;
    // Shows whether there is music.
    platform::Handle<platform::Image> MusicIcon;

    void SwitchMusic();
    void SwitchFullScreen();
    void Quit();

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void ShowMusic();
    void GoToLast();
};

} // namespace quelt
