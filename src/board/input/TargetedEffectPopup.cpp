#include "board/input/TargetedEffectPopup.h"

#include "board/input/SelectTargetForEffectInput.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "foundation/CommonUtils.h"
#include "foundation/Format.h"
#include "foundation/Logging.h"
#include "foundation/StringUtils.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/TextMesh.h"
#include "shell/popups/ConditionalPopupReparenter.h"
#include "shell/widgets/ButtonWithTextMesh.h"

#include <algorithm>

using platform::Required;
using QueltServerCore::EffectTarget;
using QueltServerCore::TargetType;
using zub::Field;

namespace quelt {

namespace {

using Popup = TargetedEffectPopup;

constexpr const char* Done = "Done";
constexpr const char* Skip = "Skip";

std::string inWords(int number, bool isFirstWord = false) {
    const std::string words = zub::StringUtils::NumberToWords(number);
    return isFirstWord ? zub::CommonUtils::FirstLetterToUpper(words) : words;
}

// "Select at least two targets."
std::string requestFor(int minimum, int maximum) {
    std::string text = minimum < maximum ? "Select at least " + inWords(minimum) + " target"
                       : minimum > 1     ? "Select " + inWords(minimum) + " target"
                                         : "Select a target";
    return text + (minimum > 1 ? "s." : ".");
}

} // namespace

const zub::Member Popup::members_[] = {
    Field<&Popup::ButtonNormalBackground>("ButtonNormalBackground"),
    Field<&Popup::ButtonRedBackground>("ButtonRedBackground"),
    Required(Field<&Popup::buttonDone>("buttonDone")),
    Required(Field<&Popup::buttonCancel>("buttonCancel")),
    Field<&Popup::buttonDoneBackground>("buttonDoneBackground"),
    Required(Field<&Popup::title>("title")),
    Required(Field<&Popup::warning>("warning")),
    Required(Field<&Popup::description>("description")),
    Required(Field<&Popup::status>("status")),
    Required(Field<&Popup::anchorsReparenter>("anchorsReparenter")),
};
const zub::MemberTable Popup::Members{"TargetedEffectPopup", &PopupBase::Members, Popup::members_};

void Popup::Init(EffectPtr effect, platform::Handle<SelectTargetForEffectInput> component, bool withCancel) {
    _effect = std::move(effect);
    _component = component;
    ShowInstantly();
    Group().SetAlpha(0);
    buttonCancel->Owner().SetActive(withCancel);
    title->SetText(_effect->SourceName);
    description->SetText(zub::CommonUtils::TextIconsMatcher(Explain()));
    ShowWarning({});
    if (HasTooFewTargets()) {
        status->SetText("Insufficient targets to activate effect");
        ShowDone("OK", true, false);
    } else {
        ShowDone(Done, false, false);
    }
}

// The rules may ask in one word, or tell only why they ask.
std::string Popup::Explain() {
    const std::string& told = _effect->Description;
    if (!_keywords) _keywords.emplace();
    if (const std::string meaning = _keywords->Describe(told); !meaning.empty()) return told + ": " + meaning;
    if (_effect->StringId == "LoyaltyX") return told + " to reveal. X is how many you choose.";
    const bool isUntold = zub::ToLower(told).find("discard") == std::string::npos;
    if (_effect->TargetEffectType == "Discard" && isUntold)
        return told + ". The cards that you choose are discarded.";
    return told;
}

bool Popup::HasTooFewTargets() const {
    return static_cast<int>(_effect->Targets.size()) < _effect->MinTargets;
}

void Popup::ShowDone(const std::string& text, bool interactable, bool isSelectionValid) {
    buttonDone->SetText(text);
    buttonDone->SetInteractable(interactable);
    _isSelectionValid = isSelectionValid;
    ApplyButtonsColor();
}

void Popup::ApplyButtonsColor() {
    const bool isRed = buttonDone->Text() == Done && buttonCancel->Owner().IsActive();
    if (buttonDoneBackground)
        buttonDoneBackground->SetColor(isRed ? ButtonRedBackground : ButtonNormalBackground);
}

void Popup::UpdateStatus(const Selection& selection) {
    if (HasTooFewTargets()) {
        if (_effect->Optional) ShowDone(Skip, true, false);
        return;
    }
    WarnOf(selection);
    const bool isEnough = static_cast<int>(selection.size()) >= _effect->MinTargets;
    const bool canSkip = !isEnough && _effect->Optional;
    ShowDone(canSkip ? Skip : Done, isEnough || canSkip, isEnough);
    status->SetText(StatusOf(selection));
}

void Popup::WarnOf(const Selection& selection) {
    std::string text;
    for (const auto& object : selection) {
        const platform::Handle<ViewCard> view = object->Get<ViewCard>();
        if (!view || !view->Card()) continue;
        const auto found =
            std::find_if(_effect->Targets.begin(), _effect->Targets.end(), [&](const EffectTarget& target) {
                return target.TargetType == TargetType::Card && target.Id == view->Card()->Id &&
                       !target.Warning.IsEmpty();
            });
        if (found != _effect->Targets.end()) text += (text.empty() ? "" : "\n") + found->Warning.Text();
    }
    ShowWarning(text);
}

void Popup::ShowWarning(const std::string& text) {
    warning->SetText(text);
    warning->Owner().Parent()->SetActive(!text.empty());
}

std::string Popup::StatusOf(const Selection& selection) const {
    const auto isCard = [](const auto& object) { return bool(object->template Get<ViewCard>()); };
    if (selection.size() > 1) {
        const bool areCards = std::all_of(selection.begin(), selection.end(), isCard);
        return zub::Format(areCards ? "<b><#ffffff>{0}</color></b> cards have been selected."
                                    : "<b><#ffffff>{0}</color></b> targets are selected.",
                           inWords(static_cast<int>(selection.size()), true));
    }
    if (selection.size() == 1) {
        if (const auto card = selection.front()->Get<ViewCard>(); card && card->Card())
            return zub::Format("<b><#f3d85a>{0}</color></b> has been selected.", card->Card()->Name.Text());
        if (const auto avatar = selection.front()->Get<ViewPlayer>())
            return zub::Format("<b><#f3d85a>{0}</color></b> player is selected.", avatar->Player()->Name);
        return "<b><#ffffff>One</color></b> target is selected.";
    }
    if (_effect->Description.find("Loyalty") != std::string::npos)
        return zub::Format("Choose <b><#ffffff>{0}</color></b> cards to reveal. You may select nothing.",
                           _effect->MaxTargets);
    if (_effect->Optional || _effect->MinTargets == 0) return "You may select nothing.";
    return requestFor(_effect->MinTargets, _effect->MaxTargets);
}

void Popup::ShowAt(const std::string& anchor) {
    Group().SetAlpha(1);
    anchorsReparenter->Reparent(anchor);
}

bool Popup::ClickDone() {
    if (!buttonDone->IsInteractable()) return false;
    _component->SelectionIsDone(_isSelectionValid);
    return true;
}

void Popup::DoAction(std::string actionType) {
    const std::string action = zub::ToLower(actionType);
    if (action == "switchanchor") {
        anchorsReparenter->Switch();
    } else if (action == "cancel") {
        _component->Cancel();
    } else if (action == "done") {
        ClickDone();
    } else {
        zub::ZubLogger::LogWarning("[CardAssignEffectPopup] [DoAction] actionType '" + actionType +
                                   "' is not recognized");
    }
}

void Popup::ResetPopup() {
    status->SetText("");
}

} // namespace quelt
