#pragma once

#include "platform/core/scene/Component.h"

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
    // Takes the buttons away before decks, gallery and online games open.
    platform::Handle<CanvasGroupFadeIn> cgFader;
    // Seen until the store has been visited today.
    platform::Handle<platform::Object> storeGlow;

    // Asks first who wants to play.
    void OnlinePlayClick();
    // Asks first whether to go on with a game that was left.
    void VsAiClick();
    void CampaignClick();
    void TutorialClick();
    void DeckBuilderClick();
    void CardGalleryClick();
    void SettingsClick();
    void StoreClick();
    void QuitClick();

protected:
    void OnStart() override;

private:
    void Push(const char* scene);
};

} // namespace quelt
