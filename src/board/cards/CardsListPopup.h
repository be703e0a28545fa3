#pragma once

#include "shell/popups/PopupBase.h"

namespace platform {
class Button;
class TextMesh;
class Toggle;
} // namespace platform

namespace quelt {

class BattleboardListCardsManager;
class ZubBaseScroller;

// The frame around a list of cards: its title, what scrolls it, and two tabs for lists that have them.
class CardsListPopup : public PopupBase {
public:
    using Zone = platform::Handle<ZubBaseScroller>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> title;
    platform::Handle<platform::Button> topButton, bottomButton;
    platform::Handle<BattleboardListCardsManager> listCardsManager;
    platform::Handle<platform::Object> tabsRoot;
    platform::Handle<platform::Toggle> tabMain, tabAdditional;

    void SetupTabs(const Zone& scrollerMain, const Zone& scrollerAdditional, bool mainActive);

protected:
    void OnDisabled() override;

private:
    void Choose(bool additional);

    Zone scrollerMain_, scrollerAdditional_;
    bool hasListeners_ = false;
};

} // namespace quelt
