/*
 * Takes cards through three stages: waiting in moves, playing transitions in moving, and sliding
 * in scrollerMoves. Start notes the zones involved and their scroll times; each Tick then releases
 * at most one card, advances the transitions and, when a card has arrived, works out the slides of
 * all these zones anew. A card leaves its source when released but joins the destination only when
 * its transitions have ended. Start must come before the first Tick, which relies on those zones
 * and on the release time.
 */
#include "uikit/cards/MoveCardAnim.h"

#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "platform/core/scene/Object.h"
#include "uikit/anim/SeqAnim.h"
#include "uikit/anim/TransformAnim.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubScrollerTransition.h"

#include <algorithm>

using platform::Handle;
using platform::Object;

namespace quelt {

MoveCardAnimItem::MoveCardAnimItem(Handle<Object> card, Handle<ZubBaseScroller> destScroller, int destIdx)
    : card(card), destScroller(destScroller), destIdx(destIdx) {}

// The zone is read from the card's parent at each call, so the answer changes once the card has a
// new parent.
ZubBaseScroller& MoveCardAnimItem::srcScroller() const {
    Handle<Object> parent = card->Parent();
    if (!parent) throw zub::InvalidOperationError("No parent for " + card->Name());
    return parent->Need<ZubBaseScroller>();
}

void MoveCardAnim::AddMove(Handle<Object> card, Handle<ZubBaseScroller> dest, int idx,
                           Handle<ZubCardSystem> system) {
    if (!card) throw zub::ArgumentError("moveobject is null");
    AddMove(card, dest, idx, {}, system);
}

void MoveCardAnim::AddMove(Handle<Object> card, Handle<ZubBaseScroller> dest, int idx, AnimPtr preAnim) {
    moves.emplace_back(card, dest, idx).preAnimation = std::move(preAnim);
}

void MoveCardAnim::AddMove(Handle<Object> card, Handle<ZubBaseScroller> dest, int idx,
                           MoveCardAnimItem::Transitions transitions, Handle<ZubCardSystem> system) {
    MoveCardAnimItem& item = moves.emplace_back(card, dest, idx);
    item.transitions = std::move(transitions);
    item.system = system;
}

void MoveCardAnim::Start() {
    // The function's list replaces moves added earlier, unless it hands them back itself.
    if (mStartFunc) moves = mStartFunc(*this);
    // A card that has gone while this waited must not hold up the others.
    std::erase_if(moves, [](const MoveCardAnimItem& item) { return !item.card; });
    auto involve = [this](ZubBaseScroller& scroller) {
        // emplace reports success only for a zone not yet in the map, so a zone is listed once
        // however many cards share it.
        if (mScrollTimes.emplace(scroller, scroller.scrollTime).second) allScrollers.push_back(scroller);
    };
    for (const MoveCardAnimItem& item : moves) involve(*item.destScroller);
    for (const MoveCardAnimItem& item : moves) involve(item.srcScroller());
    // The first card is due right away; delay counts only from one release to the next.
    mNextMoveTime = AnimClock::Now();
}

void MoveCardAnim::Tick() {
    auto hasGone = [](const MoveCardAnimItem& item) { return !item.card; };
    // The others close the gap.
    if (std::erase_if(moves, hasGone) + std::erase_if(moving, hasGone) > 0) RebuildScrollerMoves();
    // One release per tick at most: even with delay 0, five cards need at least five ticks to set
    // out.
    if (!moves.empty() && AnimClock::IsReached(mNextMoveTime)) ReleaseNext();
    if (LetArrive()) {
        RebuildScrollerMoves();
        return;
    }
    for (const auto& [card, move] : scrollerMoves) move->Tick();
    // IsEnded waits for this list to become empty, so finished slides have to go.
    std::erase_if(scrollerMoves, [](const auto& entry) { return entry.second->IsEnded(); });
}

void MoveCardAnim::ReleaseNext() {
    MoveCardAnimItem item = std::move(moves.front());
    moves.erase(moves.begin());
    ZubBaseScroller& source = item.srcScroller();
    // The other cards of the source close the gap only when the slides are next rebuilt, not at
    // this moment.
    source.RemoveElement(item.card);

    item.transitionAnim = std::make_shared<SeqAnim>();
    for (const Handle<ZubScrollerTransition>& transition : item.transitions) Apply(item, *transition);
    if (item.preAnimation) item.transitionAnim->Add(item.preAnimation);
    if (item.system) {
        for (const Handle<ZubScrollerTransition>& transition : item.system->transitions) {
            if (!transition->IsApplicable(source, item.destScroller)) continue;
            Apply(item, *transition);
            // The first fitting transition marked endTransition is the last to play. If three fit
            // and the second is marked, the third is skipped.
            if (transition->endTransition) break;
        }
    }
    item.transitionAnim->Start();
    moving.push_back(std::move(item));
    mNextMoveTime = AnimClock::Now() + delay;
}

void MoveCardAnim::Apply(const MoveCardAnimItem& item, ZubScrollerTransition& transition) {
    transition.Apply(item.card, item.transitionAnim);
    // The time holds for the whole destination zone and stays for later arrivals, until another
    // transition sets a new one.
    if (transition.finalScrollTime > 0) mScrollTimes[item.destScroller] = transition.finalScrollTime;
}

// True when a card has entered its new zone.
bool MoveCardAnim::LetArrive() {
    std::size_t count = moving.size();
    // The predicate also does the work: it ticks each transition and drops the items that are
    // done.
    std::erase_if(moving, [](MoveCardAnimItem& item) {
        item.transitionAnim->Tick();
        if (!item.transitionAnim->IsEnded()) return false;
        item.transitionAnim->End();
        // A transition may have destroyed its card.
        if (!item.card) return true;
        item.destScroller->AddElement(item.card, item.destIdx);
        item.card->SetParent(item.destScroller->Owner());
        return true;
    });
    // An item dropped because its card was destroyed counts too, so the zones are laid out again
    // in that case as well.
    return moving.size() < count;
}

void MoveCardAnim::RebuildScrollerMoves() {
    scrollerMoves.clear();
    for (const Handle<ZubBaseScroller>& scroller : allScrollers) {
        // With a scroll time of 0.4 and a timeMultiplier of 1.5, a slide takes 0.6 seconds.
        float seconds = mScrollTimes[scroller] * timeMultiplier;
        // Destroyed cards go first, so that cards and slots are taken from the same list and match
        // by index.
        scroller->ForgetDestroyed();
        const ZubBaseScroller::ElementList cards = scroller->elements();
        const std::vector<TransformStruct> slots = scroller->GetLocs();
        for (std::size_t i = 0; i < cards.size(); ++i) {
            if (!cards[i]) continue;
            auto move = std::make_shared<TransformAnim>(cards[i], slots[i], seconds);
            move->Start();
            // A card already in place gets its one tick here and is not listed, so it does not
            // keep the animation from ending.
            if (move->IsAtDestination())
                move->Tick();
            else
                SlideTo(cards[i], std::move(move));
        }
    }
    // Waiting cards and those in transition get no slide, or two animations would pull at the same
    // card.
    std::erase_if(scrollerMoves, [this](const auto& entry) { return IsUnderWay(entry.first); });
}

// A card has at most one slide; a later one takes the place of the earlier.
void MoveCardAnim::SlideTo(Handle<Object> card, std::shared_ptr<TransformAnim> move) {
    auto known = std::find_if(scrollerMoves.begin(), scrollerMoves.end(),
                              [&card](const auto& entry) { return entry.first == card; });
    if (known != scrollerMoves.end())
        known->second = std::move(move);
    else
        scrollerMoves.emplace_back(card, std::move(move));
}

bool MoveCardAnim::IsUnderWay(const Handle<Object>& card) const {
    auto isIt = [&card](const MoveCardAnimItem& item) { return item.card == card; };
    return std::any_of(moves.begin(), moves.end(), isIt) || std::any_of(moving.begin(), moving.end(), isIt);
}

void MoveCardAnim::End() {
    for (const Handle<ZubBaseScroller>& scroller : allScrollers) scroller->PostRefresh();
}

void MoveCardAnim::CreateDebug(Object& debugObject) {
    // The number covers only cards not yet released, and those from a start function only after
    // Start.
    debugObject.SetName(zub::Format("MoveCardAnim {0} n={1}", Description, moves.size()));
}

} // namespace quelt
