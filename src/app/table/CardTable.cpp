/*
 * Runs a card table as a chain of steps in the animation queue of the ZubCardSystem on the same
 * object. Dealing anew gathers the cards into the decks, shuffles them and deals hands; each is an
 * entry of its own that reads the zones when it runs. A dropped card goes on through the CardRoute
 * of its drop zone. Besides, one card at a time can be chosen: keys move that choice by position
 * and pass clicks to the card's FlexEventTrigger.
 */
#include "app/table/CardTable.h"

#include "app/table/CardRoute.h"
#include "app/table/TableCard.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Random.h"
#include "platform/ui/Focus.h"
#include "platform/ui/UserInterface.h"
#include "uikit/cards/MoveCardAnim.h"
#include "uikit/cards/StackCardAnim.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubInputMode.h"
#include "uikit/input/DragHandler.h"
#include "uikit/input/FlexEventTrigger.h"

#include <cmath>
#include <limits>
#include <map>

namespace quelt {

using namespace platform;
using zub::Field;
using Card = Handle<Object>;
using Cards = ZubBaseScroller::ElementList;

namespace {

// Seconds between one card and the next.
constexpr float GatherPace = 0.015f, DealPace = 0.08f;

const zub::Member sideMembers[] = {Field<&TableSide::Deck>("deck"), Field<&TableSide::Hand>("hand"),
                                   Field<&TableSide::Others>("others")};
const zub::Member members[] = {
    Field<&CardTable::Sides>("sides"),
    Field<&CardTable::HandSize>("handsize"),
    Required(Field<&CardTable::Playing>("playing")),
    Required(Field<&CardTable::Dragging>("dragging")),
    Operation<&CardTable::Deal>("Deal"),
    Operation<&CardTable::Stack>("Stack"),
    Operation<&CardTable::Drop>("Drop"),
    Operation<&CardTable::PutBack>("PutBack"),
    Operation<&CardTable::ChooseLeft>("ChooseLeft"),
    Operation<&CardTable::ChooseRight>("ChooseRight"),
    Operation<&CardTable::ChooseUp>("ChooseUp"),
    Operation<&CardTable::ChooseDown>("ChooseDown"),
    Operation<&CardTable::Play>("Play"),
    Operation<&CardTable::LookCloser>("LookCloser"),
};

void shuffle(Cards& cards) {
    // Swaps each place, from the last down, with a random one at or below it, so Range must leave
    // out its upper bound. The cast to int lets an empty list start at -1, and the loop doesn't
    // run.
    for (int last = static_cast<int>(cards.size()) - 1; last > 0; --last)
        std::swap(cards[last], cards[Random::Range(0, last + 1)]);
}

std::shared_ptr<MoveCardAnim> moveAnim(float pace,
                                       std::function<void(std::vector<MoveCardAnimItem>&)> choose) {
    auto anim = std::make_shared<MoveCardAnim>([choose = std::move(choose)](MoveCardAnim&) {
        std::vector<MoveCardAnimItem> moves;
        choose(moves);
        return moves;
    });
    anim->delay = pace;
    return anim;
}

// How far a card lies that way; nothing when it lies elsewhere.
float costOf(Vector2 way, Vector2 direction) {
    // The direction is a unit step along one axis. A card 2 ahead and 0.5 aside costs 2 + 2 * 0.5
    // = 3; one that is 1 ahead and 4 aside is ruled out, since 4 is not less than 1 * 4.
    const float ahead = way.x * direction.x + way.y * direction.y;
    const float aside = std::abs(way.x * direction.y) + std::abs(way.y * direction.x);
    return ahead > 0.05f && aside < ahead * 4 ? ahead + 2 * aside : std::numeric_limits<float>::infinity();
}

} // namespace

const zub::MemberTable TableSide::Members{"TableSide", nullptr, sideMembers};
const zub::MemberTable CardTable::Members{"CardTable", &Component::Members, members};

ZubCardSystem& CardTable::System() const {
    return Owner().Need<ZubCardSystem>();
}

void CardTable::OnStart() {
    System().SetInputMode(Playing);
    DealHands();
    System().RefreshInputMode();
}

void CardTable::OnFrame() {
    // Keys belong to the cards here, also after a click on a button.
    UserInterface::Current().Focus().Select({});
    // The card in the player's hand comes first.
    if (Dragging->lastDragTarget) return;
    const InputModeManager& modes = System().InputManager();
    if (modes.IsEmpty()) return;
    // The mode on top is matched by name to a child of this object; without such a child no keys
    // are handled.
    if (const Handle<Object> mode = Owner().Child(modes.PeekName())) mode->Need<ZubInputMode>().HandleKeys();
}

void CardTable::Deal() {
    // A second call is ignored until the last step queued below clears the flag, so two deals
    // can't mix in the queue.
    if (std::exchange(isDealing_, true)) return;
    Choose({});
    Gather();
    // Shuffling has to be a step of its own: the decks hold the gathered cards only after the
    // moves before it have run.
    System().animController.Add([self = Handle<CardTable>(this)] {
        for (const TableSide& side : self->Sides) {
            Cards cards = side.Deck->elements();
            shuffle(cards);
            side.Deck->ResetElements(cards);
        }
    });
    DealHands();
    System().RefreshInputMode();
    System().animController.Add([self = Handle<CardTable>(this)] { self->isDealing_ = false; });
}

void CardTable::Gather() {
    System().animController.Add(moveAnim(GatherPace, [sides = Sides](auto& moves) {
        for (const TableSide& side : sides) {
            const auto take = [&](const Handle<ZubBaseScroller>& zone) {
                // Cards under others come out again.
                for (const Card& card : zone->Owner().Children()) {
                    if (!card->Get<TableCard>()) continue;
                    card->SetActive(true);
                    card->Need<TableCard>().SetCount(1);
                    moves.emplace_back(card, side.Deck, -1).system = zone->Owner().InParents<ZubCardSystem>();
                }
            };
            take(side.Hand);
            for (const Handle<ZubBaseScroller>& zone : side.Others) take(zone);
        }
    }));
}

void CardTable::DealHands() {
    System().animController.Add(moveAnim(DealPace, [sides = Sides, count = HandSize](auto& moves) {
        for (int i = 1; i <= count; ++i) {
            for (const TableSide& side : sides) {
                const Cards& deck = side.Deck->elements();
                // The deck doesn't shrink while the list is filled, so i counts back from its end:
                // of seven cards, 1 and 2 mean the indices 6 and 5. A deck shorter than the hand
                // gives what it has.
                if (i > static_cast<int>(deck.size())) continue;
                moves.emplace_back(deck[deck.size() - i], side.Hand, -1).system =
                    side.Deck->Owner().template InParents<ZubCardSystem>();
            }
        }
    }));
}

void CardTable::Stack(Handle<ZubBaseScroller> zone) {
    System().animController.Add(std::make_shared<StackCardAnim>(zone, [zone](StackCardAnim& stack) {
        std::vector<Card> all;
        for (const Card& card : zone->Owner().Children())
            if (card->Get<TableCard>()) all.push_back(card);
        // Cards beneath others are still children of the zone but not among its elements. Five
        // children and three elements mean a stacked zone, and this call spreads it out again.
        const bool isStacked = all.size() > zone->elements().size();
        std::map<std::string, std::vector<Card>> alike;
        for (const Card& card : all) {
            std::vector<Card>& pile = alike[card->Need<TableCard>().CardId()];
            pile.push_back(card);
            // When stacking, the first card of an id gets no partner and later ones are given to
            // it: a, b, a puts the third with the first, whose count becomes 2.
            stack.SetCard(card, isStacked || pile.size() == 1 ? nullptr : pile.front());
            pile.front()->Need<TableCard>().SetCount(isStacked ? 1 : static_cast<int>(pile.size()));
        }
    }));
    System().RefreshInputMode();
}

void CardTable::Drop(Card card) {
    auto& route = Dragging->activeDropZone->Need<CardRoute>();
    if (card->Parent() == Handle<Object>(route.To->Owner())) return PutBack();
    route.Send(card);
    // What stays of a stack goes home.
    if (card->Need<TableCard>().Count() > 1) PutBack();
}

void CardTable::PutBack() {
    if (const Card card = Dragging->lastDragTarget) card->Parent()->Need<ZubBaseScroller>().Refresh();
}

void CardTable::Choose(Card card) {
    // The old ring goes first, so choosing the same card again leaves it chosen. An empty handle
    // just clears the choice, as Deal does.
    if (chosen_) chosen_->Need<TableCard>().SetChosen(false);
    chosen_ = card;
    if (chosen_) chosen_->Need<TableCard>().SetChosen(true);
}

void CardTable::ChooseTowards(Vector2 direction) {
    const Card hand = Sides.at(0).Hand->elements().empty() ? Card() : Sides[0].Hand->elements().front();
    // With nothing chosen, any direction takes the first card of the first side's hand, or none if
    // that hand is empty.
    if (!chosen_) return Choose(hand);
    const Vector3 from = chosen_->Place().Position();
    float lowest = std::numeric_limits<float>::infinity();
    Card next;
    for (const Card& card : System().AllGameObjects()) {
        const auto& trigger = card->Need<FlexEventTrigger>();
        if (card == chosen_ || !card->IsActive() || !trigger.eventsEnabled || trigger.triggers.empty())
            continue;
        const float cost = costOf((card->Place().Position() - from).Flat(), direction);
        if (cost > lowest) continue; // of cards at the same place the uppermost is meant
        // A card that costOf rules out costs infinity, which gets past the test above while lowest
        // is infinity too; it must not become next.
        if (cost < std::numeric_limits<float>::infinity()) next = card;
        lowest = cost;
    }
    if (next) Choose(next);
}

void CardTable::Play() {
    if (chosen_) chosen_->Need<FlexEventTrigger>().InvokeLeftClick();
}

void CardTable::LookCloser() {
    if (!chosen_) return;
    PointerRecord record;
    record.Pressed = chosen_;
    record.Button = PointerButton::Right;
    chosen_->Need<FlexEventTrigger>().OnPointerDown(record);
}

} // namespace quelt
