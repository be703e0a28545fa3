/*
 * Runs the input mode in which the computer's ratings are drawn on cards and players until the
 * developer clicks on. Initialize activates the mode with EvaluateState, which names the state of
 * an object and, on the way, updates the debug value on its view. The function that Initialize
 * returns ends the mode and clears those values again. DoneClick leads back to the game through
 * _doneAction.
 */
#include "board/debug/AIDebugInput.h"

#include "ai/CardEval.h"
#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/cards/BoardLog.h"
#include "board/cards/BoardTable.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"

#include <optional>
#include <utility>

namespace quelt {

using namespace QueltServerCore;

namespace {

const zub::Member members[] = {platform::Operation<&AIDebugInput::DoneClick>("DoneClick")};

constexpr const char* ActionState = "AIActionCard";

std::optional<int> valueOf(int playerId, const EffectInfo& effect) {
    if (const auto* damage = dynamic_cast<const AssignDamageEffectInfo*>(&effect)) {
        // The type is compared as well as the id, since another kind of target may bear the same
        // number. With 2 damage on a card and 3 on player 1, player 1 gets 3.
        for (const DamageAssignment& part : damage->Assignments)
            if (part.TargetType == TargetType::Player && part.TargetId == playerId) return part.Damage;
    } else if (const auto* targeted = dynamic_cast<const TargetedEffectInfo*>(&effect)) {
        for (const EffectTarget& target : targeted->Targets)
            if (target.TargetType == TargetType::Player && target.Id == playerId && target.HighestEval)
                return target.HighestEval->Weight;
    }
    return std::nullopt;
}

} // namespace

const zub::MemberTable AIDebugInput::Members{"AIDebugInput", &BoardInputMode::Members, members};

InputModeEnd AIDebugInput::Initialize(ZubCardSystem& cardSystem, std::function<void()> doneAction,
                                      EffectInfoPtr effect) {
    BoardLog().Log("#inputs# [AIDebugInput] <<< {0}", zub::Clock::Current().RealTime());
    return Refresh(cardSystem, std::move(doneAction), std::move(effect));
}

InputModeEnd AIDebugInput::Refresh(ZubCardSystem& cardSystem, std::function<void()> doneAction,
                                   EffectInfoPtr effect) {
    Ui().SetInputStatus(true);
    // The lambda holds its own share of effect, so the prompt lives as long as the evaluator does.
    InputModeEnd end =
        Activate(cardSystem, [this, effect](const Object& object) { return EvaluateState(object, effect); });
    _doneAction = std::move(doneAction);
    // The mode may be gone by the time it is ended, so the handle is checked before its members
    // are touched.
    return [self = platform::Handle<AIDebugInput>(this), end] {
        end();
        if (self) self->HideValues();
    };
}

std::string AIDebugInput::EvaluateState(const Object& object, const EffectInfoPtr& effect) const {
    const platform::Handle<ViewCard> card = object->Get<ViewCard>();
    // EvaluatePlayer dereferences the prompt, so it is called only when there is one.
    if (!card) return effect ? EvaluatePlayer(object, effect) : NotViewable;
    if (!card->Card()) return NotViewable;
    card->UpdateAIDebugView(effect.get());
    // During a prompt every viewable card gets ActionState, rated or not; without one it needs an
    // ActionCard.
    return card->ActionCard || effect ? ActionState : Default;
}

std::string AIDebugInput::EvaluatePlayer(const Object& object, const EffectInfoPtr& effect) const {
    const platform::Handle<ViewPlayer> player = object->Get<ViewPlayer>();
    if (!player || !player->Player()) return NotViewable;
    const std::optional<int> value = valueOf(player->Player()->Id, *effect);
    player->UpdateAIDebugView(value);
    return value ? ActionState : NotViewable;
}

void AIDebugInput::HideValues() const {
    for (const CardRegister::Entry& entry : battleboard->table->Register().Entries()) {
        if (!entry.View) continue;
        // An ActionCard without evaluations is left in place; the others go before the view is
        // updated.
        if (entry.View->ActionCard && !entry.View->ActionCard->Evals.empty())
            entry.View->ActionCard = nullptr;
        entry.View->UpdateAIDebugView(nullptr);
    }
    for (const auto& player : {battleboard->myPlayer, battleboard->oppPlayer}) player->UpdateAIDebugView({});
}

// The action is taken out before it runs, so a new one that it may cause to be set isn't wiped
// afterwards.
void AIDebugInput::DoneClick() {
    BoardLog().Log("#inputs# [DoneClick]");
    // Once, however often it is clicked before the game goes on.
    if (const auto done = std::exchange(_doneAction, nullptr)) done();
}

} // namespace quelt
