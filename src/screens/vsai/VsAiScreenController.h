#pragma once

#include "cards/DeckCardsRepository.h"
#include "client/DeckBuilderData.h"
#include "gamecontrol/saves/AiDecks.h"
#include "gamecontrol/saves/AiSaveGame.h"
#include "platform/core/scene/Component.h"
#include "platform/drawing/Texture.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace platform {
class Button;
class CanvasGroup;
class Label;
class Panel;
class RawImage;
} // namespace platform

namespace quelt {

class InfoPopupV2;
class Nav2Screen;

// The screen on which a game against the computer is set up.
class VsAiScreenController : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Locked and pale until both decks are chosen.
    platform::Handle<platform::CanvasGroup> constructedPlay;
    platform::Handle<platform::RawImage> myDeckImage, aiDeckImage;
    platform::Handle<platform::Label> myDeckText, aiDeckText;
    // Below the names, in the colours of the deck.
    platform::Handle<platform::Panel> myDeckBand, aiDeckBand;
    platform::TexturePtr goodPreview, evilPreview, sagePreview, wildPreview;
    platform::Handle<Nav2Screen> screen;
    platform::Handle<InfoPopupV2> infoPopup;
    // What test scripts can click, by its name.
    std::vector<platform::Handle<platform::Object>> forTests;

    // Opens the screen with these decks on its tiles; both may be missing.
    static void SetDeck(std::optional<DeckBuilderData> playerDeck, std::optional<DeckBuilderData> aiDeck);
    void UpdateTiles(const DeckBuilderData& data, bool ai);

    // --- The buttons ---
    void SelectDeckClick(bool isAi);
    void BeginnerPlayClick();
    void DraftPlayClick();
    void RandomPlayClick(int randomMode); // so many cards for each side
    void ConstructedPlayClick();

protected:
    void OnWake() override;
    void OnStart() override;

private:
    std::optional<DeckBuilderData> myDeck_, aiDeck_;
    std::optional<QueltServerCore::DeckCardsRepository> deckCardsRepository_;

    const QueltServerCore::DeckCardsRepository& deckCards();
    void resumeGameIfNeeded(const std::function<void()>& startNew);
    void play(AiGameType type, const std::function<AiDecks()>& makeDecks);
    void take(const DeckBuilderData& deck, bool ai);
};

} // namespace quelt
