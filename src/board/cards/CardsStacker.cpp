/*
 * Piles up equal tokens of a row and takes the piles apart again, as long as the StackCards
 * preference is on. ReStack and GetUnStackInScrollerAnim make StackCardAnim objects whose
 * callbacks, GetStacks and GetUnStacks, regroup the cards and tell the animation which card
 * belongs to which. UnStackIfPossible does its work without such an animation. ViewCardStacking
 * records a pile on both sides: the upper card holds the list of children, a child its master.
 * Lookups here go by the list of children, so a change to a pile has to keep that list right.
 */
#include "board/cards/CardsStacker.h"

#include "board/cards/BoardLog.h"
#include "board/cards/BoardTable.h"
#include "board/ViewCard.h"
#include "client/QueltPlayerPrefs.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/SeqAnim.h"
#include "uikit/cards/StackCardAnim.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/cards/ZubCardSystem.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

// Rows may hold so many cards before tokens are piled up.
struct Row {
    const char* Name;
    int Comfortable;
};
constexpr Row Rows[] = {{"Player.InPlay", 4}, {"Player.Combat", 3}, {"Opp.InPlay", 4}, {"Opp.Combat", 3}};

const zub::Member members[] = {Required(Field<&CardsStacker::table>("table"))};

Handle<ViewCard> viewOf(const Handle<Object>& card) {
    return card ? card->Get<ViewCard>() : nullptr;
}

Handle<ZubBaseScroller> zoneOf(const Object& card) {
    return card.Parent()->Get<ZubBaseScroller>();
}

// Puts the card at the end of the zone unless it is there already; a second entry would be counted
// twice by sizeOf.
void addTo(const Handle<ZubBaseScroller>& zone, const Handle<Object>& card) {
    ZubBaseScroller::ElementList cards = zone->elements();
    if (std::ranges::find(cards, card) != cards.end()) return;
    cards.push_back(card);
    zone->SetElements(std::move(cards));
}

// Counts the cards beneath others too, so that a row does not fall under its limit just because it
// has been piled up: two cards, one of them with three children, make 1 + 4 = 5.
int sizeOf(const Handle<ZubBaseScroller>& zone) {
    std::size_t size = 0;
    for (const Handle<Object>& card : zone->elements())
        if (const Handle<ViewCard> view = viewOf(card))
            size += 1 + view->cardStacking->GetStackChilds().size();
    return static_cast<int>(size);
}

} // namespace

const zub::MemberTable CardsStacker::Members{"CardsStacker", &Component::Members, members};

Handle<CardsStacker> CardsStacker::Instance() {
    static Handle<CardsStacker> instance;
    // An empty handle is not kept as the answer: the next call searches again.
    if (!instance) {
        const auto all = FindAll<CardsStacker>();
        instance = all.empty() ? nullptr : all.front();
    }
    return instance;
}

void CardsStacker::ReStack() {
    if (!QueltPlayerPrefs::StackCards.Value()) return;
    for (const Row& row : Rows) {
        const Scroller zone = table->Zone(row.Name);
        // With a limit of 4, four cards stay as they are and a fifth brings the piling up. The row
        // is measured now, but its piles are formed when the animation runs.
        if (sizeOf(zone) <= row.Comfortable) continue;
        table->cardSystem->animController.Add(std::make_shared<StackCardAnim>(
            zone,
            [self = Handle<CardsStacker>(this), zone](StackCardAnim& anim) { self->GetStacks(zone, anim); }));
    }
}

void CardsStacker::GetStacks(const Scroller& scroller, StackCardAnim& anim) {
    std::vector<std::pair<Handle<ViewCard>, CardObjects>> piles;
    CardObjects collected;
    // Cards that no longer match their pile join the row at its end meanwhile.
    for (std::size_t i = 0; i < scroller->elements().size(); ++i) {
        const CardObject card = scroller->elements()[i];
        const Handle<ViewCard> base = viewOf(card);
        // A card that an earlier pile has taken starts none of its own. In a row A, A, B, A the
        // first A collects the cards at 1 and 3, and only B starts another pile.
        if (!base || std::ranges::count(collected, card)) continue;
        CardObjects group = StackCards(scroller, i + 1, *base);
        collected.insert(collected.end(), group.begin(), group.end());
        piles.emplace_back(base, std::move(group));
    }
    // Bases with an empty group are entered too, which clears the counter of a card that has lost
    // its children.
    for (auto& [base, group] : piles) {
        anim.SetCard(base->Owner(), {});
        for (const CardObject& member : group) anim.SetCard(member, base->Owner());
        base->cardStacking->SetAsMaster(std::move(group));
    }
}

CardsStacker::CardObjects CardsStacker::StackCards(const Scroller& scroller, std::size_t startIndex,
                                                   ViewCard& base) {
    if (!base.Card() || !base.Card()->IsToken()) return {};
    CardObjects group = GetChilds(scroller, base);
    // A card can turn up both in the row and among the children of another; the pile takes it
    // once.
    const auto join = [&group](const CardObject& card) {
        if (!std::ranges::count(group, card)) group.push_back(card);
    };
    for (std::size_t i = startIndex; i < scroller->elements().size(); ++i) {
        const CardObject element = scroller->elements()[i];
        const Handle<ViewCard> card = viewOf(element);
        if (!card || !card->IsTheSame(base)) continue;
        join(element);
        for (const CardObject& child : GetChilds(scroller, *card)) join(child);
        // Its children have moved to the group by now. Cleared any earlier, the list would be
        // empty when GetChilds reads it.
        card->cardStacking->SetAsMaster({});
        card->cardStacking->SetAsChild(base.Owner());
    }
    return group;
}

