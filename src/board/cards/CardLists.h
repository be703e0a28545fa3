#pragma once

#include "board/ui/ICardLists.h"
#include "engine/CardData.h"
#include "platform/core/scene/Component.h"

#include <string>
#include <vector>

namespace quelt {

class Battleboard;
class ViewCard;
class ZubBaseScroller;

// Which cards the lists over the board show. Cards that have to stay where they are come as copies.
class CardLists : public platform::Component, public ICardLists {
public:
    using CardObject = platform::Handle<platform::Object>;
    using Zone = platform::Handle<ZubBaseScroller>;
    using CardDatas = std::vector<QueltServerCore::CardData>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Battleboard> battleboard;
    Zone copyScroller, deckScroller;

    bool ZoomCardsList(const CardObject& card, bool copyCards) override;
    void CloseCardsList() override;
    void ShowDeckCards() override;
    void ShowOppBanishedCards() override;

private:
    // One entry of the list of the deck, and how many of its cards the whole deck has.
    struct DeckEntry {
        platform::Handle<ViewCard> Card;
        int Count;
    };

    platform::Handle<ViewCard> MakeCopy(const QueltServerCore::CardData& card, const Zone& zone) const;
    void CopyPile(const ZubBaseScroller& pile);
    Zone FillCopyScroller(const CardDatas& cards);
    Zone FillDeckScroller();
    void OpenDeckList();
    zub::Routine MakeDeckEntries();

    std::vector<DeckEntry> deckScrollerCards_;
};

} // namespace quelt
