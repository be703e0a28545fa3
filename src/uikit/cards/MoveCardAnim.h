#pragma once

#include "platform/core/scene/Handle.h"
#include "uikit/anim/IZubAnim.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace quelt {

class SeqAnim;
class TransformAnim;
class ZubBaseScroller;
class ZubCardSystem;
class ZubScrollerTransition;

// One card of a MoveCardAnim.
class MoveCardAnimItem {
public:
    using Transitions = std::vector<platform::Handle<ZubScrollerTransition>>;

    MoveCardAnimItem(platform::Handle<platform::Object> card, platform::Handle<ZubBaseScroller> destScroller,
                     int destIdx);

    platform::Handle<platform::Object> card;
    platform::Handle<ZubBaseScroller> destScroller;
    // -1 means last.
    int destIdx = -1;
    // Its transitions that fit are played last; may be missing.
    platform::Handle<ZubCardSystem> system;
    // Played first, whether they fit or not.
    Transitions transitions;
    // Played between the two.
    AnimPtr preAnimation;

    // The zone that it lies in. Throws when the card lies nowhere.
    ZubBaseScroller& srcScroller() const;

private:
    friend class MoveCardAnim;

    std::shared_ptr<SeqAnim> transitionAnim;
};

// Moves cards from their zones into others, one after the other. Each card first plays its transitions, then
// enters its new zone, and all cards of the zones involved slide to their new slots.
//
//     auto move = std::make_shared<MoveCardAnim>();
//     move->delay = 0.07f;
//     for (const auto& card : drawn) move->AddMove(card, hand, -1, cardSystem);
//     helper.Add(move);
class MoveCardAnim : public IZubAnim {
public:
    using StartFunction = std::function<std::vector<MoveCardAnimItem>(MoveCardAnim&)>;

    MoveCardAnim() = default;
    // The function tells the moves when the animation starts.
    explicit MoveCardAnim(StartFunction start) : mStartFunc(std::move(start)) {}

    // Stretches the slides to the slots.
    float timeMultiplier = 1;
    // Seconds between one card and the next.
    float delay = 0;
    std::string Description;

    void AddMove(platform::Handle<platform::Object> card, platform::Handle<ZubBaseScroller> dest,
                 int idx = -1, std::nullptr_t = nullptr) {
        AddMove(card, dest, idx, AnimPtr());
    }
    void AddMove(platform::Handle<platform::Object> card, platform::Handle<ZubBaseScroller> dest, int idx,
                 platform::Handle<ZubCardSystem> system);
    void AddMove(platform::Handle<platform::Object> card, platform::Handle<ZubBaseScroller> dest, int idx,
                 AnimPtr preAnim);
    void AddMove(platform::Handle<platform::Object> card, platform::Handle<ZubBaseScroller> dest, int idx,
                 MoveCardAnimItem::Transitions transitions, platform::Handle<ZubCardSystem> system);

    void Start() override;
    void Tick() override;
    bool IsEnded() override { return moves.empty() && moving.empty() && scrollerMoves.empty(); }
    void End() override;
    void CreateDebug(platform::Object& debugObject) override;

private:
    void ReleaseNext();
    void Apply(const MoveCardAnimItem& item, ZubScrollerTransition& transition);
    bool LetArrive();
    void RebuildScrollerMoves();
    void SlideTo(platform::Handle<platform::Object> card, std::shared_ptr<TransformAnim> move);
    bool IsUnderWay(const platform::Handle<platform::Object>& card) const;

    double mNextMoveTime = 0;
    // Not yet released, and playing their transitions.
    std::vector<MoveCardAnimItem> moves;
    std::vector<MoveCardAnimItem> moving;
    std::vector<platform::Handle<ZubBaseScroller>> allScrollers;
    std::map<platform::Handle<ZubBaseScroller>, float> mScrollTimes;
    // The slides to the slots, by card.
    std::vector<std::pair<platform::Handle<platform::Object>, std::shared_ptr<TransformAnim>>> scrollerMoves;
    StartFunction mStartFunc;
};

} // namespace quelt
