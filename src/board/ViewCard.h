#pragma once

#include "engine/ActionCard.h"
#include "engine/CardData.h"
#include "platform/core/scene/Component.h"

#include <memory>
#include <string>

namespace quelt {

class Battleboard;
class ScrollerItem;

enum class CardTextureSize : int { Normal, Zoom };

// A card on the board: shows the record that it was given last.
class ViewCard : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Battleboard> battleboard;
    platform::Handle<platform::Object> cardObject;     // the face, which tilts as the card flies
    platform::Handle<platform::Object> CardActivator;  // turns with the card's position
    platform::Handle<platform::Object> cardInfoCanvas; // for what others put on the card
    platform::Handle<platform::Object> zoomButton;
    int quantity = 0; // copies, in lists of cards

    // No record: a face-down card of a deck.
    const QueltServerCore::CardData* Card() const;
    void SetCard(QueltServerCore::CardData card);
    void SetLocation(QueltServerCore::CardLocation location);
    void UpdateView();

    // What the player can do with it now; may be null.
    std::shared_ptr<QueltServerCore::ActionCard> ActionCard;

    // Queues the moves into and out of a fight, and the turn, that a newer record brings.
    void ApplyUIAnims(const QueltServerCore::CardData& newer);
    void SetCardRotation(const QueltServerCore::CardData& card);

    void HighlightOn(const std::string& glowTemplate);
    void HighlightOff();
    void SetZoomButtonaActive(bool active);
    void SetCardColor(platform::Color color);
    platform::Handle<ScrollerItem> GetScrollerItem() const;
    bool IsTheSame(const ViewCard& other) const;
    void DestroyWithDelay(double seconds);
};

} // namespace quelt
