#pragma once

#include "platform/core/scene/Component.h"

#include <functional>

namespace quelt {

class BackdropFader;
class CanvasGroupFadeIn;
class InfoPopupV2;
class Nav2Screen;

// The lobby, from which everything else is reached.
class LobbyScreenV2 : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Nav2Screen> screen;
    platform::Handle<InfoPopupV2> infoPopup;
    platform::Handle<BackdropFader> fader;
    platform::Handle<CanvasGroupFadeIn> cgFader;
    // Seen until the store has been visited today.
    platform::Handle<platform::Object> storeGlow;

    void VsAiClick();
    void SettingsClick();
    void QuitClick();
    // Forgets the game that was left, and sets up another one.
    void StartNewAiGame();

protected:
    void OnStart() override;

private:
    std::function<void()> pushVsAiScreen;
};

} // namespace quelt
