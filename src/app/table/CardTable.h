#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace quelt {

class DragHandler;
class MoveCardAnim;
class ZubBaseScroller;
class ZubCardSystem;
class ZubInputMode;

// What belongs to one of the two players.
class TableSide : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubBaseScroller> Deck;
    platform::Handle<ZubBaseScroller> Hand;
    // Their cards go back into the deck when cards are dealt anew, too.
    std::vector<platform::Handle<ZubBaseScroller>> Others;
};

// A table to try cards on, without rules: deals, and lets the player choose cards by keys. Where cards can go
// is wired in the scene.
class CardTable : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<TableSide> Sides;
    int HandSize = 5;
    // What the player can do once the first cards are dealt.
    platform::Handle<ZubInputMode> Playing;
    // Of the cards that can be dragged. Its drop zones are objects with a CardRoute.
    platform::Handle<DragHandler> Dragging;

    // Shuffles all cards of both players and gives them new hands.
    void Deal();
    // Cards with the same face lie on top of each other, or side by side again.
    void Stack(platform::Handle<ZubBaseScroller> zone);

    // Where the dragged card goes when it is let go.
    void Drop(platform::Handle<platform::Object> card);
    void PutBack();

    // Moves the choice to the next card that way.
    void ChooseLeft() { ChooseTowards({-1, 0}); }
    void ChooseRight() { ChooseTowards({1, 0}); }
    void ChooseUp() { ChooseTowards({0, 1}); }
    void ChooseDown() { ChooseTowards({0, -1}); }
    // As if the chosen card were clicked.
    void Play();
    void LookCloser();
    platform::Handle<platform::Object> Chosen() const { return chosen_; }

protected:
    void OnStart() override;
    // Lets the input mode on top answer to keys.
    void OnFrame() override;

private:
    ZubCardSystem& System() const;
    void Gather();
    void DealHands();
    void ChooseTowards(platform::Vector2 direction);
    void Choose(platform::Handle<platform::Object> card);

    platform::Handle<platform::Object> chosen_;
    bool isDealing_ = false;
};

} // namespace quelt
