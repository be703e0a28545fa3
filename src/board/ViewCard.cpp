/*
 * Keeps the look of one card object in step with the record it holds. SetCard stores a record and
 * UpdateView derives the labels, counters and signs from it, so a refresh may run as often as
 * needed. Signs are copies of the models in `prefabs`, kept by name in `instantiatedPrefabs_`,
 * which prevents a second copy of the same sign. SetLocation and ApplyUIAnims put delegates into
 * the table's animation queue; these compare card ids when they run, because the object may have
 * got another card by then. ForgetCard clears the record and what was derived from it.
 */
#include "board/ViewCard.h"

#include "ai/CardEval.h"
#include "board/cards/BoardLog.h"
#include "board/cards/BoardTable.h"
#include "board/cards/CardCountersManager.h"
#include "board/cards/CardLook.h"
#include "board/cards/EffectsManager.h"
#include "board/cards/ViewCardStacking.h"
#include "client/QueltPlayerPrefs.h"
#include "engine/effects/EffectInfo.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/world/WorldRenderer.h"
#include "shell/widgets/TextMeshValueManager.h"
#include "uikit/anim/ActionAnims.h"
#include "uikit/cards/PrefabManager.h"
#include "uikit/cards/ScrollerItem.h"
#include "uikit/cards/ZubCardSystem.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using QueltServerCore::CardLocation;
using QueltServerCore::CardPosition;
using QueltServerCore::CardType;
using QueltServerCore::MoveCardReason;
using zub::Field;

namespace {

// `cardStacking` is not required because OnWake looks for it on the owner. The zoom button, the
// check mark, the two cost labels and the debug label are tested before each use, so a card can do
// without them.
const zub::Member members[] = {
    Field<&ViewCard::table>("table"),
    Required(Field<&ViewCard::cardObject>("cardObject")),
    Required(Field<&ViewCard::CardActivator>("CardActivator")),
    Required(Field<&ViewCard::cardInfoCanvas>("cardInfoCanvas")),
    Field<&ViewCard::zoomButton>("zoomButton"),
    Required(Field<&ViewCard::look>("look")),
    Required(Field<&ViewCard::highlightPrefabManager>("highlightPrefabManager")),
    Field<&ViewCard::chosenMark>("chosenMark"),
    Required(Field<&ViewCard::effectsManager>("effectsManager")),
    Required(Field<&ViewCard::countersManager>("countersManager")),
    Field<&ViewCard::cardStacking>("cardStacking"),
    Required(Field<&ViewCard::offenceText>("offenceText")),
    Required(Field<&ViewCard::currentDamageText>("currentDamageText")),
    Required(Field<&ViewCard::currentDefenseText>("currentDefenseText")),
    Field<&ViewCard::goldCostVal>("goldCostVal"),
    Field<&ViewCard::silverCostVal>("silverCostVal"),
    Required(Field<&ViewCard::quantityVal>("quantityVal")),
    Field<&ViewCard::aiEvalDebugValue>("aiEvalDebugValue"),
    Field<&ViewCard::tokenOffenceDefPos>("tokenOffenceDefPos"),
    Field<&ViewCard::tokenOriginalDefenseDefPos>("tokenOriginalDefenseDefPos"),
    Field<&ViewCard::tokenCurrentDamageDefPos>("tokenCurrentDamageDefPos"),
    Field<&ViewCard::prefabs>("prefabs"),
    Field<&ViewCard::iconsRoot>("iconsRoot"),
    Field<&ViewCard::iconsPositions>("iconsPositions"),
    Field<&ViewCard::quantity>("quantity"),
};

// A missing label is skipped, so callers need no test of their own. The value counts only when the
// label is shown.
void show(const ViewCard::ValueLabel& label, bool isShown, int value) {
    if (!label) return;
    isShown ? label->Show(std::to_string(value)) : label->Hide();
}

// Without a mark the label stays where it is. With a mark the label itself must exist.
void placeAt(const ViewCard::ValueLabel& label, const Handle<Object>& mark) {
    if (mark) label->Place().SetLocalPosition(mark->Place().LocalPosition());
}

} // namespace

const zub::MemberTable ViewCard::Members{"ViewCard", &Component::Members, members};

// The object needs a ScrollerItem beside this component: it is used here and in UpdateView without
// a test. Its two events switch the airborne sign as the card comes into view or leaves it.
void ViewCard::OnWake() {
    if (!cardStacking) cardStacking = Owner().Get<ViewCardStacking>();
    const Handle<ScrollerItem> item = GetScrollerItem();
    item->onVisible.Add(*this, [this] { CheckForAirborne(true); });
    item->onInvisible.Add(*this, [this] { CheckForAirborne(false); });
}

