/*
 * Switches a set of buttons off at once and on again after a delay, which OnFrame checks against
 * real time.
 */
#include "board/input/CardsSystemManager.h"

#include "board/cards/BattleboardListCardsManager.h"
#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Selectable.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&CardsSystemManager::listCardsManager>("listCardsManager"),
    Field<&CardsSystemManager::buttons>("buttons"),
};

} // namespace

const zub::MemberTable CardsSystemManager::Members{"CardsSystemManager", &Component::Members, members};

void CardsSystemManager::DisableObjects() {
    // Without this, a delay begun earlier would switch the buttons on again after they were
    // disabled.
    _enableIn.reset();
    SetButtons(false);
    // One that waits for the cards to arrive goes on waiting.
    if (listCardsManager && listCardsManager->IsOpened()) listCardsManager->Close();
}

void CardsSystemManager::EnableObjects(float seconds) {
    // A later call replaces the deadline: one second asked for at 10.0 ends at 11.0, but asked for
    // again at 10.6 it ends at 11.6. AreEnabled stays as it was until then.
    _enableIn = zub::Clock::Current().RealTime() + seconds;
}

void CardsSystemManager::OnFrame() {
    if (!_enableIn || zub::Clock::Current().RealTime() < *_enableIn) return;
    _enableIn.reset();
    SetButtons(true);
}

void CardsSystemManager::SetButtons(bool interactable) {
    areEnabled_ = interactable;
    for (const auto& button : buttons)
        if (button) button->SetInteractable(interactable);
}

} // namespace quelt
