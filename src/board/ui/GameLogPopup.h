#pragma once

#include "platform/ui/PointerEvents.h"
#include "shell/popups/PopupBase.h"

#include <string>
#include <vector>

namespace platform {
class ScrollView;
class TextMesh;
} // namespace platform

namespace quelt {

class Battleboard;
class CardViewPanel;

// One entry of the battle log. A click on the name of a card shows the card.
class GameLogListElementManager : public platform::Component, public platform::PointerClickHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<CardViewPanel> cardViewPanel;
    platform::Handle<platform::TextMesh> title;

    void OnPointerClick(platform::PointerRecord& pointer) override;
    // Links that lead to something else are ignored.
    void HandleLink(const std::string& link);
};

// The battle log of the running game, the newest entries in sight.
class GameLogPopup : public PopupBase {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Battleboard> battleboard;
    platform::Handle<CardViewPanel> cardViewPanel; // for the cards that the entries name
    platform::Handle<platform::ScrollView> scrollList;
    // Templates of the local player's entries and of all others.
    platform::Handle<platform::Object> listElement, otherElement;

    void InitPopup() override;
    void DoAction(std::string actionType) override;

protected:
    // New entries come while it is open.
    void OnFrame() override;

private:
    void Fill();
    void ShowNewest();

    std::size_t shownLines_ = 0;
    // They are used again when the log is opened again.
    std::vector<platform::Handle<GameLogListElementManager>> _logListElements;
};

} // namespace quelt
