/*
 * Plays the end of a game and then tells its result. AnimateEndGame switches off the loser's
 * objects at once and puts the rest into animController's queue: the loser's avatar bursts, a
 * sound plays, a second passes, the result appears and a jingle follows. Burst sets copies of the
 * avatar's images into the world for the exploder, and ShowEndGameAnim opens winAnim or loseAnim,
 * whose GameEndPrefab picks the words by reason and outcome. playerWon means the local player
 * throughout, so true makes the opponent the loser.
 */
#include "board/ui/GameEndPanel.h"

#include "board/BattleboardUIController.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "platform/world/Exploder.h"
#include "platform/world/MeshRenderer.h"
#include "uikit/anim/WaitAnims.h"
#include "uikit/anim/ZubSoundAnim.h"

using platform::Canvas;
using platform::Handle;
using platform::Required;
using QueltServerCore::EndGameReason;
using zub::Field;

namespace quelt {

namespace {

const zub::Member prefabMembers[] = {
    Required(Field<&GameEndPrefab::exitButton>("exitButton")),
    Required(Field<&GameEndPrefab::endGameReasonText>("endGameReasonText")),
};

const zub::Member members[] = {
    Required(Field<&GameEndPanel::exploder>("exploder")),
    Field<&GameEndPanel::animController>("animController"),
    Required(Field<&GameEndPanel::playersAvatar>("playersAvatar")),
    Required(Field<&GameEndPanel::opponentsAvatar>("opponentsAvatar")),
    Field<&GameEndPanel::playersDisableObjects>("playersDisableObjects"),
    Field<&GameEndPanel::opponentsDisableObjects>("opponentsDisableObjects"),
    Required(Field<&GameEndPanel::winAnim>("winAnim")),
    Required(Field<&GameEndPanel::loseAnim>("loseAnim")),
    Required(Field<&GameEndPanel::explosionSound>("explosionSound")),
    Required(Field<&GameEndPanel::jingleWin>("jingleWin")),
    Required(Field<&GameEndPanel::jingleLose>("jingleLose")),
    Required(Field<&GameEndPanel::woodCracking>("woodCracking")),
    Field<&GameEndPanel::uiController>("uiController"),
    platform::Operation<&GameEndPanel::Close>("Close"),
};

// Both texts speak to the local player: Won is read when he wins, Lost when he loses, whatever the
// reason.
struct Message {
    EndGameReason Reason;
    const char* Won;
    const char* Lost;
};

constexpr Message messages[] = {
    {EndGameReason::ZeroHealth, "You have won!", "You have been defeated..."},
    // Who has no card left to draw wins.
    {EndGameReason::DeckEmpty, "Your deck is empty!", "Your opponent's deck is empty..."},
    {EndGameReason::Concede, "Your opponent conceded!", "You conceded..."},
    {EndGameReason::Timer, "Opponent's time expired!", "Your time expired..."},
    {EndGameReason::Left, "Your opponent left!", "You left..."},
    {EndGameReason::AltWin, "Your Zorrak condition \nhas been met!",
     "Your opponent's Zorrak condition \nhas been met..."},
};

// What breaks must stand in the 3D world: the same picture at the same place there.
Handle<platform::Object> inWorld(const platform::RawImage& image) {
    // Corners 0 and 2 lie diagonally opposite, so their difference is the size and their mean the
    // centre. Corners at (1, 1) and (5, 3) give a scale of 4 by 2 and the position (3, 2).
    const auto corners = image.Box().WorldCorners();
    const platform::Vector3 size = corners[2] - corners[0];
    const Handle<platform::Object> picture = platform::Object::Make(image.Owner().Name());
    picture->Place().SetPosition((corners[0] + corners[2]) / 2);
    picture->Place().SetLocalScale({size.x, size.y, 1});
    picture->Add<platform::MeshRenderer>()->SetTexture(image.Texture);
    return picture;
}

} // namespace

const zub::MemberTable GameEndPrefab::Members{"GameEndPrefab", &Component::Members, prefabMembers};
const zub::MemberTable GameEndPanel::Members{"GameEndPanel", &PanelBase::Members, members};

// The first row with the reason decides: Timer with playerWon false gives "Your time expired...".
// A reason without a row gets the fallback text instead of failing.
std::string GameEndPrefab::GetMessage(bool playerWon, EndGameReason reason) {
    for (const Message& message : messages)
        if (message.Reason == reason) return playerWon ? message.Won : message.Lost;
    return "Unknown reason";
}

void GameEndPrefab::Show(std::function<void()> onExit, bool isLocalPlayerWon, EndGameReason reason) {
    // Replaced and not added to, so that the button runs just the exit of this showing.
    exitButton->OnClick.ReplaceAll(std::move(onExit));
    endGameReasonText->SetText(GetMessage(isLocalPlayerWon, reason));
    Owner().SetActive(true);
}

void GameEndPanel::AnimateEndGame(bool playerWon, EndGameReason reason, std::function<void()> exit) {
    for (const auto& object : playerWon ? opponentsDisableObjects : playersDisableObjects)
        object->SetActive(false);
    // The queued lambdas run later, when the panel may be gone; each checks this handle before it
    // touches a member.
    const Handle<GameEndPanel> self(this);
    animController.Add([self, playerWon] {
        if (self) self->Burst(playerWon ? self->opponentsAvatar : self->playersAvatar);
    });
    animController.Add(explosionSound->CreateAnim());
    // Holds the result back for a second after the burst.
    animController.Add(std::make_shared<SleepAnim>(1.f));
    animController.Add([self, playerWon, reason, exit = std::move(exit)] {
        if (self) self->ShowEndGameAnim(playerWon, reason, exit);
    });
    // Queued behind the result, so the jingle does not give the outcome away beforehand.
    animController.Add((playerWon ? jingleWin : jingleLose)->CreateAnim());
    if (!playerWon) {
        animController.Add([self] {
            if (self) self->woodCracking->Play();
        });
    }
    ShowSmoothly(0.2f, true);
}

// The images' copies are made first, because they take size, place and texture from an avatar that
// is still whole.
void GameEndPanel::Burst(const Handle<platform::Object>& avatar) {
    for (const Handle<platform::RawImage>& image : avatar->AllInChildren<platform::RawImage>())
        exploder->Explode(inWorld(*image));
    exploder->Explode(avatar);
}

void GameEndPanel::ShowEndGameAnim(bool playerWon, EndGameReason reason, std::function<void()> exit) {
    if (!exit) exit = [this] { Close(); };
    // Also what has been opened since the game ended.
    if (uiController) uiController->CloseAll();
    // His health is the result of the game: it stays bright.
    const Handle<Canvas> winner = Canvas::Of(playerWon ? *playersAvatar : *opponentsAvatar);
    // One above the panel's own canvas: with the panel at 10, the winner's avatar is drawn at 11
    // and so over it.
    if (winner) winner->Order = Canvas::Of(Owner())->Order + 1;
    (playerWon ? winAnim : loseAnim)->Show(std::move(exit), playerWon, reason);
}

void GameEndPanel::Close() {
    uiController->BackClick();
}

void GameEndPanel::OnDestroyed() {
    if (exploder) exploder->Clear();
}

} // namespace quelt
