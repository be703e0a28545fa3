#pragma once

#include "board/cards/BattleboardListCardsManager.h"
#include "shell/popups/PopupBase.h"

namespace platform {
class Button;
class TextMesh;
class Toggle;
} // namespace platform

namespace quelt {

// The frame around a list of cards: its title, what scrolls it, and two tabs for lists that have them.
class CardsListPopup : public PopupBase {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> title;
    platform::Handle<platform::Object> emptyNote; // for lists without cards
    platform::Handle<platform::Button> topButton, bottomButton;
    platform::Handle<BattleboardListCardsManager> listCardsManager;
    platform::Handle<platform::Object> tabsRoot;
    platform::Handle<platform::Toggle> tabMain, tabAdditional;

    void SetupTabs(const CardList& main, const CardList& additional, bool mainActive);

protected:
    // Return answers a question about the cards that are listed.
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Choose(bool additional);

    CardList main_, additional_;
    bool hasListeners_ = false;
};

} // namespace quelt
