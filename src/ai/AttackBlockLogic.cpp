/*
 * Plans combat by trying single decisions one after the other: whether a champion attacks, whether
 * one blocks, and whether one that is hit takes damage. Attack passes the board to Block once its
 * champions are decided, Block passes it to fight, and fight deals the damage of both sides and
 * may start another Attack while depth is left. Marks in each champion's state record what is
 * already decided, and each choice works on its own copy of the board. Ratings are from the view
 * of the side that chooses, so a plan is rated anew before another side compares it.
 */
#include "ai/AttackBlockLogic.h"

#include "engine/CardData.h"
#include "foundation/Format.h"

#include <algorithm>
#include <optional>

namespace QueltServerCore::AttackBlockLogic {

namespace {

using Champions = std::vector<ABChampion>;
using Moves = std::vector<Move>;

// The defense given to Unbreakable champions. They still collect damage, but the usual comparison
// with defense does not break them until it reaches this number.
constexpr int unbreakable = 1000;

// The old entry is found by comparing it with the changed one. This works only while equality
// ignores the state, which is what differs between them.
void replace(Champions& champions, const ABChampion& changed) {
    std::ranges::replace(champions, changed, changed);
}

BoardState marked(BoardState board, bool mine, ABChampion champion,
                  std::initializer_list<bool CardState::*> marks) {
    for (const auto mark : marks) champion.state.*mark = true;
    replace(board.side(mine).champions, champion);
    return board;
}

// Being spent takes effect at once and keeps a champion from receiving more in this combat. It
// still deals its own damage, since hitsOn looks only at who attacks or blocks.
void addDamage(ABChampion& champion, int damage) {
    champion.state.damage += damage;
    champion.state.spent = champion.state.damage >= champion.defense;
}

// Closes a combat. Clearing the ignored mark lets champions that were passed over be considered
// again in a later attack, while expended and flipped stay set.
void resolveDamage(Champions& champions) {
    for (ABChampion& champion : champions) {
        CardState& state = champion.state;
        state.attacking = state.blocking = state.ignored = false;
        state.broken = state.damage >= champion.defense;
    }
}

// Who can still take the damage of one side of a combat, and how much is left of it.
struct Hits {
    Champions receivers;
    int damage = 0;
};

class Planner {
public:
    explicit Planner(const Evaluation& evaluate) : evaluate_(evaluate) {}

    Plan Attack(const BoardState& board, int depth, const Moves& moves, bool mine) const {
        // The plan to stop here with the attacks declared so far. The choices below replace it
        // only when they are strictly better.
        Plan best = rated({board, {{moves}}}, mine);
        const Champions& champions = board.side(mine).champions;
        // The ignored mark is what takes a passed-over champion out of this search; without it,
        // the recursion would find the same one forever.
        const auto next = std::ranges::find_if(champions, [](const ABChampion& champion) {
            return champion.state.canAttack() && !champion.state.ignored;
        });
        // Everyone is decided. At depth 1 the declared attacks are rated as they stand; from 2 on,
        // the other side answers with one level less. That answer comes back rated for the
        // blocker, hence the new rating.
        if (next == champions.end())
            return champions.empty() || depth <= 1
                       ? best
                       : rated(concat(std::move(best), Block(board, depth - 1, !mine)), mine);
        Moves declared = moves;
        declared.push_back({mine, *next});
        const BoardState with = marked(board, mine, *next, {&CardState::attacking, &CardState::expended}),
                         without = marked(board, mine, *next, {&CardState::ignored});
        for (Plan plan : {Attack(with, depth, declared, mine), Attack(without, depth, moves, mine)})
            if (plan = rated(std::move(plan), mine); plan.resultHeuristic > best.resultHeuristic)
                best = std::move(plan);
        return best;
    }

    Plan Block(const BoardState& board, int depth, bool mine) const {
        const Champions& champions = board.side(mine).champions;
        const auto next = std::ranges::find_if(champions, [](const ABChampion& champion) {
            return champion.state.canBlock() && !champion.state.ignored;
        });
        if (next == champions.end()) return fight(board, depth, mine);
        const BoardState with = marked(board, mine, *next, {&CardState::blocking, &CardState::flipped}),
                         without = marked(board, mine, *next, {&CardState::ignored});
        Plan block = rated(Block(with, depth, mine), mine), pass = rated(Block(without, depth, mine), mine);
        // On a tie the champion blocks.
        return pass.resultHeuristic > block.resultHeuristic ? pass : block;
    }

private:
    // Only a reference, so the evaluation must outlive the planner. Here each planner lives within
    // a single call.
    const Evaluation& evaluate_;

