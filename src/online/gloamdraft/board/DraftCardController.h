#pragma once

#include "cards/CardDatabaseV2.h"
#include "online/gloamdraft/board/DraftViewCard.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/input/InputModes.h"

namespace quelt {

class DraftDeckRow;
class ZubSound;
struct GloamDraftMoveData;

// The cards on the table of a draft, in six piles, and how they move between them. Nobody here learns what
// the opponent takes: his side is acted out with cards that lie on their faces.
class DraftCardController : public platform::Component {
public:
    using Cards = std::vector<platform::Handle<DraftViewCard>>;
    using Ids = std::vector<std::string>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubBaseScroller> myHand, oppHand, oppDeck;
    platform::Handle<DraftDeckRow> myDeck;
    // What the player has passed waits there until the opponent takes it up.
    platform::Handle<ZubBaseScroller> passScroller;
    platform::Handle<ZubBaseScroller> burnScroller;
    platform::Handle<platform::Object> cardPrefab;
    // Where new cards come from.
    platform::Handle<platform::Object> source;
    // What is seen where a card burns.
    platform::Handle<platform::Object> flames;
    platform::Handle<ZubSound> dealtSound, takenSound, burnedSound;
    // How long cards are on their way.
    float BaseAnimationTime = 0.5f;

    void SetFaceLoader(FaceLoader loader) { loader_ = std::move(loader); }
    // A card of the own deck is pointed at, or no longer; and one is clicked.
    std::function<void(const DraftViewCard&, bool isPointedAt)> OnDeckCardPointedAt;
    std::function<void(const DraftViewCard&)> OnDeckCardClick;

    Cards PlayerCards() const { return CardsOf(*myHand); }
    Ids DeckIds() const;

    // What is seen of a move. The queue waits for cards that the player gets; when he gives some away it goes
    // on at once, so that the next ones can meet them.
    AnimPtr Animate(const GloamDraftMoveData& move);
    // Adds what is missing: when a draft goes on, nobody has seen its first cards.
    void ShowDeck(const Ids& ids);
    // Cards cannot be used; those of the own deck can still be looked at.
    InputModePtr NullInput();
    platform::Object& CreateCard(const std::string& id);
    // Both decks hold so many cards without a face, at once. Nothing uses it today.
    void CreateDecks(int count);

private:
    using Elements = ZubBaseScroller::ElementList;

    static Cards CardsOf(const ZubBaseScroller& pile);
    void DealNewHands(const Ids& ids);
    void SwapHands(const Ids& ids);
    void PassRest(const Ids& taken);
    void BurnRest(const Ids& taken);

    Elements MakeCards(const Ids& ids);
    // The cards change their zone at once, and move there with the next flight.
    void Put(ZubBaseScroller& pile, const Elements& cards);
    // The cards that lay there are gone for good.
    void PutAway(ZubBaseScroller& pile, const Elements& cards);
    // Takes the cards of these ids out of the hand, into the deck; the others stay there.
    void Take(const Ids& ids);
    void PrepareDeck();
    void Burn(DraftViewCard& card) const;
    // Moves all cards to where they belong, from wherever they are now.
    void Fly();
    zub::Routine Play(AnimPtr anim);

    FaceLoader loader_;
    std::optional<QueltServerCore::CardDatabaseV2> cards_;
    zub::RoutineHandle flight_;
};

} // namespace quelt