Handle<ScrollerItem> ViewCard::GetScrollerItem() const {
    return Owner().Get<ScrollerItem>();
}

void ViewCard::SetCard(CardData card) {
    card_ = std::move(card);
    UpdateView();
}

// UpdateView does nothing without a record, so all that the old card left behind is taken away
// here by hand. Dropping `prevMoveCardData_` keeps the next card on this object from being
// compared with the old one, which could start a false move out of a fight.
void ViewCard::ForgetCard() {
    card_.reset();
    prevMoveCardData_.reset();
    ActionCard = nullptr;
    HighlightOff();
    MarkChosen(false);
    CleanFromAllPrefabs();
    look->TurnTo(CardPosition::Prepared, 0);
    look->HideFace();
    Owner().SetName("Card");
}

// The record gets the location at once, so that code asking for it sees the new zone, while the
// picture follows when the queue reaches the delegate. Without a record nothing is queued.
void ViewCard::SetLocation(CardLocation location) {
    if (!card_) return;
    card_->Location = location;
    // Other events may have changed the record by the time this is seen, or given the object to another card.
    const auto update = [self = Handle<ViewCard>(this), id = card_->Id, location] {
        // Three cases end here: the view is gone, the card was forgotten, or the object now holds
        // another id.
        if (!self || !self->card_ || self->card_->Id != id) return;
        // Written a second time because a SetCard in between may have brought a record with a
        // different location.
        self->card_->Location = location;
        self->UpdateView();
    };
    table->cardSystem->animController.Add(
        std::make_shared<DelegateAnim>(update, "Update card view (" + card_->Name.Text() + ")"));
}

// The local player's cards in hand and in play, and the opponent's in play.
bool ViewCard::ShowsNumbers() const {
    return card_->Location == CardLocation::InPlay ||
           (card_->Location == CardLocation::Hand && table->IsMine(*card_));
}

// Safe to repeat: each part is set to shown or hidden according to the record, whatever was there
// before.
void ViewCard::UpdateView() {
    if (!card_) return;
    const CardData& card = *card_;
    Owner().SetName(card.StringId.Text() + " (" + std::to_string(card.Id) + ")");
    if (ShowsNumbers()) {
        ShowNumbers();
    } else {
        // What is printed on the card is there anyway.
        for (const ValueLabel& label :
             {offenceText, currentDefenseText, currentDamageText, goldCostVal, silverCostVal})
            if (label) label->Hide();
    }
    // A record without counters counts as one with an empty list.
    countersManager->UpdateCounters(card.Counters.value_or(std::vector<std::string>{}));
    // The airborne sign depends on visibility as well as on the record, so the present state of
    // the scroller item is passed along.
    CheckForAirborne(GetScrollerItem()->IsVisible());
    ShowSigns();
    // Only cards in play may lie turned. A card that left play is put upright here without waiting
    // for a queued rotation.
    if (card.Location != CardLocation::InPlay) look->TurnTo(CardPosition::Prepared, 0);
    // A single card has no number: 1 hides the label, 3 shows "3".
    show(quantityVal, quantity > 1, quantity);
}

// Offence and defence are shown for champions only, and damage only from 1 on: a champion with 4,
// 5 and no damage shows just 4 and 5. Tokens have these labels moved to their own marks.
void ViewCard::ShowNumbers() {
    const CardData& card = *card_;
    if (card.Type == CardType::Champion) {
        show(offenceText, true, card.Offense);
        show(currentDamageText, card.Damage >= 1, card.Damage);
        show(currentDefenseText, true, card.Defense);
        if (card.IsToken()) {
            placeAt(offenceText, tokenOffenceDefPos);
            placeAt(currentDamageText, tokenCurrentDamageDefPos);
            placeAt(currentDefenseText, tokenOriginalDefenseDefPos);
        }
    }
    // Both cost labels must exist, since one replaces the other. Cost 0 shows "0" in silver and
    // hides gold; cost 3 hides silver and shows "3" in gold. Tokens are left out.
    if (goldCostVal && silverCostVal && !card.IsToken()) {
        show(silverCostVal, card.GoldCost < 1, 0);
        show(goldCostVal, card.GoldCost >= 1, card.GoldCost);
    }
}

