#pragma once

#include "foundation/Errors.h"
#include "online/gloamdraft/core/GloamDraftMoveData.h"

#include <functional>
#include <optional>

// The rules of Gloam Drafts, in which two players build their decks from one pool of cards: each keeps one
// card of five and passes the rest on, keeps two of the four that come, and burns what is left. The game
// server has the same rules.
namespace quelt {

struct GloamDraftPlayer {
    using Ids = std::vector<std::string>;

    bool operator==(const GloamDraftPlayer&) const = default;

    GloamDraftPlayer SelectPassBurn(const Ids& picked, const Ids& passed, const Ids& burned) const;
    GloamDraftPlayer SetLastReceiveMove(Ids cards) const;

    Ids Deck, PassedCards, BurnedCards;
    // His hand; none before the first deal.
    std::optional<GloamDraftMoveData> LastReceiveMove;
};

struct GloamDraftGameState {
    bool operator==(const GloamDraftGameState&) const = default;

    // 1 or 2. Throws an InvalidOperationError for others.
    const GloamDraftPlayer& GetPlayerFromIdx(int index) const;

    // What has not been dealt yet, in the order in which it will be.
    std::vector<std::string> CardPool;
    GloamDraftPlayer Player1, Player2;
};

// Somebody has picked what he may not.
class GloamDraftMoveException : public zub::Error {
public:
    using Error::Error;
    const char* TypeName() const override { return "GloamDraftMoveException"; }
};

struct GloamDraftLogic {
    using Ids = std::vector<std::string>;
    // A random number from `min` to `max - 1`.
    using RangeFunction = std::function<int(int min, int max)>;

    // Shuffles the pool and deals the first hands. A draft of whole rounds needs ten cards for each.
    static GloamDraftGameState Start(Ids pool, const RangeFunction& r);
    static GloamDraftGameState DealNewCards(GloamDraftGameState state);
    // What follows when both have picked. Throws a GloamDraftMoveException when one of them may not pick
    // that.
    static GloamDraftGameState NextRound(const GloamDraftGameState& state, const GloamDraftMoveData& p1Send,
                                         const GloamDraftMoveData& p2Send);
    // Throws a GloamDraftMoveException unless this may be picked of that hand.
    static void CheckMove(const GloamDraftMoveData& send, const GloamDraftMoveData& receive);
    // How many cards are kept of a hand of this size; none when there is no such hand.
    static std::optional<int> GetSelectCardsCount(std::size_t handSize);
    // What is left of a hand when these are taken out, each id once.
    static Ids Rest(const Ids& hand, const Ids& taken);

    // From 1; one more than there are rounds when the draft has ended.
    static int GetRound(const GloamDraftGameState& state);
    static bool IsEnded(const GloamDraftGameState& state);

    static bool IsRecieve5(const GloamDraftMoveData& move);
    static bool IsRecieve4(const GloamDraftMoveData& move);
    static bool IsSend1(const GloamDraftMoveData& move);
    static bool IsSend2(const GloamDraftMoveData& move);
    static bool IsEndMove(const GloamDraftMoveData& move);

    static void Shuffle(Ids& cards, const RangeFunction& r);
};

} // namespace quelt