    // Turns the sign so that both sides can look for the highest number: a board that evaluates to
    // 3 is 3 for me and -3 for the opponent.
    Plan rated(Plan plan, bool forMe) const {
        plan.resultHeuristic = (forMe ? 1.0f : -1.0f) * evaluate_(plan.resultState);
        return plan;
    }

    // The final state and the rating are those of the later plan; only the turns of the earlier
    // one are put in front.
    static Plan concat(Plan first, Plan next) {
        next.turns.insert(next.turns.begin(), first.turns.begin(), first.turns.end());
        return next;
    }

    // The attackers deal their damage, then the blockers. `mine` tells who blocks.
    Plan fight(const BoardState& board, int depth, bool mine) const {
        Plan first = deal(board, hitsOn(board, mine, true), depth, {}, mine, true);
        // The second half starts from the board that the first left, so damage to the blockers is
        // already on it. Blockers that are spent by now still strike back.
        Plan plan = deal(first.resultState, hitsOn(first.resultState, mine, false), depth, {}, mine, false);
        if (!plan.turns.empty() && !first.turns.empty()) {
            const Moves& before = first.turns.front().moves;
            plan.turns.front().moves.insert(plan.turns.front().moves.begin(), before.begin(), before.end());
        }
        return rated(std::move(plan), mine);
    }

    static Hits hitsOn(const BoardState& board, bool mine, bool onBlockers) {
        Hits hits;
        const Champions &attackers = board.side(!mine).champions, &blockers = board.side(mine).champions;
        const auto attacking = &CardState::attacking, blocking = &CardState::blocking;
        for (const ABChampion& dealer : onBlockers ? attackers : blockers)
            if (dealer.state.*(onBlockers ? attacking : blocking)) hits.damage += dealer.offense;
        for (const ABChampion& receiver : onBlockers ? blockers : attackers)
            if (receiver.state.*(onBlockers ? blocking : attacking)) hits.receivers.push_back(receiver);
        return hits;
    }

