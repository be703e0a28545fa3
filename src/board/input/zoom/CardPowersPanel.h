#pragma once

#include "board/input/zoom/CardActionButtons.h"
#include "shell/popups/PanelBase.h"

namespace quelt {

class CardActionsManager;
class ViewCard;

// The powers of a champion, as buttons on its card.
class CardPowersPanel : public PanelBase {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    CardActionButtons::Buttons buttons;
    platform::Handle<Battleboard> battleboard; // the one around it when left empty
    platform::Handle<CardActionsManager> cardActions;
    // Takes the clicks beside the panel.
    platform::Handle<platform::Object> fullscreenBlocker;

    void SetAction(ActionCardPtr actionCard);
    bool IsSameCard(const ActionCardPtr& actionCard) const;
    void OnClick(int buttonIndex);
    // A click on the card below.
    void CardClick();
    void Close();

    void PanelOpened() override;
    void PanelClosed() override;

protected:
    void OnWake() override;

private:
    static const zub::Member members_[];

    ActionCardPtr _actionCard;
    platform::Handle<ViewCard> _card;
    CardActionButtons actions_;
};

} // namespace quelt
