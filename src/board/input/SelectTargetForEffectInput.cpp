#include "board/input/SelectTargetForEffectInput.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/cards/BattleboardListCardsManager.h"
#include "board/cards/CardsStacker.h"
#include "board/input/CardsSystemManager.h"
#include "board/input/HandDisplay.h"
#include "board/input/TargetedEffectPopup.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "engine/effects/Mulligan.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "uikit/anim/ZubSound.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubInputStateEvaluator.h"

#include <algorithm>
#include <utility>

using platform::Required;
using QueltServerCore::CardData;
using QueltServerCore::CardLocation;
using QueltServerCore::TargetType;
using zub::Field;

namespace quelt {

namespace {

using Input = SelectTargetForEffectInput;

const zub::Member members[] = {
    Field<&Input::selectCardSound>("selectCardSound"),
    Field<&Input::unselectCardSound>("unselectCardSound"),
    Required(Field<&Input::targetedEffectPopup>("targetedEffectPopup")),
    Field<&Input::mulliganPopup>("mulliganPopup"),
    Field<&Input::handDisplay>("handDisplay"),
    platform::Operation<&Input::SelectCard>("SelectCard"),
    platform::Operation<&Input::Confirm>("Confirm"),
    platform::Operation<&Input::Cancel>("Cancel"),
    platform::Operation<&Input::Escape>("Escape"),
};

// The first evaluation has told by then where the targets lie.
constexpr double AnchorDelay = 0.01, DiscardDelay = 0.02;

bool contains(const Input::Selection& selection, const Input::Object& object) {
    return std::find(selection.begin(), selection.end(), object) != selection.end();
}

} // namespace

const zub::MemberTable Input::Members{"SelectTargetForEffectInput", &BoardInputMode::Members, members};

InputModeEnd Input::Initialize(ZubCardSystem& cardSystem, EffectPtr effect, Answers answers, bool canCancel) {
    EnableButtonsLater();
    effectInfo = std::move(effect);
    answers_ = std::move(answers);
    selection_.clear();
    dropped_.clear();
    hidden_.clear();
    where_ = {};
    isOpen_ = true;
    battleboard->Answers.Open(AnswerGate::Question::Prompt);
    const bool showsHand = effectInfo->SourceStringId == "mulligan" && handDisplay && mulliganPopup;
    popup_ = showsHand ? mulliganPopup : targetedEffectPopup;
    popup_->Init(effectInfo, this, canCancel);
    if (showsHand) handDisplay->Show();
    const int prompt = ++prompt_;
    const auto later = [this, prompt](double seconds, void (Input::*check)()) {
        Schedule(seconds, [this, prompt, check] {
            if (isOpen_ && prompt == prompt_) (this->*check)();
        });
    };
    later(AnchorDelay, &Input::CheckAnchor);
    later(DiscardDelay, &Input::CheckDiscardPile);

    const int listener =
        Ui().listCardsManager->OnScrollerChanged.Add(*this, [this, &cardSystem](const Selection& hidden) {
            if (!isOpen_ || hidden == hidden_) return;
            hidden_ = hidden;
            Refresh(cardSystem);
        });
    InputModeEnd end = Refresh(cardSystem);
    return [this, end, prompt, listener] {
        end();
        Ui().listCardsManager->OnScrollerChanged.Remove(listener);
        if (prompt != prompt_) return;
        isOpen_ = false;
        popup_->HideInstantly();
        if (handDisplay) handDisplay->Hide();
    };
}

InputModeEnd Input::Refresh(ZubCardSystem& cardSystem) {
    InputModeEnd end = Activate(cardSystem, [this](const Object& object) { return EvaluateState(object); });
    popup_->UpdateStatus(selection_);
    if (handDisplay) handDisplay->ShowChosen(selection_, QueltServerCore::Mulligan::HealthForEach);
    CheckAnchor();
    return end;
}

std::string Input::EvaluateState(const Object& object) {
    if (contains(hidden_, object) || contains(dropped_, object)) return NotViewable;
    if (contains(selection_, object)) return "Selected";
    const platform::Handle<ViewCard> view = object->Get<ViewCard>();
    return view ? EvaluateStateCard(object, *view) : EvaluateStatePlayer(object);
}

std::string Input::EvaluateStateCard(const Object& object, const ViewCard& view) {
    const CardData* card = view.Card();
    if (!card) return NotViewable;
    if (HasTarget(TargetType::Card, card->Id)) {
        CheckSelectablePositions(object, *card);
        return "Selectable";
    }
    if (card->Id == effectInfo->SourceId) return "Asks";
    const bool isHidden = !IsMine(*card) && card->Location == CardLocation::Hand;
    return isHidden ? NotViewable : "NotSelectable";
}

std::string Input::EvaluateStatePlayer(const Object& object) {
    const platform::Handle<ViewPlayer> avatar = object->Get<ViewPlayer>();
    if (!avatar || !avatar->Player() || !HasTarget(TargetType::Player, avatar->Player()->Id))
        return NotViewable;
    ++(avatar == battleboard->myPlayer ? where_.MineElsewhere : where_.TheirsElsewhere);
    return "Selectable";
}

bool Input::HasTarget(TargetType type, int id) const {
    return std::any_of(effectInfo->Targets.begin(), effectInfo->Targets.end(),
                       [=](const auto& target) { return target.TargetType == type && target.Id == id; });
}

void Input::CheckSelectablePositions(const Object& object, const CardData& card) {
    const auto note = [&](Selection& discard, int& elsewhere) {
        if (card.Location != CardLocation::Discard) {
            ++elsewhere;
        } else if (!contains(discard, object)) {
            discard.push_back(object);
        }
    };
    if (card.OwnerId != battleboard->myPlayer->Player()->Id) {
        where_.TargetsInOpponent = true;
        note(where_.OppDiscard, where_.TheirsElsewhere);
    }
    if (IsMine(card)) note(where_.MyDiscard, where_.MineElsewhere);
}

void Input::CheckDiscardPile() {
    const auto open = [this](const Selection& pile) {
        if (!pile.empty()) Ui().ZoomCardsList(pile.front(), false);
    };
    const bool areEverywhere = where_.MineElsewhere > 0 && where_.TheirsElsewhere > 0;
    const bool areInBothPiles = !where_.MyDiscard.empty() && !where_.OppDiscard.empty();
    if (effectInfo->StringId == "Recycle" && where_.MyDiscard.size() > 1) {
        open(where_.MyDiscard);
    } else if (areEverywhere || areInBothPiles) {
        Ui().CloseCardsList();
    } else {
        open(where_.MyDiscard.empty() ? where_.OppDiscard : where_.MyDiscard);
    }
    CheckAnchor();
}

void Input::CheckAnchor() {
    const bool isListOpen = Ui().listCardsManager->IsOpened();
    const bool areTooFew = static_cast<int>(effectInfo->Targets.size()) < effectInfo->MinTargets;
    popup_->ShowAt(isListOpen || where_.TargetsInOpponent ? "bottom" : areTooFew ? "middle" : "top");
}

void Input::SelectCard(Object target) {
    if (!isOpen_ || !battleboard->Answers.IsOpen() || contains(dropped_, target)) return;
    if (doubleClick_.EndsWith(target)) return;
    const bool isChosen = contains(selection_, target);
    if (const auto sound = isChosen ? unselectCardSound : selectCardSound) sound->Play();
    if (target->Get<ViewCard>()) CardsStacker::Instance()->UnStackIfPossible(target, true);
    if (isChosen) {
        std::erase(selection_, target);
    } else {
        Choose(target);
    }
    RefreshLater();
}

bool Input::DropCard(Object card) {
    const ViewCard* view = KnownCard(card);
    const bool isAsked = isOpen_ && battleboard->Answers.IsOpen() &&
                         effectInfo->TargetEffectType == "Discard" && view &&
                         HasTarget(TargetType::Card, view->Card()->Id);
    if (!isAsked || (!contains(selection_, card) && !Choose(card))) return false;
    if (!contains(dropped_, card)) dropped_.push_back(card);
    if (selectCardSound) selectCardSound->Play();
    popup_->UpdateStatus(selection_);
    RefreshLater();
    return true;
}

bool Input::Choose(Object target) {
    if (static_cast<int>(selection_.size()) >= effectInfo->MaxTargets) {
        const auto oldest = std::find_if(selection_.begin(), selection_.end(), [this](const Object& chosen) {
            return !contains(dropped_, chosen);
        });
        if (oldest == selection_.end()) return false;
        selection_.erase(oldest);
    }
    selection_.push_back(target);
    return true;
}

void Input::RefreshLater() {
    const int prompt = prompt_;
    battleboard->cardSystem->animController.Add([this, prompt] {
        if (isOpen_ && prompt == prompt_) Refresh(*battleboard->cardSystem);
    });
}

bool Input::ClickDone() {
    return isOpen_ && popup_->ClickDone();
}

Input::Targets Input::GetSelectedTargets(const Selection& selection) const {
    Targets targets;
    for (const Object& object : selection) {
        if (!object) continue; // it has left the game meanwhile
        if (const ViewCard* view = KnownCard(object)) {
            targets.emplace_back(*view->Card());
        } else if (const auto avatar = object->Get<ViewPlayer>()) {
            targets.emplace_back(avatar->Player()->Id, TargetType::Player);
        }
    }
    return targets;
}

void Input::SelectionIsDone(bool accepted) {
    const Targets targets = GetSelectedTargets(selection_);
    const auto count = static_cast<int>(targets.size());
    if (accepted && count < effectInfo->MinTargets) {
        zub::ZubLogger::LogWarning(
            "#inputs# [SelectTargetForEffectInput] selectedTargets count {0} is not allowed (min is {1})",
            count, effectInfo->MinTargets);
        return;
    }
    if (accepted && !Accepts(targets)) return;
    if (!isOpen_ || !battleboard->Answers.Take()) return;
    if (accepted) {
        answers_.Apply(targets);
    } else {
        answers_.Skip();
    }
}

void Input::Cancel() {
    if (!answers_.Cancel) {
        zub::ZubLogger::LogWarning("#inputs# [SelectTargetForEffectInput] onCancel action is null");
    } else if (isOpen_ && battleboard->Answers.Take()) {
        answers_.Cancel();
    }
}

void Input::Escape() {
    answers_.Cancel ? Cancel() : Ui().Escape();
}

} // namespace quelt
