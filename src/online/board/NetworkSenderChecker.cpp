/*
 * Waits until the own moves of a game by turns are sent, then shows mainObject and fades the text
 * in. OnEnabled puts both back to hidden, and _checkAllowed lets OnFrame start the fade once until
 * the object is switched on again.
 */
#include "online/board/NetworkSenderChecker.h"

#include "online/board/NetworkBattleBoardController.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/CanvasGroup.h"

#include <algorithm>

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&NetworkSenderChecker::mainObject>("mainObject")),
    Required(Field<&NetworkSenderChecker::text>("text")),
    Required(Field<&NetworkSenderChecker::network>("network")),
};

} // namespace

const zub::MemberTable NetworkSenderChecker::Members{"NetworkSenderChecker", &Component::Members, members};

void NetworkSenderChecker::OnEnabled() {
    StopRoutine(fading_);
    text->Owner().SetActive(false);
    mainObject->SetActive(false);
    _checkAllowed = network->IsAsync();
    // A game with clocks has no use for this, so the object switches itself off.
    if (!_checkAllowed) Owner().SetActive(false);
}

void NetworkSenderChecker::OnFrame() {
    if (!_checkAllowed || !network->IsAllSent()) return;
    _checkAllowed = false;
    mainObject->SetActive(true);
    fading_ = StartRoutine(FadeIn());
}

zub::Routine NetworkSenderChecker::FadeIn() {
    constexpr int steps = 10;
    text->SetAlpha(0);
    co_await zub::Seconds(1.5);
    text->Owner().SetActive(true);
    for (int i = 0; i < steps; ++i) {
        // Grows by 0.2 from 0, so 1 is reached at the fifth of the ten steps, and the minimum
        // holds it there.
        text->SetAlpha(std::min(1.f, text->Alpha() + 0.2f));
        co_await zub::Seconds(0.1);
    }
}

} // namespace quelt
