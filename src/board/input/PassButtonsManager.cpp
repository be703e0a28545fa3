#include "board/input/PassButtonsManager.h"

#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/RectTransform.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"

#include <algorithm>

using namespace platform;
using zub::Field;

namespace quelt {

namespace {

using Manager = PassButtonsManager;

// The click of the same press must not reach what has just changed.
constexpr double Moment = 0.01;

const zub::Member members[] = {
    Required(Field<&Manager::passesButtonsCanvas>("passesButtonsCanvas")),
    Field<&Manager::passesButtonsBasePosition>("passesButtonsBasePosition"),
    Field<&Manager::LongPressTiming>("LongPressTiming"),
    Field<&Manager::buttonsMoveDelta>("buttonsMoveDelta"),
    Field<&Manager::buttonsMoveTime>("buttonsMoveTime"),
    Required(Field<&Manager::hostButton>("hostButton")),
    Field<&Manager::buttons>("buttons"),
    Field<&Manager::OnAdditionalButtonsShowed>("OnAdditionalButtonsShowed"),
    Operation<&Manager::HidePassesPanel>("HidePassesPanel"),
};

} // namespace

const zub::MemberTable Manager::Members{"PassButtonsManager", &Component::Members, members};

bool Manager::AreShown() const {
    return passesButtonsCanvas->IsInteractable;
}

void Manager::OnPointerDown(PointerRecord&) {
    if (!hostButton->IsInteractable()) return;
    if (AreShown()) HidePassesPanelDo();
    if (LongPressTiming > 0) _longPressEvent = zub::Clock::Current().Time();
    _mouseDown = true;
}

void Manager::OnFrame() {
    if (!_longPressEvent || zub::Clock::Current().Time() < *_longPressEvent + LongPressTiming) return;
    _longPressEvent.reset();
    OnLongPress();
}

void Manager::OnPointerExit(PointerRecord&) {
    _mouseDown = false;
    _longPressEvent.reset();
    if (AreShown()) return;
    StopMoving();
    HidePassesPanelDo();
}

void Manager::OnPointerUp(PointerRecord& record) {
    StopMoving();
    _mouseDown = false;
    _longPressEvent.reset();
    if (record.Button == PointerButton::Right) {
        if (hostButton->IsInteractable()) OnLongPress();
        return;
    }
    if (!AreShown()) return;
    const auto isUnderPointer = [&record](const Object& object) {
        return record.Current && (record.Current.Get() == &object || record.Current->IsInside(object));
    };
    const auto chosen = std::find_if(buttons.begin(), buttons.end(), [&](const Handle<Button>& button) {
        return button->IsInteractable() && isUnderPointer(button->Owner());
    });
    if (chosen != buttons.end()) {
        zub::ZubLogger::Log("Invoke onClick for " + (*chosen)->Owner().Name());
        (*chosen)->OnClick.Raise();
        HidePassesPanel();
    }
    hostButton->SetInteractable(false);
    Schedule(Moment, [this] { hostButton->SetInteractable(true); });
}

void Manager::OnLongPress() {
    Object& panel = passesButtonsCanvas->Owner();
    passesButtonsCanvas->IsInteractable = false;
    passesButtonsCanvas->SetAlpha(0);
    panel.Box().SetAnchoredPosition(passesButtonsBasePosition - buttonsMoveDelta);
    _moveTweener = Animate(MoveAnchored(panel, passesButtonsBasePosition), buttonsMoveTime,
                           {.Ease = Ease::OutCubic, .OnEnd = [this] { OnButtonsMoved(); }});
    _alphaTweener = Animate(Change(*passesButtonsCanvas, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 1.f),
                            buttonsMoveTime);
}

void Manager::OnButtonsMoved() {
    passesButtonsCanvas->SetAlpha(1);
    passesButtonsCanvas->Owner().Box().SetAnchoredPosition(passesButtonsBasePosition);
    AllowButtons(true);
    OnAdditionalButtonsShowed.Raise();
}

void Manager::HidePassesPanel() {
    if (_mouseDown) return;
    Schedule(Moment, [this] { HidePassesPanelDo(); });
}

void Manager::HidePassesPanelDo() {
    StopMoving();
    passesButtonsCanvas->SetAlpha(0);
    AllowButtons(false);
}

// Each of them knows by itself what can be passed now.
void Manager::AllowButtons(bool canBeUsed) {
    passesButtonsCanvas->IsInteractable = passesButtonsCanvas->BlocksPointer = canBeUsed;
}

void Manager::StopMoving() {
    _moveTweener.Kill();
    _alphaTweener.Kill();
}

} // namespace quelt