// Those that still equal it. The others become cards of their own again.
CardsStacker::CardObjects CardsStacker::GetChilds(const Scroller& scroller, const ViewCard& base) {
    CardObjects equal;
    for (const CardObject& child : CardObjects(base.cardStacking->GetStackChilds())) {
        const Handle<ViewCard> card = viewOf(child);
        if (!card) continue;
        if (card->IsTheSame(base)) {
            equal.push_back(child);
            continue;
        }
        card->cardStacking->SetAsChild({});
        // The freed card joins the given scroller when it has the same parent as the base,
        // otherwise the zone where it lies itself. It stays in the base's list until the caller
        // sets a new one.
        addTo(child->Parent() == base.Owner().Parent() ? scroller : zoneOf(*child), child);
    }
    return equal;
}

AnimPtr CardsStacker::GetUnStackInScrollerAnim(const std::vector<Scroller>& scrollers) {
    if (!QueltPlayerPrefs::StackCards.Value()) return Animations::Parallel({});
    BoardLog().Log("[UnStackInScroller]");
    auto all = std::make_shared<SeqAnim>();
    for (const Scroller& zone : scrollers)
        all->Add(std::make_shared<StackCardAnim>(
            zone, [self = Handle<CardsStacker>(this), zone](StackCardAnim& anim) {
                self->GetUnStacks(zone, anim);
            }));
    return all;
}

void CardsStacker::GetUnStacks(const Scroller& scroller, StackCardAnim& anim) {
    // Walks a copy, since addTo can change the row during the loop.
    for (const CardObject& element : CardObjects(scroller->elements())) {
        const Handle<ViewCard> card = viewOf(element);
        if (!card) continue;
        anim.SetCard(element, {});
        for (const CardObject& child : CardObjects(card->cardStacking->GetStackChilds())) {
            if (!child) continue;
            addTo(zoneOf(*child), child);
            anim.SetCard(child, {});
            child->SetActive(true);
            viewOf(child)->cardStacking->SetAsChild({});
        }
        card->cardStacking->SetAsMaster({});
    }
}

void CardsStacker::UnStackIfPossible(const CardObject& object, bool withRefresh) {
    const Handle<ViewCard> card = viewOf(object);
    if (!card || !QueltPlayerPrefs::StackCards.Value()) return;
    // A card on top takes its whole pile apart; one that lies beneath, known by being inactive,
    // leaves the rest piled up.
    if (!card->cardStacking->GetStackChilds().empty()) UnStackCard(*card, withRefresh);
    if (!object->IsActiveSelf()) UnParentCard(*card, withRefresh);
}

void CardsStacker::UnStackCard(ViewCard& card, bool withRefresh) {
    // An active card is taken for the top of its own pile; for an inactive one the pile has to be
    // searched.
    const Handle<ViewCard> master =
        card.Owner().IsActiveSelf() ? Handle<ViewCard>(card) : GetMasterFor(card.Owner());
    if (!master || master->cardStacking->GetStackChilds().empty()) return;
    const Scroller zone = zoneOf(master->Owner());
    for (const CardObject& child : CardObjects(master->cardStacking->GetStackChilds())) {
        if (!child) continue;
        addTo(zone, child);
        child->SetActive(true);
        viewOf(child)->cardStacking->SetAsChild({});
    }
    master->cardStacking->SetAsMaster({});
    master->cardStacking->SetAsChild({});
    if (withRefresh) zone->Refresh();
}

// The others stay a pile, under the same card or, when that is the one to go, under the first of them.
void CardsStacker::UnParentCard(ViewCard& startCard, bool withRefresh) {
    // In a pile M with a, b and c, taking out b leaves M with a and c, shown as x3. If the active
    // M itself is to go, a becomes the master of b and c.
    Handle<ViewCard> master;
    if (!startCard.Owner().IsActiveSelf()) master = GetMasterFor(startCard.Owner());
    const Handle<ViewCard> pile = master ? master : Handle<ViewCard>(startCard);
    const Scroller zone = zoneOf(pile->Owner());
    CardObjects others;
    for (const CardObject& child : CardObjects(pile->cardStacking->GetStackChilds())) {
        if (!master)
            master = viewOf(child);
        else if (child != CardObject(startCard.Owner()))
            others.push_back(child);
    }
    // Neither a master nor a child was found, so there is no pile to change.
    if (!master) return;
    startCard.cardStacking->SetAsMaster({});
    startCard.cardStacking->SetAsChild({});
    startCard.Owner().SetActive(true);
    master->cardStacking->SetAsMaster(std::move(others));
    master->cardStacking->SetAsChild({});
    master->Owner().SetActive(true);
    // Matters when a child has taken over, since it need not be in the row yet. The card taken out
    // is made active but is not added to the row here.
    addTo(zone, master->Owner());
    if (withRefresh) zone->Refresh();
}

// Searches only the zone the card lies in, so the card's parent must be a scroller. Empty when no
// card there lists it as a child.
Handle<ViewCard> CardsStacker::GetMasterFor(const CardObject& card) const {
    for (const CardObject& element : zoneOf(*card)->elements()) {
        const Handle<ViewCard> master = viewOf(element);
        if (master && std::ranges::count(master->cardStacking->GetStackChilds(), card)) return master;
    }
    return {};
}

} // namespace quelt
