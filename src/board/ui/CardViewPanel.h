/*
 * Declares a panel that shows one card large, from its id or from its full data. A caller sets the
 * loader, then the card, and then shows the panel; SetCard itself changes the contents without
 * opening it.
 */
#pragma once

#include "board/input/BoardInput.h"
#include "platform/ui/PointerEvents.h"
#include "shell/popups/PanelBase.h"

#include <string>

namespace platform {
class RawImage;
class TextMesh;
} // namespace platform

namespace quelt {

// Shows one card large. A click puts it away.
class CardViewPanel : public PanelBase, public platform::PointerClickHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::RawImage> cardSprite;
    platform::Handle<platform::TextMesh> infoText;  // may be missing
    platform::Handle<platform::TextMesh> DebugText; // may be missing

    void SetLoadTextureAction(LoadCardFace load) { loadCardImageAction = std::move(load); }
    void SetCard(const std::string& stringId);
    void SetCard(const QueltServerCore::CardData& card);
    void OnPointerClick(platform::PointerRecord&) override;

private:
    void Show(const std::string& stringId, const std::string& info, const std::string& debug);

    // Turns a card's id into the texture that cardSprite shows.
    LoadCardFace loadCardImageAction;
};

} // namespace quelt
