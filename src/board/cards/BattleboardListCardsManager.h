#pragma once

#include "platform/core/scene/Component.h"

#include <functional>
#include <optional>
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
    // Puts the cards there when the list opens. None where they lie already.
    std::function<void()> Fill = {};
};

// Shows the cards of a zone in a grid over the board. Its object is the list that is seen. No list opens
// while cards are on their way: it waits until they have arrived. Closing waits for its turn in the animation
// queue.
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
    // In place of the list that is open, or that still waits. With a second list there are two tabs; the last
    // argument tells which one is open.
    void ShowCards(const CardList& main, const CardList& additional = {}, bool additionalActive = false);
    // Also one that still waits: it does not open any more.
    void Close();

protected:
    void OnDisabled() override;

private:
    struct Tabs {
        CardList Main, Additional;
        bool AdditionalActive;
        const CardList& Active() const { return Additional.Cards && AdditionalActive ? Additional : Main; }
    };

    void OpenWanted();
    void ShowList();
    void CloseNow();
    void ScrollBy(int rows);
    void InvokeScrollerChanged();

    std::optional<Tabs> wanted_; // until cards have arrived
    bool opened_ = false;
    Zone listedScroller_;
};

} // namespace quelt
