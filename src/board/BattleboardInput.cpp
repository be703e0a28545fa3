// What the player can do on the board, and what he does.

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/cards/BoardLog.h"
#include "board/cards/BoardTable.h"
#include "board/input/InputModesManager.h"
#include "board/presentation/PhaseHintPanel.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "engine/effects/EffectInfo.h"
#include "platform/ui/TextMesh.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubInputMode.h"

#include <algorithm>

namespace quelt {

using namespace QueltServerCore;
using platform::Handle;
using platform::Object;

namespace {

constexpr const char* wastedGold =
    "Your opponent spent their gold, do you want to end turn without spending yours?";

} // namespace

// --- Input modes ---

void Battleboard::SetInputMode(const Handle<ZubInputMode>& mode) {
    cardSystem->SetInputMode(mode);
}

void Battleboard::NullInput() {
    inputModes->declareAttakersInput->SendFightersBack();
    inputModes->declareBlockersInput->SendFightersBack();
    SetInputMode(inputModes->nullInputMode);
}

void Battleboard::PopInput() {
    cardSystem->PopInputMode();
}

void Battleboard::ResetPlayersMode() {
    myPlayer->ApplyAssignments({});
    oppPlayer->ApplyAssignments({});
}

void Battleboard::UpdatePlayersEffectMode(const TargetedEffectInfo& effect,
                                          Handle<ZubInputAssignment> assignment) {
    for (const EffectTarget& target : effect.Targets) {
        if (target.TargetType != TargetType::Player) continue;
        (target.Id == oppPlayer->Player()->Id ? oppPlayer : myPlayer)->ApplyAssignments(assignment);
    }
}

void Battleboard::ResetCardsActions() {
    UpdateCardsActions({});
}

void Battleboard::UpdateCardsActions(const std::vector<ActionCard>& cards) {
    for (const CardRegister::Entry& entry : table->Register().Entries()) {
        if (!entry.View) continue;
        const auto found = std::ranges::find(cards, entry.Card.Id, &ActionCard::Id);
        entry.View->ActionCard = found == cards.end() ? nullptr : std::make_shared<ActionCard>(*found);
    }
}

void Battleboard::ToggleVcHighlight(int cardId, bool on) {
    const Handle<ViewCard> card = GetViewCard(cardId);
    if (!card) return;
    on ? card->HighlightOn(choiceGlowPrefab) : card->HighlightOff();
}

void Battleboard::HidePassesPanel() {
    if (uiController->passButtonsManager) uiController->passButtonsManager->HidePassesPanel();
}

Handle<PhaseHintPanel> Battleboard::Hints() const {
    return GameDetails()->AllowHints ? phaseHintPanel : nullptr;
}

// --- Passing ---

void Battleboard::NextTurn() {
    if (!TakesPass()) return;
    const PlayerData me = State().GetPlayerData(GameDetails()->localPlayerId, false);
    const GamePlayer& opponent = State().OtherPlayer(me.Id);
    const PhaseInfo phase(GameContext(State()), true);
    const bool wastesGold =
        phase.EndTurn() && me.Gold >= 1 && phase.CanSpendGold() && !opponent.HasGold();
    if (!wastesGold) return OnForceNextTurn();
    uiController->infoPopup->Ask({.header = "Warning",
                                  .text = wastedGold,
                                  .button1Text = "No",
                                  .button2Text = "Yes",
                                  .button2Click = [this] { OnForceNextTurn(); },
                                  .harmless = PopupAnswer::First});
}

bool Battleboard::CanPass() const {
    const PlayerData* me = myPlayer->Player();
    return Answers.IsPhase() && me && !me->CantPass() &&
           (!cardsSystemManager || cardsSystemManager->AreEnabled());
}

// The second half would pass the next phase, too, and with it the player's blocks.
bool Battleboard::TakesPass() {
    return CanPass() && !passClicks_.EndsWith(Owner());
}

bool Battleboard::CanSkipFight() const {
    return CanPass() && State().IsAttacking;
}

void Battleboard::CloseWarning() {
    const Handle<InfoPopupV2> popup = uiController->infoPopup;
    if (popup->_text->Text() == wastedGold) popup->Close(); // and no other question
}

void Battleboard::Pass(PassEnum kind, const char* name) {
    if (!CanPass() || !Answers.Take()) return;
    BoardLog().Log("[{0}]", name);
    ExecuteMove(std::make_shared<PassMove>(kind));
    HidePassesPanel();
}

void Battleboard::OnForceNextTurn() {
    Pass(PassEnum::Normal, "NextTurn");
}

void Battleboard::NextTurnForcePass() {
    if (TakesPass()) Pass(PassEnum::Turn, "NextTurnForcePass");
}

void Battleboard::NextTurnAutoPass() {
    if (TakesPass()) Pass(PassEnum::Auto, "NextTurnAutoPass");
}

void Battleboard::NextTurnCombatPass() {
    if (CanSkipFight() && TakesPass()) Pass(PassEnum::Combat, "NextTurnCombatPass");
}

// --- Plays and answers ---

void Battleboard::PlayCard(ActionCardPtr card) {
    plays_.Play(card);
}

void Battleboard::PlayCardPower(ActionCardPtr card, int powerId) {
    plays_.PlayPower(card, powerId);
}

void Battleboard::ExecutePlayCardEffectMove(const EffectInfos& effects, ActionCardPtr card) {
    plays_.GoOn(effects, card);
}

void Battleboard::CancelPlayCardEffectMove(ActionCardPtr card) {
    plays_.TakeBack(card);
}

void Battleboard::ResolveTriggers(const EffectInfos& queue, bool cancelable, ActionCardPtr card) {
    plays_.ChooseEffect(queue, cancelable, card);
}

void Battleboard::ResolveChoice(std::shared_ptr<const ChoiceEffectInfo> effect, ActionCardPtr card) {
    plays_.Choose(effect, card);
}

void Battleboard::ResolveTargetedEffect(std::shared_ptr<const TargetedEffectInfo> effect, ActionCardPtr card,
                                        bool canCancel, int powerId) {
    plays_.ChooseTargets(std::move(effect), card, canCancel, powerId);
}

void Battleboard::ResolveAssignDamageEffect(std::shared_ptr<const AssignDamageEffectInfo> effect,
                                            ActionCardPtr card, int powerId) {
    plays_.AssignDamage(effect, card, powerId);
}

// --- Drops and fights ---

void Battleboard::DragAndDropInPlayCard(Handle<Object> card) {
    drops_.Play(card);
}

void Battleboard::DragAndDropInDiscardPileCard(Handle<Object> card) {
    drops_.Discard(card);
}

void Battleboard::DragAndDropInCombatCard(Handle<Object> card) {
    drops_.Fight(card);
}

void Battleboard::DragAndDropInPlayFromCombat(Handle<Object> card) {
    drops_.LeaveFight(card);
}

void Battleboard::ResetDragAction(Handle<Object> card) {
    drops_.Refuse(card);
}

void Battleboard::ApplyAttack() {
    drops_.ApplyAttack();
}

void Battleboard::ApplyAttackSeparately() {
    drops_.ApplyAttackSeparately();
}

void Battleboard::CancelAttack() {
    drops_.CancelAttack();
}

void Battleboard::ApplyBlock() {
    drops_.ApplyBlock();
}

void Battleboard::CancelBlock() {
    drops_.CancelBlock();
}

void Battleboard::AttackSeparatelyExecute(const std::vector<CardData>& attackers) {
    drops_.AttackSeparately(attackers);
}

void Battleboard::UseAi() {
    ExecuteMove(std::make_shared<AiMove>());
}

} // namespace quelt
