#pragma once

#include "platform/core/scene/Component.h"

#include <string>
#include <vector>

namespace quelt {

class Battleboard;
class BattleboardUIController;
class CardsListPopup;
class GridScroller;
class ZubBaseScroller;

// The cards of a zone, and what the list of them is called.
struct CardList {
    platform::Handle<ZubBaseScroller> Cards;
    std::string Title;
};

// Shows the cards of a zone in a grid over the board. Its object is the list that is seen. Opening and
// closing wait for their turn in the animation queue, so that no list opens while cards are on their way.
class BattleboardListCardsManager : public platform::Component {
public:
    using Zone = platform::Handle<ZubBaseScroller>;
    using CardObjects = std::vector<platform::Handle<platform::Object>>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Battleboard> battleboard;
    platform::Handle<BattleboardUIController> uiController;
    platform::Handle<CardsListPopup> cardsListPopup;
    platform::Handle<GridScroller> gridScroller;

    // With the cards of the list that cannot be seen now.
    platform::Event<const CardObjects&> OnScrollerChanged;

    bool IsOpened() const { return opened_; }
    // With a second list there are two tabs; the last argument tells which one is open.
    void ShowCards(const CardList& main, const CardList& additional = {}, bool additionalActive = false);
    void Close();

protected:
    void OnDisabled() override;

private:
    void OpenList(const CardList& list);
    void ShowList();
    void CloseNow();
    void ScrollBy(int rows);
    void InvokeScrollerChanged();

    bool opened_ = false;
    Zone listedScroller_;
};

} // namespace quelt
