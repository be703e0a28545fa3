#pragma once

#include "board/input/BoardInput.h"
#include "platform/core/scene/Component.h"

#include <string>

namespace quelt {

class Battleboard;
class CardActionsPanel;
class CardPowersPanel;
class CardSwipeManager;

// Opens what a click on a card opens: the powers that it can use now, else the card itself with all that it
// can do.
class CardActionsManager : public platform::Component {
public:
    using Object = platform::Handle<platform::Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // "declareOnly" while attackers or blockers are gathered: no plays and no powers.
    std::string filter;
    platform::Handle<CardSwipeManager> cardSwipeManager; // may be missing
    platform::Handle<Battleboard> battleboard;           // the one around it when left empty
    platform::Handle<CardActionsPanel> cardZoomPanel;
    platform::Handle<CardPowersPanel> cardPowersPanel;

    void CardClick(Object cardObject);
    void ShowZoomPanel(Object cardObject);
    void ShowCardPowerPanel(ActionCardPtr actionCard);

protected:
    void OnWake() override;

    bool DeclaresOnly() const { return filter == "declareOnly"; }
    // Shows the card, and lets the player go on to its neighbours.
    void Show(Object cardObject);
    virtual void Fill(const Object& cardObject);
};

// The same for cards that can only be looked at.
class CardZoomManager : public CardActionsManager {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void CardClick(Object cardObject);

protected:
    void Fill(const Object& cardObject) override;
};

} // namespace quelt
