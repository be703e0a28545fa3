#pragma once

#include "board/input/BoardInput.h"
#include "engine/Damage.h"
#include "platform/core/scene/Handle.h"

#include <memory>
#include <vector>

namespace quelt {

class Battleboard;

// Damage that the player shares out: who deals it, who may take it, and what has been settled so far. It
// knows cards and avatars as objects of the board.
//
// An event may deal several amounts, each of which goes whole to a target of its own. Then there is one
// source at a time.
class AssignDamageState {
public:
    using Object = platform::Handle<platform::Object>;
    using EffectPtr = IAssignDamageInput::EffectPtr;
    using Assignments = std::vector<QueltServerCore::DamageAssignment>;

    struct Source {
        Object Card;
        QueltServerCore::DamageSource Damage;
        Assignments Given; // one for each target that it has hit, also when it was taken back to 0

        int FreeDamage() const;
    };
    struct Target {
        Object What;
        QueltServerCore::DamageTarget Limits;
        // It has taken a whole amount and takes no other.
        bool IsClosed = false;
    };

    // Begins with the split that the rules propose.
    AssignDamageState(const Battleboard& board, EffectPtr effect);

    Object selectedSource, selectedTarget;

    const std::vector<Source>& Sources() const { return sources_; }
    const std::vector<Target>& Targets() const { return targets_; }
    const Source* FindSource(const Object& card) const;
    const Target* FindTarget(const Object& what) const;
    int TargetDamage(const Object& what) const;
    // Whether anything can still be put there, or taken away: not where a whole amount went, nor on a player
    // whom nothing in the fight breaks through to.
    bool IsOpen(const Target& target) const;
    // What the selected source has put on the selected target, and what it can still add.
    int SelectedDamage() const;
    int SelectedRest() const;
    // Whether any target can still take a part of the damage.
    bool HasRoom() const;

    // As much as fits from the source; `wholeSource` ignores what the target can take. False when nothing
    // went.
    bool AssignDamageToTarget(const Object& target, const Object& source, bool wholeSource = false);
    // From the selected source, then from the others until the target has enough.
    void AssignAllAvailableDamageToTarget(const Object& target);
    // One point more or less for the selected pair.
    void Plus() { Add(selectedTarget, selectedSource, 1); }
    void Minus() { Add(selectedTarget, selectedSource, -1); }
    // Nothing is assigned any more; the selection stays.
    void Reset();

    bool HasSeveralAmounts() const { return effect_->EventEffect && effect_->Sources.size() > 1; }
    // Puts the present amount on the target, and goes on to the next one.
    void PlaceAmount(const Object& target);

    // Damage that is still to be shared out.
    int Left() const;
    bool IsComplete() const;
    Assignments Answer() const;

private:
    Source* Find(const Object& card);
    void Add(const Object& target, const Object& source, int damage);
    // How much more of the source's damage the target takes.
    int Room(const Target& target) const;
    void TakeNextAmount();
    void TakeProposal();

    const Battleboard* board_;
    EffectPtr effect_;
    std::vector<Source> sources_;
    std::vector<Target> targets_;
    // The most that a player takes in a fight: what breaks through was shared out by the rules.
    int maxBreakthroughDamage_ = 0;
    // Of several amounts.
    std::size_t placedAmounts_ = 0;
    Assignments placed_;
};

} // namespace quelt
