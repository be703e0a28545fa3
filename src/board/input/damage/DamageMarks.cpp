/*
 * Draws the state of a damage assignment anew with each Show: first the marks on targets, then for
 * each source its mark and its lines. Nothing is updated in place. Each copy made on the way goes
 * into shown_, and Clear destroys what is listed there, both before the next drawing and when the
 * component itself goes.
 */
#include "board/input/damage/DamageMarks.h"

#include "board/input/damage/AssignDamageState.h"
#include "board/input/damage/DamageArc.h"
#include "board/input/damage/DamageAssignmentManagers.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/Transform.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&DamageMarks::sourceMark>("sourceMark")),
    Required(Field<&DamageMarks::targetMark>("targetMark")),
    Required(Field<&DamageMarks::avatarMark>("avatarMark")),
    Required(Field<&DamageMarks::settledLine>("settledLine")),
    Required(Field<&DamageMarks::changingLine>("changingLine")),
};

// The canvas on which others write.
DamageMarks::Object canvasOf(const DamageMarks::Object& object) {
    // The card is tried first; whatever is not a card must have a ViewPlayer.
    if (const auto card = object->Get<ViewCard>()) return card->cardInfoCanvas;
    return object->Need<ViewPlayer>().playerInfoCanvas;
}

// Lines end at the upper edge, so that the numbers on the card can be read.
platform::Vector3 edgeOf(const DamageMarks::Object& object) {
    // Only cards are lifted, by 0.66; a line to an avatar ends at the height of its position.
    const platform::Vector3 up{0, object->Get<ViewCard>() ? 0.66f : 0.f, -0.1f};
    return object->Place().Position() + up;
}

// Entries with 0 damage stay in Given after damage was taken back, so the amount is tested too.
// Type and id must both match, which keeps a card and a player with equal ids apart.
bool isHit(const AssignDamageState::Target& target, const AssignDamageState::Source& source) {
    return std::ranges::any_of(source.Given, [&target](const auto& given) {
        return given.Damage > 0 && given.TargetType == target.Limits.Type &&
               given.TargetId == target.Limits.Id;
    });
}

// One source with DeathTouch is enough, but it must have put more than 0 on this target.
bool isTouchedByDeath(const AssignDamageState::Target& target, const AssignDamageState& state) {
    return std::ranges::any_of(state.Sources(), [&target](const AssignDamageState::Source& source) {
        return std::ranges::count(source.Damage.DamageType, QueltServerCore::DamageType::DeathTouch) > 0 &&
               isHit(target, source);
    });
}

} // namespace

const zub::MemberTable DamageMarks::Members{"DamageMarks", &Component::Members, members};

void DamageMarks::Clear() {
    // The list is emptied before anything is destroyed, so a second Clear finds nothing to do.
    // Handles that no longer hold an object are skipped.
    for (const Object& mark : std::exchange(shown_, {}))
        if (mark) mark->Destroy();
}

void DamageMarks::Show(const AssignDamageState& state) {
    Clear();
    // The copy is switched on here, so the template itself may stay switched off. Recording it in
    // shown_ is what lets Clear find it again.
    const auto put = [this](const Object& prefab, const Object& on) {
        const Object mark = platform::Copy(prefab, canvasOf(on));
        mark->SetActive(true);
        shown_.push_back(mark);
        return mark;
    };
    for (const AssignDamageState::Target& target : state.Targets()) {
        const int damage = state.TargetDamage(target.What);
        // A target that takes nothing gets no mark, though it may still get the line of the
        // selected pair below.
        if (damage == 0) continue;
        const platform::Handle<ViewCard> card = target.What->Get<ViewCard>();
        // Earlier wounds come from the card that the view shows; an avatar, or a view without a
        // card, counts as having 0.
        put(card ? targetMark : avatarMark, target.What)
            ->Need<TargetDamageAssignmentManager>()
            .UpdateVisual(target.Limits, damage, card && card->Card() ? card->Card()->Damage : 0,
                          isTouchedByDeath(target, state));
    }
    for (const AssignDamageState::Source& source : state.Sources()) {
        // Sources are marked also when they have nothing left, and then show 0.
        put(sourceMark, source.Card)
            ->Need<SourceDamageAssignmentManager>()
            .UpdateVisual(source.Damage, source.FreeDamage());
        for (const AssignDamageState::Target& target : state.Targets()) {
            const bool isChanging =
                source.Card == state.selectedSource && target.What == state.selectedTarget;
            // The selected pair has its line even at 0 damage, so the player sees what Plus would
            // change. If it is also hit, it gets just the one line, in the changing style.
            if (isHit(target, source) || isChanging) Draw(source.Card, target.What, isChanging);
        }
    }
}

void DamageMarks::Draw(const Object& from, const Object& to, bool isChanging) {
    // The line hangs under this component and not on a card's canvas, since it spans two objects.
    const Object line = platform::Copy(isChanging ? changingLine : settledLine, Owner());
    line->SetActive(true);
    line->Need<DamageArc>().Draw(edgeOf(from), edgeOf(to));
    shown_.push_back(line);
}

} // namespace quelt