void ViewCard::ShowSigns() {
    const CardData& card = *card_;
    const bool isInPlay = card.Location == CardLocation::InPlay;
    // Blitz suppresses the sign even while the record still has Deploying.
    ShowSign("Deploying", card.Is(PropertyId::Deploying) && !card.Is(PropertyId::Blitz));
    ShowSign("CardEventHighlight", card.Location == CardLocation::SpellCast);
    ShowRole("Attacker", "Attacking", isInPlay && card.Is(PropertyId::Attacker));
    ShowRole("Blocker", "Blocking", isInPlay && card.Is(PropertyId::Blocker));
    constexpr std::pair<const char*, PropertyId> keywords[] = {{"Untargetable", PropertyId::Untargetable},
                                                               {"Unbanishable", PropertyId::Unbanishable},
                                                               {"Unbreakable", PropertyId::Unbreakable},
                                                               {"Breakthrough", PropertyId::Breakthrough}};
    // Keyword signs go into `iconsRoot` instead of staying on the face, and the row is laid out
    // again after each. Every name in the list needs a model in `prefabs`, because the handle is
    // used right after ShowSign without a test.
    for (const auto& [name, property] : keywords) {
        const bool isShown = isInPlay && card.Is(property);
        ShowSign(name, isShown);
        if (!isShown) continue;
        instantiatedPrefabs_[name]->SetParent(iconsRoot, Keep::LocalPlace);
        RepositionIcons();
    }
}

// The halo lies below the ring that tells whether the card can be chosen.
void ViewCard::ShowRole(const char* sign, const char* halo, bool isShown) {
    ShowSign(sign, isShown);
    ShowSign(halo, isShown);
    // Sibling index 0 puts the halo before the other children of `cardObject`. The halo needs a
    // model in `prefabs`.
    if (isShown) instantiatedPrefabs_[halo]->SetSiblingIndex(0);
}

void ViewCard::ShowSign(const char* name, bool isShown) {
    isShown ? void(AddPrefab(name)) : CleanFromPrefab(name);
}

// Returns the copy that is already there, or makes one under `cardObject`. When no model has the
// name, the result is null and the next call searches again.
Handle<Object> ViewCard::AddPrefab(const std::string& name) {
    Handle<Object>& shown = instantiatedPrefabs_[name];
    if (shown) return shown;
    if (const Handle<Object> model = GetPrefabByName(name)) shown = Copy(model, cardObject);
    return shown;
}

// The name may be a reference to the key in the map itself, as it is when CleanFromAllPrefabs
// calls. It must therefore not be read after the erase, which is why the erase comes last.
void ViewCard::CleanFromPrefab(const std::string& name) {
    const auto shown = instantiatedPrefabs_.find(name);
    if (shown == instantiatedPrefabs_.end()) return;
    if (shown->second) shown->second->Destroy();
    instantiatedPrefabs_.erase(shown);
}

void ViewCard::CleanFromAllPrefabs() {
    while (!instantiatedPrefabs_.empty()) CleanFromPrefab(instantiatedPrefabs_.begin()->first);
}

// The names must match exactly; with two models of the same name the first one wins.
Handle<Object> ViewCard::GetPrefabByName(const std::string& name) const {
    const auto found =
        std::ranges::find_if(prefabs, [&](const Handle<Object>& model) { return model->Name() == name; });
    if (found != prefabs.end()) return *found;
    BoardLog().LogWarning("[ViewCard] [GetPrefabByName] cannot find prefab by name [{0}]", name);
    return {};
}

// Icon i takes the place of mark i. The shorter list sets the limit: with 3 icons and 4 marks the
// last mark stays unused, and icons beyond the last mark are not moved.
void ViewCard::RepositionIcons() {
    const std::vector<Handle<Object>> icons = iconsRoot->Children();
    for (std::size_t i = 0; i < std::min(icons.size(), iconsPositions.size()); ++i)
        icons[i]->Place().SetLocalPosition(iconsPositions[i]->Place().LocalPosition());
}

void ViewCard::CheckForAirborne(bool visible) {
    const bool flies =
        visible && card_ && card_->Location == CardLocation::InPlay && card_->Is(PropertyId::Airborne);
    // Nothing to do when the sign is already as it should be. This keeps repeated refreshes from
    // attaching it again.
    if (flies == instantiatedPrefabs_.contains("Airborne")) return;
    ShowSign("Airborne", flies);
    if (flies) instantiatedPrefabs_["Airborne"]->SetParent(cardInfoCanvas, Keep::LocalPlace);
}

