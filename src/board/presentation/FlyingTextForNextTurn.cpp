/*
 * Shows a banner for the side whose turn it is and lets a routine wait until the banner's
 * animation is over. OnPhaseChanged drops repeats for the same side and calls Notify, which sets
 * words, colour and bands before it plays the animation.
 */
#include "board/presentation/FlyingTextForNextTurn.h"

#include "client/QueltPlayerPrefs.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/TextMesh.h"
#include "platform/world/Animator.h"

#include <algorithm>

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using This = FlyingTextForNextTurn;

// At this value of the setting animations run as fast as they were made; larger ones are slower.
constexpr float usualPace = 0.75f;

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
    // Nobody has been announced at first, and an empty optional equals neither side, so the first
    // call gets through.
    if (_isLocalPlayer == isLocalPlayer) co_return;
    _isLocalPlayer = isLocalPlayer;
    Notify(isLocalPlayer);
    // Gives the animator a frame to enter the state; asked too early, the loop could end at once.
    co_await zub::NextFrame();
    while (animator->IsIn(ANIMATION_FADE_IN_NAME)) co_await zub::NextFrame();
}

void FlyingTextForNextTurn::Notify(bool isLocalPlayer) {
    turnText->SetText(isLocalPlayer ? MY_TURN_TEXT : ENEMY_TURN_TEXT);
    turnText->SetColor(isLocalPlayer ? myTurnColor : enemyTurnColor);
    if (myTurnBand) myTurnBand->SetActive(isLocalPlayer);
    if (enemyTurnBand) enemyTurnBand->SetActive(!isLocalPlayer);
    // A setting of 0.75 gives speed 1 and 1.5 gives 0.5. The floor caps the speed at 15 and avoids
    // a division by zero.
    animator->Speed = usualPace / std::max(0.05f, QueltPlayerPrefs::AnimationsSpeed.Value());
    animator->Play(ANIMATION_FADE_IN_NAME);
}

} // namespace quelt