    // Whoever deals the damage chooses for each receiver whether it takes what breaks it, or nothing.
    Plan deal(const BoardState& board, Hits hits, int depth, const Moves& moves, bool mine,
              bool onBlockers) const {
        std::erase_if(hits.receivers, [](const ABChampion& champion) { return champion.state.spent; });
        // The dealer chooses, and it is always the side opposite the receiver. When my champions
        // block and are being hit, the opponent rates the plans.
        const bool forMe = onBlockers != mine, receiverIsMine = onBlockers == mine;
        // The plan to stop with what has been dealt so far. At the start there is none, as nothing
        // has been dealt yet.
        std::optional<Plan> current;
        if (!moves.empty()) current = rated({board, {{moves}}}, forMe);
        if (hits.receivers.empty() || hits.damage == 0) {
            Plan end = current.value_or(Plan{board});
            // Damage that no champion took comes off the life total. An unblocked attack has no
            // receivers and lands here whole.
            end.resultState.side(receiverIsMine).lifeTotal -= hits.damage;
            if (onBlockers) return rated(std::move(end), forMe);
            if (hits.damage == 0)
                for (bool side : {true, false}) resolveDamage(end.resultState.side(side).champions);
            if (depth < 2) return rated(std::move(end), mine);
            // Copied first, because the next statement moves the plan away and the order in which
            // its arguments are evaluated is not fixed.
            const BoardState after = end.resultState;
            return rated(concat(std::move(end), Attack(after, depth - 1, {}, !mine)), mine);
        }

        const bool isLast = hits.receivers.size() == 1;
        // A copy, since the erase below would otherwise compare with an element of the very list
        // it is shifting.
        const ABChampion receiver = hits.receivers.front();
        // The last receiver takes all that is left, others at most their defense: 7 damage on
        // defenses 3 and 2 becomes 3 and 4. Each step thus uses up the damage or spends the
        // receiver, so the recursion ends.
        const int damage = isLast ? hits.damage : std::min(hits.damage, receiver.defense);
        Hits rest = hits;
        addDamage(rest.receivers.front(), damage);
        rest.damage -= damage;
        BoardState after = board;
        replace(after.side(receiverIsMine).champions, rest.receivers.front());
        Moves dealt = moves;
        dealt.push_back({receiverIsMine, receiver, damage});
        Plan best = deal(after, std::move(rest), depth, dealt, mine, onBlockers);
        if (current && best.resultHeuristic <= current->resultHeuristic) best = std::move(*current);
        // The last receiver is not spared in a branch of its own; stopping before it was already
        // compared as the current plan, if there is one.
        if (isLast) return best;
        std::erase(hits.receivers, receiver);
        Plan spared = deal(board, std::move(hits), depth, moves, mine, onBlockers);
        return spared.resultHeuristic > best.resultHeuristic ? spared : best;
    }
};

// Life counts by its square, so 20 is worth 20 but 10 only 5. A lost champion counts double
// against its side: life 20 with champions worth 5 and 4, the second broken, gives 20 + 5 - 8 =
// 17. Without life, the champions' sum changes sign and 1000 comes off.
float valueOf(const BoardSide& side) {
    float champions = 0;
    for (const ABChampion& champion : side.champions)
        champions += champion.value * (champion.state.broken || champion.state.spent ? -2.0f : 1.0f) *
                     static_cast<float>(champion.quantity);
    const auto life = static_cast<float>(std::max(side.lifeTotal, 0));
    return 0.05f * life * life + (side.lifeTotal > 0 ? champions : -champions - 1000);
}

std::string textOf(const BoardSide& side) {
    std::string text = zub::Format("    Life Total: {0}\n    Champions:\n", side.lifeTotal);
    for (const ABChampion& champion : side.champions) text += "      " + champion.ToString() + "\n";
    return text;
}

} // namespace

// The value uses the card's own defense, so Unbreakable does not inflate it. A card that costs 3,
// with offense 2, defense 4 and 1 damage, is worth 8.
ABChampion::ABChampion(const CardData& card)
    : id(card.Id), name(card.Name.Text()), offense(card.Offense),
      defense(card.Is(PropertyId::Unbreakable) ? unbreakable : card.Defense),
      value(static_cast<float>(card.GoldCost + card.Defense + card.Offense - card.Damage)) {
    state.damage = card.Damage;
}

float Evaluate(const BoardState& board) {
    return valueOf(board.mySide) - valueOf(board.theirSide);
}

Plan Attack(const BoardState& start, int depth, bool myTurn, const Evaluation& evaluate) {
    return Planner(evaluate).Attack(start, depth, {}, myTurn);
}

Plan Block(const BoardState& start, int depth, bool myTurn, const Evaluation& evaluate) {
    // Here myTurn tells whether my side is the one that blocks. The fight takes place even at
    // depth 1.
    return Planner(evaluate).Block(start, depth, myTurn);
}

// --- Texts for logs ---

std::string ABChampion::ToString() const {
    return zub::Format("{0}{1} ({2}/{3})", state.broken || state.spent ? "[Broken] " : "", name, offense,
                       defense);
}

std::string BoardState::ToString() const {
    return "Board State:\n  My Side:\n" + textOf(mySide) + "  Their Side:\n" + textOf(theirSide);
}

std::string Move::ToString() const {
    if (isAttack())
        return zub::Format("      {0} with {1}.", myCard ? "Attack" : "Opponent attacks",
                           champion.ToString());
    // The move holds the champion as it was before this hit, so the damage is added to see whether
    // it breaks.
    const bool breaks = champion.state.damage + damage >= champion.defense;
    return zub::Format("      {0}{1} receives {2} damage.{3}", myCard ? "" : "Opponent's ",
                       champion.ToString(), damage, breaks ? " It breaks." : "");
}

std::string Plan::ToString() const {
    std::string text = zub::Format("Plan:\n  Calculated Result: {0}\n  Turns:\n", resultHeuristic);
    for (const Turn& turn : turns) {
        text += "    Moves:\n";
        for (const Move& move : turn.moves) text += move.ToString() + "\n";
    }
    return text + "\nFinal " + resultState.ToString();
}

} // namespace QueltServerCore::AttackBlockLogic