// Compares the newer record with the last one remembered from play or a fight and takes the first
// reason that fits. A card that was no attacker and now is one gets Attack; one that leaves combat
// but stays in play gets Move. Blocking counts even without an earlier record, attacking does not.
// The last case needs the register to hold the former controller still, or a change of control
// brings no move.
void ViewCard::ApplyUIAnims(const CardData& newer) {
    const bool attacks = newer.Is(PropertyId::Attacker), blocks = newer.Is(PropertyId::Blocker);
    const bool isInPlay = newer.Location == CardLocation::InPlay;
    std::optional<MoveCardReason> reason;
    const std::optional<CardData>& before = prevMoveCardData_;
    if (before && !before->Is(PropertyId::Attacker) && attacks)
        reason = MoveCardReason::Attack;
    else if ((!before || !before->Is(PropertyId::Blocker)) && blocks)
        reason = MoveCardReason::Block;
    else if (before && before->IsInCombat() && !newer.IsInCombat() && isInPlay)
        reason = MoveCardReason::Move;
    else if (isInPlay && table->Register().ControllerOf(newer.Id) != newer.ControllerId)
        reason = newer.IsInCombat() ? MoveCardReason::Attack : MoveCardReason::Move;
    if (reason) table->MoveCards({newer}, *reason);
    // Added after the move, and holding its own copy of the record, since the caller's may be gone
    // when the queue gets here.
    const auto rotate = [self = Handle<ViewCard>(this), newer] {
        if (self && self->card_ && self->card_->Id == newer.Id) self->SetCardRotation(newer);
    };
    table->cardSystem->animController.Add(std::make_shared<DelegateAnim>(rotate, "Rotate card delegate"));
    // `before` refers to this field, so it may change only after the comparisons. A card outside
    // play and combat leaves it empty and starts its next time in play without a past.
    prevMoveCardData_.reset();
    if (isInPlay || newer.IsInCombat()) prevMoveCardData_ = newer;
}

// Who fights stands upright: signs tell his role.
void ViewCard::SetCardRotation(const CardData& card) {
    // Example: a card in play takes the position of its record; once it attacks, it turns to
    // Prepared, whatever the record says.
    const bool lies = card.Location == CardLocation::InPlay && !card.IsInCombat();
    if (card.Position != CardPosition::None)
        return RotateCardTo(lies ? card.Position : CardPosition::Prepared);
    BoardLog().LogWarning("[ViewCard] [SetCardRotation] CardData.Position [{0}] is not recognized", "None");
}

void ViewCard::RotateCardTo(CardPosition position) {
    if (!cardObject) {
        BoardLog().LogWarning("[ViewCard] [RotateCardTo] no cardObject in {0} card", Owner().Name());
        return;
    }
    look->TurnTo(position, QueltPlayerPrefs::AnimationsSpeed.Value() * 0.95);
}

void ViewCard::HighlightOn(const std::string& glowTemplate) {
    highlightPrefabManager->SetPrefab(Template::Need(glowTemplate));
}

void ViewCard::HighlightOff() {
    highlightPrefabManager->Destroy();
}

void ViewCard::MarkChosen(bool isChosen) {
    if (!chosenMark) return;
    isChosen ? chosenMark->CreatePrefab() : chosenMark->Destroy();
}

void ViewCard::SetZoomButtonaActive(bool active) {
    if (zoomButton) zoomButton->SetActive(active);
}

void ViewCard::SetCardColor(Color color) {
    look->face->Need<WorldRenderer>().SetColor(color);
}

// Two views without records are never the same, so face-down cards do not match here. The
// controller and the parent object are compared in addition to the cards.
bool ViewCard::IsTheSame(const ViewCard& other) const {
    return card_ && other.card_ && card_->Compare(*other.card_) &&
           card_->ControllerId == other.card_->ControllerId && Owner().Parent() == other.Owner().Parent();
}

void ViewCard::DestroyWithDelay(double seconds) {
    Owner().Destroy(seconds);
}

// For a targeted effect the first target that is this card decides, even if it has no evaluation.
// For assigned damage the last matching part counts. Without an effect the value comes from
// `ActionCard`. Any other effect leaves no value, and the label is hidden.
void ViewCard::UpdateAIDebugView(const QueltServerCore::EffectInfo* effect) {
    if (!aiEvalDebugValue || !card_) return;
    std::optional<int> value;
    if (const auto* targeted = dynamic_cast<const QueltServerCore::TargetedEffectInfo*>(effect)) {
        for (const QueltServerCore::EffectTarget& target : targeted->Targets) {
            if (target.TargetType != QueltServerCore::TargetType::Card || target.Id != card_->Id) continue;
            if (target.HighestEval) value = target.HighestEval->Weight;
            break;
        }
    } else if (const auto* damage = dynamic_cast<const QueltServerCore::AssignDamageEffectInfo*>(effect)) {
        for (const QueltServerCore::DamageAssignment& part : damage->Assignments)
            if (part.TargetType == QueltServerCore::TargetType::Card && part.TargetId == card_->Id)
                value = part.Damage;
    } else if (!effect && ActionCard && ActionCard->HighestEval()) {
        value = ActionCard->HighestEval()->Weight;
    }
    // Once an effect has given a value, the action is dropped, so a later call without an effect
    // cannot bring back its older evaluation.
    if (effect && value) ActionCard = nullptr;
    // Whether there is a value decides, not its size: a weight of 0 is shown as "0".
    show(aiEvalDebugValue, value.has_value(), value.value_or(0));
}

} // namespace quelt
