#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/ControlLock.h"
#include "screens/decklists/IListDecksView.h"

namespace platform {
class Button;
class Label;
} // namespace platform

namespace quelt {

class InfoPopupV2;
class Nav2Screen;
class RectPaginator;

// Shows the decks in pages.
class ListDecksView : public platform::Component, public IListDecksView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Button> newDeckButton, selectNoneButton;
    // Seen while there is nothing to do but to make a new deck.
    platform::Handle<platform::Object> newDeckGlow;
    platform::Handle<platform::Label> title, notice, pageNumber;
    platform::Handle<InfoPopupV2> infoPopup;
    platform::Handle<RectPaginator> paginator;
    // Has a ListDecksElementView.
    platform::Handle<platform::Object> deckTemplate;
    platform::Handle<Nav2Screen> screen;
    platform::Handle<platform::Object> activeStatus;

    void Setup(const ListDecks_ScreenVM& viewModel) override;
    void OpenDeckbuilder(std::vector<QueltServerCore::DeckItem> pool, QueltServerCore::Deck deck,
                         std::string deckName, std::optional<int> slotNr, DeckSaved deckSaved,
                         Validator validator, DeckBuilderMode mode) override;
    void ShowInfoPopup(PopupMessage message) override;

protected:
    void OnWake() override;

private:
    std::vector<platform::Handle<platform::Object>> elements_;
    // Keys find no decks of other pages.
    std::vector<platform::ControlLock> locks_;
};

} // namespace quelt
