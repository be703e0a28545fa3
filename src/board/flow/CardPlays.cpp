/*
 * Collects the player's answers to the prompts of a play, a power or the game itself, and turns
 * them into moves for the board. Play shows the card in the middle and queues GoOn, which either
 * completes the play or puts the next prompt; the answers are added to the card's EffectInputs and
 * lead back to GoOn. That list is shared by all prompts of one play. Targets and damage that the
 * game asks for without a card are answered by a move of their own, while a power carries its
 * targets in its PlayPowerMove.
 */
#include "board/flow/CardPlays.h"

#include "board/Battleboard.h"
#include "board/cards/BoardLog.h"
#include "board/cards/BoardTable.h"
#include "board/cards/CardsStacker.h"
#include "board/input/InputModesManager.h"
#include "board/ViewCard.h"
#include "uikit/cards/ZubCardSystem.h"

#include <algorithm>
#include <set>

using namespace QueltServerCore;

namespace quelt {

// Shows the card in another zone without executing a game move, which is what lets TakeBack
// reverse it.
void CardPlays::MoveTo(CardLocation location, const ActionCardPtr& card) {
    card->Card.Location = location;
    board_.MoveCards({card->Card}, MoveCardReason::Move);
}

// Panels may still offer what was possible in an earlier phase.
bool CardPlays::IsOffered(const ActionCardPtr& card) const {
    const auto view = board_.GetViewCard(card->Card.Id);
    // Compares the objects themselves, not card ids: a panel may hold an older ActionCard for a
    // card that has been given a new one since.
    return view && view->ActionCard == card;
}

// --- Playing a card ---

void CardPlays::Play(const ActionCardPtr& card) {
    // The offer is checked first, so a stale card does not reach TakePhase.
    if (!IsOffered(card) || !board_.Answers.TakePhase()) return;
    BoardLog().Log("actionCard.Effect = {0}", card->Effects.size());
    if (card->Effects.empty())
        return board_.ExecuteMove(std::make_shared<PlayCardMove>(card->Card.Id, EffectInputs{}, false));
    // The null mode is pushed before the card moves, and the prompts go through the queue instead
    // of being put at once.
    board_.cardSystem->PushInputMode(board_.inputModes->nullInputMode);
    MoveTo(CardLocation::SpellCast, card);
    // TakeBack leaves the answers in the list, so without this a second attempt would send those
    // of the first as well.
    card->EffectInputs.clear();
    board_.Queue().Add([this, card] { GoOn(card->Effects, card); });
}

// No effects, or one that reaches beyond the table, completes the play with the answers gathered
// so far. A single effect is asked directly; with two or more the player first chooses among them.
void CardPlays::GoOn(const EffectInfos& effects, const ActionCardPtr& card) {
    BoardLog().Log("[ExecutePlayCardEffectMove] effect = {0} | actionCard.EffectInputs {1}", effects.size(),
                   card->EffectInputs.size());
    const bool isOver = effects.empty() || std::ranges::any_of(effects, [this](const EffectInfoPtr& effect) {
                            return IsBeyondTable(*effect);
                        });
    if (isOver)
        board_.ExecuteMove(std::make_shared<PlayCardMove>(card->Card.Id, card->EffectInputs, false));
    else if (effects.size() == 1)
        Ask(effects.front(), card);
    else
        ChooseEffect(effects, true, card);
}

// The prompts of a play are worked out on a game in which the card has been played already. What they show of
// decks must not be seen before the play is final, and cards that it makes are not there yet: the game itself
// asks such questions after the play.
bool CardPlays::IsBeyondTable(const EffectInfo& effect) const {
    const auto isUnknown = [this](int cardId) {
        const GameCard* card = board_.State().FindCard(cardId);
        return !card || card->Location == CardLocation::Deck;
    };
    // A negative SourceId is not looked up, so it does not end the prompts by itself. Targets that
    // are not cards are not looked up either.
    if (effect.SourceId >= 0 && isUnknown(effect.SourceId)) return true;
    const auto* targeted = dynamic_cast<const TargetedEffectInfo*>(&effect);
    return targeted && std::ranges::any_of(targeted->Targets, [&isUnknown](const EffectTarget& target) {
               return target.TargetType == TargetType::Card && isUnknown(target.Id);
           });
}

void CardPlays::Ask(const EffectInfoPtr& effect, const ActionCardPtr& card) {
    if (const auto choice = std::dynamic_pointer_cast<const ChoiceEffectInfo>(effect)) {
        Choose(choice, card);
    } else if (const auto targeted = std::dynamic_pointer_cast<const TargetedEffectInfo>(effect)) {
        ChooseTargets(targeted, card, true, NoPower);
    } else if (const auto damage = std::dynamic_pointer_cast<const AssignDamageEffectInfo>(effect)) {
        AssignDamage(damage, card, NoPower);
    } else {
        BoardLog().LogWarning("[ResolveCancelableEffect] autoresolve???");
        board_.ExecuteMove(std::make_shared<ResolveEffectMove>(effect->Id));
    }
}

// Undoes what Play has shown: the card returns to the hand, the current input mode is popped and
// the standard one is pushed. No move is executed.
void CardPlays::TakeBack(const ActionCardPtr& card) {
    MoveTo(CardLocation::Hand, card);
    board_.PopInput();
    board_.cardSystem->PushInputMode(
        [this] { return board_.inputModes->standardInputMode->Initialize(*board_.cardSystem); },
        "StandardInput");
}

// --- Powers ---

void CardPlays::PlayPower(const ActionCardPtr& card, int powerId) {
    // IsPhase is only a check here. Take is called just before a move that needs no targets, so a
    // power that cannot be found does not get that far.
    if (!IsOffered(card) || !board_.Answers.IsPhase()) return;
    const auto power = std::ranges::find(card->Powers, powerId, &PowerData::Id);
    if (power == card->Powers.end())
        return BoardLog().LogError("[PlayCardPower] cannot find power by id {0}", powerId);
    if (power->Effects.empty()) {
        if (board_.Answers.Take()) board_.ExecuteMove(std::make_shared<PlayPowerMove>(powerId, nullptr));
        return;
    }
    // Only the first effect is looked at, and only a targeted one can be asked; other kinds are
    // logged and no move is made.
    const EffectInfoPtr& first = power->Effects.front();
    // Without a card the answers start out as those for the game, which supply a Cancel that just
    // pops the input. ChooseTargets then replaces the other two with those of the power.
    if (const auto targeted = std::dynamic_pointer_cast<const TargetedEffectInfo>(first))
        return ChooseTargets(targeted, nullptr, true, powerId);
    BoardLog().LogError("[PlayCardPower] effect is not supported yet {0} | {1}", power->Effects.size(),
                        first->Description);
}

// --- Answers ---

void CardPlays::ChooseEffect(const EffectInfos& queue, bool cancelable, const ActionCardPtr& card) {
    IChoiceEffectsPopup& popup = *board_.choiceEffectsPopup;
    popup.Reset(cancelable, card);
    // Stackable effects of the same source share one entry. With stackable effects from sources A,
    // A and B, the first A makes a stack of two, the second A is skipped, and B, being alone, gets
    // an ordinary button.
    std::set<std::string> seen;
    for (const EffectInfoPtr& effect : queue) {
        BoardLog().Log("[effectInfo] id - {0} | effectInfo.Stackable = {1}", effect->Id, effect->Stackable);
        const auto highlight = [this, id = effect->SourceId](bool on) { board_.ToggleVcHighlight(id, on); };
        if (effect->Stackable) {
            if (!seen.insert(effect->SourceStringId).second) continue;
            EffectInfos alike;
            std::ranges::copy_if(queue, std::back_inserter(alike), [&effect](const EffectInfoPtr& other) {
                return other->SourceStringId == effect->SourceStringId;
            });
            if (alike.size() > 1) {
                popup.AddButtonsStack(alike, highlight);
                continue;
            }
        }
        if (const auto choice = std::dynamic_pointer_cast<const ChoiceEffectInfo>(effect))
            popup.AddButtonsPack(choice, highlight);
        else
            popup.AddButton(effect, highlight);
    }
    popup.AddCancelBtnHandler(card, [this](const ActionCardPtr& played) { TakeBack(played); });
    board_.cardSystem->PushInputMode(board_.inputModes->choiceEffectInput);
}

void CardPlays::Choose(const ChoicePtr& choice, const ActionCardPtr& card) {
    const auto panel = board_.eventCardPanel;
    // The callback holds its own handle and tests it, because the panel may be gone by the time it
    // runs.
    panel->InitPanel(choice, card, [panel] {
        if (panel) panel->ShowInstantly();
    });
}

// If two targets are required and a cancelable prompt has only one on offer, that one is withdrawn
// too, since choosing it could not complete the answer.
void CardPlays::ChooseTargets(TargetedPtr effect, const ActionCardPtr& card, bool canCancel, int powerId) {
    BoardLog().Log("[ResolveTargetedEffect] {0} | powerId = {1} ", effect->SourceName, powerId);
    // Only skipping and cancelling are left then.
    if (canCancel && static_cast<int>(effect->Targets.size()) < effect->MinTargets)
        effect = effect->SetTargets({});
    Answers answers = card ? AnswersForPlay(effect, card) : AnswersForGame(effect, canCancel);
    // Has to come after the line above, because the power takes over the Cancel made there.
    if (powerId != NoPower) answers = AnswersForPower(effect, powerId, answers.Cancel);
    board_.cardSystem->PushInputMode(
        [this, effect, answers] {
            // The last argument depends on whether there is a Cancel answer, not on canCancel:
            // prompts of a play always have one.
            return board_.inputModes->selectTargetForEffectInput->Initialize(*board_.cardSystem, effect,
                                                                             answers, bool(answers.Cancel));
        },
        "SelectTargetForEffectInput");
}

CardPlays::Answers CardPlays::AnswersForGame(const TargetedPtr& effect, bool canCancel) {
    const auto answer = [this, id = effect->Id](const std::vector<EffectTarget>& targets) {
        board_.ExecuteMove(std::make_shared<ResolveTargetedEffectMove>(id, targets));
    };
    // Skipping sends the same move with an empty list of targets.
    Answers answers{answer, [answer] { answer({}); }, {}};
    if (canCancel) answers.Cancel = [this] { board_.PopInput(); };
    return answers;
}

CardPlays::Answers CardPlays::AnswersForPlay(const TargetedPtr& effect, const ActionCardPtr& card) {
    const auto add = [card, id = effect->Id](const std::vector<EffectTarget>& targets) {
        card->EffectInputs.push_back(std::make_shared<TargetedEffectInput>(targets, id));
    };
    // Records the targets, then asks NextEffectInfo what follows from them, using the state kept
    // in CancelData. If either is missing, next stays empty and GoOn completes the play.
    const auto apply = [this, effect, card, add](const std::vector<EffectTarget>& targets) {
        add(targets);
        EffectInfos next;
        if (effect->CancelData && effect->NextEffectInfo)
            next = effect->NextEffectInfo(*effect->CancelData->State,
                                          ResolveTargetedEffectMove(effect->Id, targets));
        // The next question for targets takes the place of this one.
        if (!next.empty() && dynamic_cast<const TargetedEffectInfo*>(next.front().get())) board_.PopInput();
        GoOn(next, card);
    };
    // Skipping adds an empty answer and completes the play at once, without looking for a
    // following prompt.
    const auto skip = [this, card, add] {
        add({});
        GoOn({}, card);
    };
    return {apply, skip, [this, card] { TakeBack(card); }};
}

CardPlays::Answers CardPlays::AnswersForPower(const TargetedPtr& effect, int powerId,
                                              std::function<void()> cancel) {
    const auto use = [this, powerId](EffectInputPtr input) {
        board_.ExecuteMove(std::make_shared<PlayPowerMove>(powerId, std::move(input)));
    };
    const auto apply = [use, id = effect->Id](const std::vector<EffectTarget>& targets) {
        use(std::make_shared<TargetedEffectInput>(targets, id));
    };
    // A skipped power is still played, with a null input, as is a power that has no effects.
    return {apply, [use] { use(nullptr); }, std::move(cancel)};
}

void CardPlays::AssignDamage(const std::shared_ptr<const AssignDamageEffectInfo>& effect,
                             const ActionCardPtr& card, int powerId) {
    BoardLog().Log("[ResolveAssignDamageEffect] {0} | effect.Auto = {1} | powerId = {2}", effect->SourceName,
                   effect->Auto, powerId);
    const auto resolve = [this, id = effect->Id](const std::vector<DamageAssignment>& assignments) {
        board_.ExecuteMove(std::make_shared<ResolveAssignDamageEffectMove>(id, assignments));
    };
    // Assignments that are already settled are sent as they are, and no input mode is opened.
    if (effect->Auto) return resolve(effect->Assignments);
    IAssignDamageInput::Apply apply = resolve;
    std::function<void()> cancel;
    if (card) {
        // For a card, the assignment becomes the last answer of the play: GoOn gets no further
        // effects and executes the PlayCardMove.
        apply = [this, card](const std::vector<DamageAssignment>& assignments) {
            card->EffectInputs.push_back(std::make_shared<AssignDamageEffectInput>(assignments));
            GoOn({}, card);
        };
        cancel = [this, card] { TakeBack(card); };
    }
    // Event effects unstack four rows, Combat and InPlay of both sides; otherwise only the two
    // Combat rows are unstacked.
    std::vector<CardsStacker::Scroller> rows;
    for (const char* side : {"Player.", "Opp."})
        for (const char* row : {"Combat", "InPlay"})
            if (effect->EventEffect || row == std::string("Combat"))
                rows.push_back(board_.table->Zone(std::string(side) + row));
    board_.Queue().Add(board_.table->cardsStacker->GetUnStackInScrollerAnim(rows));
    const auto mode = effect->EventEffect ? board_.inputModes->assignDamageEventInput
                                          : board_.inputModes->assignDamageInput;
    // The callbacks are captured by value, since the mode may be initialized after this method has
    // returned. Without a card, cancel is empty.
    board_.cardSystem->PushInputMode(
        [this, mode, effect, apply, cancel] {
            return mode->Initialize(*board_.cardSystem, effect, apply, cancel);
        },
        effect->EventEffect ? "AssignDamageEventInput" : "AssignDamageInput");
}

} // namespace quelt
