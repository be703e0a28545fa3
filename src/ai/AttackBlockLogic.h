#pragma once

#include <functional>
#include <string>
#include <vector>

namespace QueltServerCore {
struct CardData;
}

// Plans the combats of a turn on a board that is reduced to lives and champions. It tries every attack, every
// block and every way to deal the damage, so keep boards small: five champions a side are many.
namespace QueltServerCore::AttackBlockLogic {

// What combat has done to a champion.
struct CardState {
    bool attacking = false, blocking = false, expended = false, flipped = false, broken = false;
    bool ignored = false; // stays out of the attack or block that is being planned
    bool spent = false;   // has taken enough damage to break
    int damage = 0;

    bool canAttack() const { return !attacking && !expended && !broken; }
    bool canBlock() const { return !blocking && !expended && !flipped && !broken; }
};

// The same champion has the same id and name.
struct ABChampion {
    ABChampion() = default;
    explicit ABChampion(const CardData& card);

    int id = 0;
    std::string name;
    int offense = 0, defense = 0;
    int quantity = 1; // how many like this one
    float value = 0;
    CardState state;

    std::string ToString() const;
    friend bool operator==(const ABChampion& a, const ABChampion& b) {
        return a.id == b.id && a.name == b.name;
    }
};

struct BoardSide {
    int lifeTotal = 0;
    std::vector<ABChampion> champions; // those that come first are tried first
};

struct BoardState {
    BoardSide mySide, theirSide;

    BoardSide& side(bool mine) { return mine ? mySide : theirSide; }
    const BoardSide& side(bool mine) const { return mine ? mySide : theirSide; }
    std::string ToString() const;
};

// An attacker that is declared, or damage that is dealt to a champion.
struct Move {
    static constexpr int Declared = -1;

    bool myCard;
    ABChampion champion; // as it was before
    int damage = Declared;

    bool isAttack() const { return damage == Declared; }
    std::string ToString() const;
};

struct Turn {
    std::vector<Move> moves;
};

struct Plan {
    BoardState resultState;
    std::vector<Turn> turns;
    float resultHeuristic = 0; // for the side that acts first

    std::string ToString() const;
};

// What a board is worth to my side.
using Evaluation = std::function<float(const BoardState&)>;
float Evaluate(const BoardState& board);

// The best attack of my side, or of the other one. The depth counts phases: with 1 nobody fights, with 2 the
// other side blocks, with more the attack goes on afterwards.
Plan Attack(const BoardState& start, int depth, bool myTurn, const Evaluation& evaluate = Evaluate);
// The best block against the champions that are marked as attacking. The plan tells who takes which damage.
Plan Block(const BoardState& start, int depth, bool myTurn, const Evaluation& evaluate = Evaluate);

} // namespace QueltServerCore::AttackBlockLogic
