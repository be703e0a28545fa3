#include "board/presentation/FlyingTextForNextTurn.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/TextMesh.h"
#include "platform/world/Animator.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using This = FlyingTextForNextTurn;

const zub::Member members[] = {
    Required(Field<&This::animator>("animator")), Required(Field<&This::turnText>("turnText")),
    Field<&This::myTurnColor>("myTurnColor"),     Field<&This::enemyTurnColor>("enemyTurnColor"),
    Field<&This::myTurnBand>("myTurnBand"),       Field<&This::enemyTurnBand>("enemyTurnBand"),
    platform::Operation<&This::Notify>("Notify"),
};

} // namespace

const zub::MemberTable This::Members{"FlyingTextForNextTurn", &Component::Members, members};

zub::Routine FlyingTextForNextTurn::OnPhaseChanged(bool isLocalPlayer) {
    co_await zub::NextFrame();
    if (_isLocalPlayer == isLocalPlayer) co_return;
    _isLocalPlayer = isLocalPlayer;
    Notify(isLocalPlayer);
    co_await zub::NextFrame();
    while (animator->IsIn(ANIMATION_FADE_IN_NAME)) co_await zub::NextFrame();
}

void FlyingTextForNextTurn::Notify(bool isLocalPlayer) {
    turnText->SetText(isLocalPlayer ? MY_TURN_TEXT : ENEMY_TURN_TEXT);
    turnText->SetColor(isLocalPlayer ? myTurnColor : enemyTurnColor);
    if (myTurnBand) myTurnBand->SetActive(isLocalPlayer);
    if (enemyTurnBand) enemyTurnBand->SetActive(!isLocalPlayer);
    animator->Play(ANIMATION_FADE_IN_NAME);
}

} // namespace quelt
