#pragma once

#include "foundation/ValueTypes.h"
#include "platform/core/scene/Handle.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace quelt {

struct BbUiAllScreen;
struct BbUiAnimation;

enum class PlayerIdx : int { Local, Opp };

// The places of cards.
enum class BbScroller : int {
    // Where new cards wait.
    Null,
    LocalHand,
    LocalDeck,
    LocalDiscard,
    LocalInPlay,
    LocalAttack,
    OppHand,
    OppDeck,
    OppDiscard,
    OppInPlay,
    OppAttack,
    LocalCast,
    OppCast,
    // Where tokens go when they break.
    DestroyToken,
    StartToken,
    // Where a card of the opponent is shown before it takes effect.
    LoyaltyCast
};

// How cards reach their new place.
enum class CardMoveTransition : int {
    OppBanishTransition,
    LocalBanishTransition,
    BreakChampionTransition,
    DieTokenTransition,
    PlayChampionTransition,
    CastTransition,
    DrawTransition,
    AddTokenTransition,
    AttackTransition,
    BlockTransition,
    DiscardTransition
};

// For scene files.
zub::EnumNames NamesOf(BbScroller);
zub::EnumNames NamesOf(CardMoveTransition);

// A card of a board that knows no rules.
class IBbCard {
public:
    virtual ~IBbCard() = default;

    virtual BbScroller Scroller() const = 0;
    // The id of the card, and the name of its picture. Those of tokens end in "_token".
    virtual const std::string& StringId() const = 0;
    // Tells it from others with the same id.
    virtual const std::string& ViewId() const = 0;
};

using BbCardRef = platform::Handle<IBbCard>;
using BbCards = std::vector<BbCardRef>;

// What a place holds from now on, in order. The last card is the top one.
struct RefreshScrollerData {
    BbScroller Scroller = BbScroller::Null;
    BbCards CardsInScroller;
    std::optional<CardMoveTransition> Transition = {};
};

struct InitPlayer {
    std::string PlayMat;
    std::string Avatar;
    std::string Name;
    int Health = 0;
    int Gold = 0;
};

struct InitBattleboard {
    InitPlayer LocalPlayer;
    InitPlayer OppPlayer;
    PlayerIdx CurrentTurn = PlayerIdx::Local;
    std::vector<RefreshScrollerData> InitScrollers;
};

// A board that shows what it is told, and tells what the player touches. It decides nothing.
//
// What is seen waits for its turn in one queue. Callbacks may come before the call returns that they were
// given to: when the queue is idle.
class IBbView {
public:
    using Action = std::function<void()>;

    virtual ~IBbView() = default;

    // Once, before anything else is shown. At once, without animation.
    virtual void Init(const InitBattleboard& start) = 0;
    // New cards lie nowhere until a refresh lists them.
    virtual BbCardRef CreateEvent(const std::string& texture) = 0;
    virtual BbCardRef CreateChampion(const std::string& texture, int offense, int defense) = 0;
    // For a look at it; not among AllCards.
    virtual BbCardRef CloneCard(BbCardRef card) = 0;
    virtual BbCards GetCards(BbScroller scroller) const = 0;
    virtual const BbCards& AllCards() const = 0;
    // Cards know their new place at once. The places know their cards when the queue gets there.
    virtual void Animate(const BbUiAnimation& animation) = 0;
    // Calls back when nothing moves any more.
    virtual void WaitForAnimation(Action callback) = 0;
    virtual void WaitForSeconds(float timeToWait, Action callback) = 0;
    // What the player sees and can do, once all has been seen that came before.
    virtual void SetScreen(const BbUiAllScreen& screen) = 0;
    // Takes away the marks on cards that last one step, and what a click on the message does.
    virtual void ClearOfPreviousStep() = 0;
};

} // namespace quelt
